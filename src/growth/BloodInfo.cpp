#include "growth/BloodInfo.h"

#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "engine/Scheduler.h"
#include "growth/BloodController.h"
#include "hub/PurchaseQuestion.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

enum Text { UseStones = 15070, StonesLeft = 17088 };

constexpr std::pair<std::string_view, int> gainNames[]
    = {{"hp", 17017}, {"energy", 17015}, {"intel", 17014}, {"ninja", 17011}, {"body", 17012}, {"magic", 17013},
        {"skill_def", 17002}, {"magic_def", 17006}, {"def", 17003}, {"hit_value", 17008}, {"sp", 18006}};

// From the middle of the sheet, in design units.
constexpr double PictureX = -132, PictureHeight = -50, NameHeight = -145, StonesHeight = 40;
constexpr double TextWidth = 236, TextHeight = 36, NameSize = 28, StonesSize = 24;
constexpr double GainX = 16, GainValueX = 172, GainEnd = 240, GainGap = 8, FirstGain = -165, GainPitch = 42,
                 GainSize = 28;
constexpr double RefreshX = -110, SureX = 110, ButtonHeight = 150;

constexpr int RollSteps = 20;
constexpr double RollTime = 0.08;

std::string nameOf(std::string_view gain)
{
    const auto found = std::ranges::find(gainNames, gain, [](const auto& named) { return named.first; });
    return found == std::end(gainNames) ? "" : getText(found->second);
}

int stonesHeld()
{
    return DataModel::roleItemList[BloodController::BloodStone]["num"].toInt();
}

} // namespace

BloodInfo::BloodInfo(int bloodline, std::string hero, int place)
    : _bloodline(bloodline), _hero(std::move(hero)), _place(place)
{
}

std::vector<Value> BloodInfo::bloodlinesOf(const Value& hero)
{
    const auto card = DataModel::roleCardList[hero].as<CardObject>();
    if (!card)
        return {};
    std::vector<Value> all = card->curHeroConfig()["bloodafter"].items();
    for (const Value& ofBeast : DataModel::beastContainer[hero]["blood"].items())
        all.push_back(ofBeast);
    return all;
}

void BloodInfo::build()
{
    InfoSheet::build();
    putImage("blood_bg", PictureX, PictureHeight);
    _name = put(make<BaseSprite>());
    putImage("blood_fg", PictureX, PictureHeight);
    _gains = put(make<BaseSprite>());
    showName(DataModel::bloodafterList[_bloodline]);
    showGains();
    if (_hero.empty()) {
        putCloseButton("btn_sure_a");
        return;
    }
    _stones = put(make<QuadText>("", StonesSize, White, TextWidth, TextHeight), PictureX - TextWidth / 2, StonesHeight);
    showStones();
    addRefreshButton();
    putCloseButton("btn_sure_a", SureX);
}

void BloodInfo::showName(const Value& bloodline)
{
    _name->disposeChildren();
    if (bloodline.isNull())
        return;
    _name->putImage(bloodline["className"].text(), PictureX, PictureHeight);
    _name->put(make<QuadText>(bloodline["name"].text(), NameSize, White, TextWidth, TextHeight),
        PictureX - TextWidth / 2, NameHeight - TextHeight / 2);
}

void BloodInfo::showGains()
{
    _gains->disposeChildren();
    double y = FirstGain;
    DataModel::bloodafterList[_bloodline]["prop"].each([&](std::string_view gain, const Value& value) {
        const auto putPart = [&](double x, double end, const std::string& text, Colour colour) {
            _gains->put(make<QuadText>(text, GainSize, colour, end - x, TextHeight, "left"), x, y);
        };
        putPart(GainX, GainValueX - GainGap, nameOf(gain), LabelColour);
        putPart(GainValueX, GainEnd, "+" + std::to_string(value.toInt()), GainColour);
        y += GainPitch;
    });
}

void BloodInfo::showStones()
{
    _stones->setText(getText(StonesLeft, Value::object({{"count", stonesHeld()}})));
}

void BloodInfo::addRefreshButton()
{
    if (_refresh)
        _refresh->dispose();
    _refresh = setPngBtn(
        RefreshX, ButtonHeight, _bloodline == 0 ? "btn_open_a" : "btn_refresh_a", [this] { askToRefresh(); });
}

void BloodInfo::askToRefresh()
{
    const int price = DataModel::parsedSetting("blood_Cost")[_place].toInt();
    stage().addMsgboxPanel(
        getText(UseStones, Value::object({{"count", price}})), Box::YesNo, whileAlive(this, [this, price] {
            if (stonesHeld() >= price)
                refresh();
            else
                askToBuy(Purchase::BloodStones, whileAlive(this, [this] { showStones(); }));
        }));
}

void BloodInfo::refresh()
{
    const auto bloodlines = make<BloodController>();
    bloodlines->callback = whileAlive(this, [this](const Value& reply) {
        showStones();
        if (!reply["blood"].isSet())
            return;
        _bloodline = reply["blood"].toInt();
        _refresh->setEnabled(false);
        if (_rolled.empty())
            _rolled = bloodlinesOf(_hero);
        roll(RollSteps);
    });
    bloodlines->Blood_refresh(_hero, _place);
}

void BloodInfo::roll(int steps)
{
    if (steps == 0) {
        showName(DataModel::bloodafterList[_bloodline]);
        showGains();
        addRefreshButton();
        return;
    }
    if (!_rolled.empty())
        showName(DataModel::bloodafterList[_rolled[_next++ % _rolled.size()]]);
    scheduler().callLater(this, RollTime, [this, steps] { roll(steps - 1); });
}
