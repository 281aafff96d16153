#include "beasts/BeastInheritPanel.h"

#include "beasts/BeastBar.h"
#include "beasts/BeastController.h"
#include "beasts/BeastRow.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/BeastObject.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/LevelUpContainer.h"
#include "toolkit/ParticleEffect.h"
#include "toolkit/QuadText.h"
#include "toolkit/TouchArea.h"

namespace {

enum Text { ChooseBoth = 18015, ChooseTwo = 18066 };

constexpr int CountSteps = 30;

// From the panel's origin, in design units.
constexpr Point GroundPlace{0, -18};
constexpr double GiverHeight = -208, TakerHeight = 32, CostHeight = 150, ButtonHeight = 235;
constexpr double EffectHeight = -100, LevelUpHeight = 32;
constexpr double LevelUpScale = 0.6, LevelUpTime = 1.2;

// From the middle of a place.
constexpr double PlaceWidth = 560, PlaceHeight = 100, BannerScale = 0.95;
constexpr Point BarPlace{130, 24};
constexpr double BarScale = 0.6, LevelX = 20, LevelTop = -36, TextWidth = 220, LineHeight = 36;

int expOf(const std::string& beast)
{
    return DataModel::roleBeastList[beast]["exp"].toInt();
}

// Nobody passes his experience on to himself.
bool areTwo()
{
    if (BeastInheritPanel::upBeast != BeastInheritPanel::downBeast)
        return true;
    stage().addMsgboxPanel(getText(ChooseTwo), Box::Ok);
    return false;
}

class BesatInheritChooserView : public BeastRow {
public:
    BesatInheritChooserView(int slot, const Value& beast) : BeastRow(slot, beast, beast["beast"].text()) { }

protected:
    void build() override
    {
        BeastRow::build();
        onTap(*this, [this] {
            const bool gives = BeastInheritChooserPanel::from == "chooseUp";
            (gives ? BeastInheritPanel::upBeast : BeastInheritPanel::downBeast) = _beast;
            if (areTwo())
                hub().open("beastInheritPanel", "chooser");
        });
    }
};

} // namespace

void BeastInheritPanel::build()
{
    BasePanel::build();
    showWith({"beastseallock"}, [this] { show(); });
}

void BeastInheritPanel::show()
{
    putImage("beast_inherit_bg", GroundPlace.x, GroundPlace.y);
    addHeader({.title = "title_inheritBeast",
        .plate = "title_c",
        .frame = "",
        .help = "inheritBeast",
        .helpX = -20,
        .leadsTo = "getBeastInfo"});
    _up = addSlot(upBeast, GiverHeight, "chooseUp");
    _down = addSlot(downBeast, TakerHeight, "chooseDown");
    put(make<QuadText>(DataModel::setting("beastInheritCost").text(), 26, White, TextWidth, LineHeight), -TextWidth / 2,
        CostHeight - LineHeight / 2);
    PngBtn(0, ButtonHeight, "btn_inherit", [this] { inherit(); });
}

BeastInheritPanel::Slot BeastInheritPanel::addSlot(const std::string& beast, double y, const char* place)
{
    Slot slot{put(make<BaseSprite>(), 0, y), {}, {}};
    if (!beast.empty())
        slot.layer->putImage("list_beast_" + beast)->setScaleX(BannerScale);
    slot.progress = slot.layer->put(make<BeastBar>(), BarPlace.x, BarPlace.y);
    slot.progress->setScale(BarScale);
    slot.level = slot.layer->put(make<QuadText>("", 26, White, TextWidth, LineHeight), LevelX, LevelTop);
    slot.progress->show(0);
    if (!beast.empty())
        showExp(slot, expOf(beast));
    const auto choose = [place] {
        BeastInheritChooserPanel::from = place;
        hub().open("beastInheritChooser");
    };
    slot.layer->put(touchArea(PlaceWidth, PlaceHeight, choose), -PlaceWidth / 2, -PlaceHeight / 2);
    return slot;
}

void BeastInheritPanel::showExp(const Slot& slot, int exp)
{
    const BeastObject beast("", exp);
    slot.progress->show(beast.expPro());
    slot.level->setText("Lv: " + std::to_string(beast.level()));
}

void BeastInheritPanel::inherit()
{
    if (upBeast.empty() || downBeast.empty()) {
        stage().addMsgboxPanel(getText(ChooseBoth), Box::Ok);
        return;
    }
    if (!areTwo())
        return;
    const auto passing = make<BeastController>();
    passing->callback = whileAlive(this, [this, before = expOf(downBeast)](const Value& reply) {
        if (!reply["res"].isSet())
            return;
        inheritSuccese(reply["res"].toInt() - before);
        catchUp();
    });
    passing->beastInherit(upBeast, downBeast);
}

// The reply doesn't say what the giver has left.
void BeastInheritPanel::catchUp()
{
    const auto beasts = make<BeastController>();
    beasts->callback = whileAlive(this, [this](const Value&) {
        showExp(_up, expOf(upBeast));
        if (_addExp == 0) // else it is being counted up
            showExp(_down, expOf(downBeast));
    });
    beasts->updateExperience();
}

// The experience flies down to the one who receives it, and is counted up there.
void BeastInheritPanel::inheritSuccese(int gain)
{
    if (gain <= 0)
        return;
    _shownExp = expOf(downBeast) - gain;
    _addExp = gain;
    _step = std::max(gain / CountSteps, 1);
    if (gain < CountSteps)
        _step = gain;
    const Value puff
        = Value::object({{"pex", "path_resolve"}, {"png", "texture_resolve"}, {"posy", EffectHeight}, {"duration", 1}});
    ParticleEffect(*this, puff, whileAlive(this, [this, puff] {
        ParticleEffect(*this,
            Value::object({{"pex", "path_resolve"}, {"png", "texture_resolve"}, {"posy", EffectHeight}}),
            whileAlive(this, [this] { on(DisplayEvent::EnterFrame, [this] { countUp(); }); }))
            .moveEffect("", "", 0, 0, 0.1, TakerHeight - EffectHeight);
    })).addEffect();
}

void BeastInheritPanel::countUp()
{
    const int before = BeastObject("", _shownExp).level();
    const int step = std::min(_step, _addExp);
    _addExp -= step;
    _shownExp += step;
    showExp(_down, _shownExp);
    if (BeastObject("", _shownExp).level() > before)
        put(make<LevelUpContainer>(LevelUpScale, LevelUpScale, LevelUpTime), 0, LevelUpHeight);
    if (_addExp == 0)
        off(DisplayEvent::EnterFrame);
}

// --- The picker

std::vector<Value> BeastInheritChooserPanel::records()
{
    const Value& barred = from == "chooseUp" ? BeastInheritPanel::inheritObject : BeastInheritPanel::acceptObject;
    std::vector<Value> beasts = BeastChooserPanel::records();
    std::erase_if(beasts, [&](const Value& beast) { return barred[beast["beast"]].isSet(); });
    return beasts;
}

Ref<BaseView> BeastInheritChooserPanel::row(int slot, const Value& beast)
{
    return make<BesatInheritChooserView>(slot, beast);
}

void BeastInheritChooserPanel::leave()
{
    hub().open("beastInheritPanel", "chooser");
}
