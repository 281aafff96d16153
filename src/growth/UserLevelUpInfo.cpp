#include "growth/UserLevelUpInfo.h"

#include "core/FusionCard.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "engine/display/Image.h"

#include <cstdlib>

namespace {

enum Label {
    Attack = 17000,
    SkillAttack = 17001,
    SkillDefence = 17002,
    Defence = 17003,
    MagicAttack = 17005,
    MagicDefence = 17006,
    HitPoints = 17020
};

// From the middle of the sheet, in design units.
constexpr double LeftColumn = -244, RightColumn = 12;
constexpr double LevelRow = -166, FirstRow = -114, RowPitch = 54;
constexpr Point Arrow{0, LevelRow + 18};
constexpr double LevelX = 60;

// From the beginning of a line.
constexpr double ValueX = 138, GainX = 190;
constexpr double LabelWidth = 134, ValueWidth = 90, GainWidth = 54;
constexpr double LabelSize = 20, FontSize = 22;

} // namespace

UserLevelUpInfo::UserLevelUpInfo(Ref<CardObject> hero, int before) : _hero(std::move(hero)), _before(before) { }

void UserLevelUpInfo::build()
{
    InfoSheet::build();
    putText(LeftColumn + LevelX, LevelRow, "LV " + std::to_string(_before), White);
    putImage("sigil_arrow", Arrow.x, Arrow.y);
    putText(RightColumn + LevelX, LevelRow, "LV " + std::to_string(_hero->level), GainColour);
    addValue(LeftColumn, FirstRow, HitPoints, "hp", RightColumn);
    const struct {
        Label attackLabel;
        const char* attack;
        Label defenceLabel;
        const char* defence;
    } rows[] = {{Attack, "atk", Defence, "def"}, {SkillAttack, "skill_atk", SkillDefence, "skill_def"},
        {MagicAttack, "magic_atk", MagicDefence, "magic_def"}};
    double y = FirstRow;
    for (const auto& row : rows) {
        y += RowPitch;
        addValue(LeftColumn, y, row.attackLabel, row.attack, LeftColumn + GainX);
        addValue(RightColumn, y, row.defenceLabel, row.defence, RightColumn + GainX);
    }
    putCloseButton();
}

void UserLevelUpInfo::addValue(double x, double y, int label, std::string_view attribute, double gainX)
{
    putText(x, y, getText(label), LabelColour, LabelWidth, LabelSize);
    putText(x + ValueX, y, std::to_string(shownAttribute(_hero, attribute)), White, ValueWidth, FontSize);
    if (isFusionCard(_hero))
        return; // its level doesn't change what its members give
    if (const int gain = std::abs(_hero->changeByLevel(attribute, _before)); gain != 0)
        putText(gainX, y, "+" + std::to_string(gain), GainColour, GainWidth, FontSize);
}
