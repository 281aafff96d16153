#include "battle/PlayerLevelUpPanel.h"

#include "core/DataModel.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/LevelUpContainer.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

// In design units from the middle of the popup.
constexpr double TopEdge = -205, BottomEdge = 205;
constexpr double FirstRow = -168, RowPitch = 63;
constexpr double LabelX = -232, BeforeX = -84, ArrowX = -4, ChangeX = 60;
constexpr double CloseHeight = 150;
constexpr double CelebrationHeight = -345, CelebrationScale = 0.8;

constexpr Colour LabelColour = 0xFFF3B0, ChangeColour = 0x5CFF5C;

enum Texts { Energy = 10022, Bag = 17040, Heroes = 17041 };

// What the level gives, without the places that a player has bought.
int capacity(std::string_view setting, int level)
{
    const Value rule = DataModel::parsedSetting(setting);
    return static_cast<int>(std::min(rule[0].toNumber() + level * rule[1].toNumber(), rule[2].toNumber()));
}

}

void PlayerLevelUpPanel::build()
{
    BaseSprite::build();
    putImage("hero_level_up_bottom");
    putImage("info_top", 0, TopEdge);
    putImage("info_bottom", 0, BottomEdge);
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
    setPngBtn(0, CloseHeight, "btn_close_a", [this] {
        const Action then = closed;
        dispose();
        if (then)
            then();
    });
}

void PlayerLevelUpPanel::addRow(int row, const std::string& label, int before, const std::string& change)
{
    const double y = FirstRow + row * RowPitch;
    put(make<QuadText>(label, 30, LabelColour, 180, 36, "left"), LabelX, y);
    put(make<QuadText>(std::to_string(before), 30, White, 110, 36, "left"), BeforeX, y);
    put(make<QuadText>(change, 30, ChangeColour, 130, 36, "left"), ChangeX, y);
}
