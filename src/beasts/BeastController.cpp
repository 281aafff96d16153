#include "beasts/BeastController.h"

#include "beasts/BeastPanel.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/BeastObject.h"

namespace {

constexpr int NoBeastYet = 11001; // text

void takeBeasts(const Value& experience)
{
    Value beasts = Value::object();
    experience.each([&](std::string_view id, const Value& exp) { beasts.set(id, make<BeastObject>(id, exp)); });
    DataModel::roleBeastList = beasts;
}

} // namespace

void BeastController::getBeastInfo()
{
    call("beast/getBeastInfo", [](const Value& reply) {
        const Value beasts = reply["info"];
        if (beasts.isNull()) {
            hub().open("addMainPanel");
        } else if (beasts.empty()) {
            stage().addMsgBoxWarnPanel(getText(NoBeastYet), Toast::Fading);
        } else {
            takeBeasts(beasts);
            BeastPanel::growCount = reply["grow"].toInt();
            BeastPanel::isInformed = true;
            hub().open("addBeastPanel");
        }
    });
}

void BeastController::upBeast(const std::string& beast)
{
    const int id = Value(beast).toInt();
    call(
        "beast/up", [id](const Value&) { DataModel::userObject->beastId = id; }, Value::object({{"index", id}}));
}

void BeastController::downBeast()
{
    call("beast/down", [](const Value&) { DataModel::userObject->beastId = 0; });
}

void BeastController::grow(const std::string& beast, Meal meal)
{
    call(
        "beast/grow",
        [](const Value& reply) {
            const Value gain = reply["growInfo"];
            if (gain.isNull())
                return;
            if (const auto fed = DataModel::roleBeastList[gain[0]].as<BeastObject>())
                fed->exp += gain[1].toInt();
            BeastPanel::growCount = reply["count"].toInt();
        },
        Value::object({{"index", Value(beast).toInt()}, {"type", static_cast<int>(meal)}}));
}
