#include "battle/PlayerLevelUpPanel.h"

#include "core/DataModel.h"
#include "core/TextTransformUtils.h"
#include "engine/data/WholeNumber.h"
#include "toolkit/LevelUpContainer.h"

#include <algorithm>

namespace {

// In design units from the middle of the popup.
constexpr double FirstRow = -168, RowPitch = 63;
constexpr double LabelX = -232, BeforeX = -84, ArrowX = -4, ChangeX = 60;
constexpr double CelebrationHeight = -345, CelebrationScale = 0.8;

enum Texts { Energy = 10022, Bag = 17040, Heroes = 17041 };

// What the level gives, without the places that a player has bought.
int capacity(std::string_view setting, int level)
{
    const Value rule = DataModel::parsedSetting(setting);
    return wholePart(std::min(rule[0].toNumber() + level * rule[1].toNumber(), rule[2].toNumber()));
}

}

void PlayerLevelUpPanel::build()
{
    InfoSheet::build();
    put(make<LevelUpContainer>(CelebrationScale, CelebrationScale), 0, CelebrationHeight);
    putImage("sigil_arrow", ArrowX, FirstRow + RowPitch * 1.5 + 18);

    const int energy = DataModel::levelList[_now]["mpRecover"].toInt();
    addRow(0, "LV", _before, "LV" + std::to_string(_now));
    addRow(1, getText(Energy), DataModel::userObject->mp - energy, "+" + std::to_string(energy));
    int row = 2;
    for (const auto& [setting, label] : {std::pair("initBagCount", Bag), std::pair("initCardCount", Heroes)}) {
        const int before = capacity(setting, _before);
        addRow(row++, getText(label), before, "+" + std::to_string(capacity(setting, _now) - before));
    }
    putCloseButton();
}

void PlayerLevelUpPanel::addRow(int row, const std::string& label, int before, const std::string& change)
{
    const double y = FirstRow + row * RowPitch;
    putText(LabelX, y, label, LabelColour, 180);
    putText(BeforeX, y, std::to_string(before), White, 110);
    putText(ChangeX, y, change, GainColour, 130);
}
