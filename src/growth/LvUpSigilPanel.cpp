#include "growth/LvUpSigilPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "core/records/SigilObject.h"
#include "engine/data/WholeNumber.h"
#include "engine/display/Image.h"
#include "engine/text/Utf8.h"
#include "growth/SigilCell.h"
#include "growth/SigilController.h"
#include "growth/SigilGrowth.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/ParticleEffect.h"
#include "toolkit/QuadText.h"
#include "toolkit/ScrollContainer.h"

#include <algorithm>

namespace {

enum Text { QualityLabel = 10141, NowLabel = 10142, NextLabel = 10143 };
enum Quality { GreenQuality = 2, BlueQuality = 3 };

constexpr int ExpOfLevel = 10; // what a swallowed sigil gives for each level, beside its own worth

// From the panel's origin, in design units.
constexpr Point GiveUpPlace{215, -330};
constexpr Point SignPlace{-220, -220};
constexpr double ValuesX = -150, ValuesTop = -290, ValueWidth = 430, ValueHeight = 36, ValueSize = 28;
constexpr double LevelX = 180; // beside the name
constexpr double BarHeight = -110;
constexpr Point BarCorner{-280, BarHeight - 16};
constexpr double ExpWidth = 300, ExpHeight = 30, ExpSize = 24;
constexpr double GridTop = -75;
constexpr int GridLines = 2;
constexpr double ButtonsHeight = 230, ButtonPitch = 185;

constexpr double FlashSize = 50; // times its picture
constexpr Colour Green = 0x00FF00;

Value effect(const char* name, double scaleX, double scaleY, Point place)
{
    return Value::object({{"pex", name}, {"png", name}, {"scaleX", scaleX}, {"scaleY", scaleY}, {"posx", place.x},
        {"posy", place.y}, {"imgType", "linear"}});
}

class LvUpSigilView : public BaseView {
public:
    LvUpSigilView(int dataIndex, const Value& sigil, Action tapped)
        : BaseView(dataIndex, sigil), _tapped(std::move(tapped))
    {
    }

    void showChosen(bool isChosen) { _mark->setVisible(isChosen); }

protected:
    void build() override
    {
        BaseView::build();
        putSigil(*this, config);
        _mark = putImage("title_skillcombine");
        onTap(*this, _tapped);
    }

private:
    Action _tapped;
    Ref<Image> _mark;
};

std::string valueAt(const SigilObject& sigil, int level)
{
    return SigilObject::getPropNameByStr(sigil.itemConfig()["type"].text()) + " "
        + Value(meantSum(sigil.getAddValueByLv(level))).text();
}

} // namespace

Ref<SigilObject> LvUpSigilPanel::fed() const
{
    return DataModel::roleSigilList[_id].as<SigilObject>();
}

void LvUpSigilPanel::build()
{
    BasePanel::build();
    _exit = addHeader({.title = "title_LvUp",
        .leave = [this] { hub().open("addPersonSigilPanel", fed() ? fed()->role_card_id : ""); }});
    addButtons();
    if (!fed())
        return;
    addSigil();
    _grid = make<CustomizeChooser>(
        [this](int slot, const Value& sigil) {
            return make<LvUpSigilView>(slot, sigil, [this, id = sigil["id"].toInt()] { toggle(id); });
        },
        SigilWidth, SigilHeight, SigilsInLine);
    _grid->scrollShowNum = GridLines;
    put(make<ScrollContainer>(_grid, SigilsInLine * SigilWidth, GridLines * SigilHeight), 0, GridTop);
    fillGrid();
    refresh();
}

void LvUpSigilPanel::addButtons()
{
    _giveUp = PngBtn(GiveUpPlace.x, GiveUpPlace.y, "sigil_giveup_but", [this] { choose({}); });
    _giveUp->setVisible(false);
    PngBtn(-ButtonPitch, ButtonsHeight, "sigil_allgreen_but", [this] { chooseQuality(GreenQuality); });
    PngBtn(0, ButtonsHeight, "sigil_allblue_but", [this] { chooseQuality(BlueQuality); });
    PngBtn(ButtonPitch, ButtonsHeight, "sigil_ok_but", [this] { feed(); });
}

void LvUpSigilPanel::addSigil()
{
    putImage("sigil_frame", SignPlace.x, SignPlace.y);
    putImage(fed()->itemConfig()["className"].text(), SignPlace.x, SignPlace.y);
    _values = put(make<BaseSprite>(), ValuesX, ValuesTop);
    putImage("sigil_exp_bottom", 0, BarHeight);
    _gain = put(make<GameProgressBar>("world_boss_hp", "world_boss_frame"), BarCorner.x, BarCorner.y);
    _gain->changeContentColor(Green);
    _present = put(make<GameProgressBar>("world_boss_hp"), BarCorner.x, BarCorner.y);
    _exp = put(make<QuadText>("--/--", ExpSize, White, ExpWidth, ExpHeight), -ExpWidth / 2, BarHeight - ExpHeight / 2);
}

