#pragma once

#include "toolkit/BasePanel.h"

#include <cstdint>

class EquipObject;

// Strengthens one piece of equipment: level by level for silver or gems, or at once up to the player's own
// level. Beyond that only gems help. Each attribute stands there as it is now and as it will be.
class EquipStrengthPanel : public BasePanel {
public:
    // Who has used gems already isn't asked whether he wants to.
    EquipStrengthPanel(int piece, bool usesGems) : BasePanel(0, 488), _curEquipId(piece), _isFristUseGem(!usesGems) { }

    Value shownNow(const Value& opened) const override;

    // What the next level costs, or all levels up to the player's own.
    static std::int64_t silverFor(int level, int costBase);
    static std::int64_t silverUpTo(int playerLevel, int level, int costBase);
    static int gemsFor(int level, int playerLevel, int costBase);

protected:
    void build() override;

private:
    enum Way { Silver = 1, Gems, OneKey };

    void refresh(bool isShow);
    void addButtons(int level, int playerLevel);
    void showPiece(const EquipObject& piece, const Value& row, bool isShow);
    void showCosts(int level, int playerLevel, int costBase);
    void askOneKey();
    void strengthen(Way way);
    void addEffect();
    void leave();

    const int _curEquipId; // owned id
    bool _isFristUseGem; // the player has still to be told that only gems help
    Ref<BaseSprite> _content;
};
