#include "growth/FosterController.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/records/CardObject.h"

namespace {

void changeFosters(const std::string& hero, const std::function<void(FosterObject&)>& change)
{
    if (const auto card = DataModel::roleCardList[hero].as<CardObject>())
        change(*card->fosters);
}

} // namespace

void FosterController::foster(Kind kind, const std::string& hero)
{
    call(
        "card/foster",
        [hero](const Value& reply) {
            if (reply["foster_data"].empty())
                return endAsRefused();
            changeFosters(hero, [proposal = reply["foster_data"]](FosterObject& fosters) {
                for (const char* value : {"tmp_ninja_atk", "tmp_body_atk", "tmp_magic_atk", "tmp_intel", "tmp_mp"})
                    fosters.setField(value, proposal[value]);
            });
        },
        Value::object({{"type", static_cast<int>(kind)}, {"card_id", Value(hero).toInt()}}));
}

void FosterExecController::save(const std::string& hero)
{
    call(
        "card/fosterexec",
        [hero](const Value&) {
            changeFosters(hero, [](FosterObject& fosters) {
                fosters.ninja_atk = fosters.tmp_ninja_atk;
                fosters.body_atk = fosters.tmp_body_atk;
                fosters.magic_atk = fosters.tmp_magic_atk;
                fosters.intel = fosters.tmp_intel;
                fosters.mp = fosters.tmp_mp;
            });
            hub().noteChange("roleCardList");
        },
        Value::object({{"card_id", Value(hero).toInt()}}));
}
