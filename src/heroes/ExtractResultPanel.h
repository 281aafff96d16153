#pragma once

#include "toolkit/BasePanel.h"

// What one draw has brought. A door opens on a dark screen, then the hero grows out of it, or the
// pieces of one. The player draws once more or goes back to the draw screen.
class ExtractResultPanel : public BasePanel {
public:
    using BasePanel::BasePanel;

    static inline std::string cardId; // the hero whom the last draw brought; "" when it brought only pieces
    static void take(const Value& draw); // what the screen shows

    void updateCard(); // shows the last draw, from the door on

protected:
    void build() override;

private:
    void showCard();
    void tellChip() const;

    static inline Value _type; // {type: ExtractController::Currency}
    static inline std::string _itemId; // the pieces that came; "" for none
    static inline int _evoLevel = 0, _count = 0;

    Ref<BaseSprite> _door, _result;
};
