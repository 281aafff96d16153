#include "beasts/SummonValuesPanel.h"

#include "beasts/summonCard.h"
#include "core/TextTransformUtils.h"
#include "core/records/SummonObject.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

constexpr int Level = 10132; // text

// From the panel's origin, in design units.
constexpr Point BoardPlace{0, -18}, StripPlace{0, 325};
constexpr Point CardPlace{-159, -48};
constexpr Rectangle Name{-2, -258, 204, 35}, LevelLine{-280, 112, 240, 34};
constexpr double ValueX = 118, ValueWidth = 150, FirstValue = -187, LinePitch = 36, LineHeight = 26;

// As the board names them. Summons have no tenacity.
constexpr const char* Attributes[]
    = {"hp", "magic_atk", "magic_def", "skill_atk", "skill_def", "atk", "def", "", "hit_value", "avoid_value"};

} // namespace

void SummonValuesPanel::build()
{
    BaseHeroPanel::build();
    putImage(_board, BoardPlace.x, BoardPlace.y);
    addHeader({.title = "850", .frame = "", .leave = [this] { leave(); }});
    initHeroBlock();
    _texts = put(make<BaseSprite>());
    _strip = make<summonScrollPanel>(
        [this](const ScrollChooseSummonView& row) { refresh(&row); }, StripPlace.x, StripPlace.y);
    addChild(_strip);
}

void SummonValuesPanel::dataChanged(std::string_view what)
{
    if (what == "rolesummonlist")
        refresh();
}

void SummonValuesPanel::refresh(const BaseView* row)
{
    _strip->refreshChooser(row);
    _heroLayer->disposeChildren();
    _texts->disposeChildren();
    const Value summon = summonScrollPanel::curSummon();
    if (summon.isNull())
        return;
    _heroLayer->put(summonCard::of(summon), CardPlace.x, CardPlace.y);
    showTexts(summon);
}

void SummonValuesPanel::showTexts(const Value& summon)
{
    const auto write = [this](const std::string& text, const Rectangle& box, double size) {
        _texts->put(make<QuadText>(text, size, White, box.width, box.height), box.x, box.y);
    };
    write(summon["name"].text(), Name, 24);
    write(getText(Level) + " : " + summon["level"].text(), LevelLine, 26);
    const auto values = summon.as<SummonObject>()->given(ScrollPanel::curHeroId);
    double y = FirstValue;
    for (const std::string_view attribute : Attributes) {
        write(std::to_string(attribute.empty() ? 0 : values[attribute]),
            {ValueX, y - LineHeight / 2, ValueWidth, LineHeight}, 22);
        y += LinePitch;
    }
}