void LvUpSigilPanel::fillGrid()
{
    const auto idle = SigilObject::getAllIdleSigil();
    _grid->autoLastSetData({idle.begin(), idle.end()});
}

void LvUpSigilPanel::refresh()
{
    const auto sigil = fed();
    if (!sigil)
        return;
    int exp = sigil->exp;
    for (const int id : _swallowed)
        if (const auto eaten = DataModel::roleSigilList[id].as<SigilObject>())
            exp += eaten->level * ExpOfLevel + eaten->itemConfig()["eatExp"].toInt();
    const SigilGrowth coming = growSigil(sigil->quality(), sigil->level, exp);
    showValues(coming.level);
    showExp(growSigil(sigil->quality(), sigil->level, sigil->exp), coming);

    _exit->setVisible(_swallowed.empty());
    _giveUp->setVisible(!_swallowed.empty());
    for (const auto& cell : _grid->viewList)
        static_cast<LvUpSigilView&>(*cell).showChosen(std::ranges::count(_swallowed, cell->config["id"].toInt()) > 0);
}

void LvUpSigilPanel::showValues(int level)
{
    const auto sigil = fed();
    const Colour colour = SigilObject::getColorByQuality(sigil->quality());
    _values->disposeChildren();
    const auto line = [&](int number, const std::string& label, const std::string& value, Colour tint, double x = 0) {
        const auto text = make<QuadText>(label + value, ValueSize, tint, ValueWidth, ValueHeight, "left");
        if (!label.empty())
            text->setTextColor(0, static_cast<int>(characters(label).size()) - 1, White);
        _values->put(text, x, number * ValueHeight);
    };
    line(0, "", sigil->itemConfig()["sigilname"].text(), colour);
    line(0, "LV: ", std::to_string(level), Green, LevelX);
    line(1, getText(QualityLabel), SigilObject::getChineseByQuality(sigil->quality()), colour);
    line(2, getText(NowLabel) + ": ", valueAt(*sigil, level), Green);
    line(3, getText(NextLabel) + ": ", valueAt(*sigil, level + 1), Green);
}

void LvUpSigilPanel::showExp(const SigilGrowth& present, const SigilGrowth& coming)
{
    const auto part = [](const SigilGrowth& growth) {
        return growth.needed > 0 ? static_cast<double>(growth.exp) / growth.needed : 1.0;
    };
    _present->change(part(present));
    _gain->change(_swallowed.empty() ? 0 : coming.level > present.level ? 1 : part(coming));
    _exp->setText(std::to_string(coming.exp) + "/" + std::to_string(coming.needed));
}

void LvUpSigilPanel::toggle(int sigil)
{
    if (std::erase(_swallowed, sigil) == 0)
        _swallowed.push_back(sigil);
    refresh();
}

void LvUpSigilPanel::chooseQuality(int quality)
{
    std::vector<int> sigils;
    for (const auto& idle : SigilObject::getAllIdleSigil())
        if (idle->quality() == quality)
            sigils.push_back(idle->id);
    choose(std::move(sigils));
}

void LvUpSigilPanel::choose(std::vector<int> sigils)
{
    _swallowed = std::move(sigils);
    refresh();
}

void LvUpSigilPanel::feed()
{
    if (_swallowed.empty() || !fed())
        return;
    Value eaten = Value::list();
    for (const int id : _swallowed)
        eaten.push(id);
    const auto sigils = make<SigilController>();
    sigils->callback = whileAlive(this, [this] { playFeeding(); });
    sigils->swallowSigil(_id, eaten);
}

// The swallowed ones burst, a flash covers the grid, and then the grown sigil sparkles.
void LvUpSigilPanel::playFeeding()
{
    _shield.lay(*this);
    const Point gridPlace{0, GridTop + GridLines * SigilHeight / 2};
    const auto sparkle = [this] {
        _swallowed.clear();
        fillGrid();
        refresh();
        ParticleEffect(*this, effect("strong", 2, 2, SignPlace), [this] { _shield.lift(); }).addEffect();
    };
    const auto flash = [this, gridPlace, sparkle] {
        ParticleEffect(*this, effect("lvup_effect", FlashSize, FlashSize, gridPlace), sparkle).pngEffect();
    };
    ParticleEffect(*this, effect("upbomb", 4, 3, gridPlace), flash).addEffect();
}
