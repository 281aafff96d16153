#pragma once

#include "toolkit/BasePanel.h"

class Backdrop;
class GameCard;

// What ten draws have brought. In a hall of its own an old painter unrolls his paper; out of the smoke
// come the heroes, one after the other, then the ways on.
class ExtractTenResultPanel : public BasePanel {
public:
    using BasePanel::BasePanel;

    static void take(const Value& draws); // what the screen shows

    void present(); // shows the last draws, from the painter on

protected:
    void build() override;

private:
    using Cards = std::vector<Ref<GameCard>>;

    void playSmoke(const Cards& cards);
    void showCards(const Cards& cards);
    void showCard(int index, const Ref<GameCard>& card);
    void showButtons();
    void drawAgain();

    static inline Value _getCardList; // updates of heroes; `isDis` marks pieces of one
    static inline std::string formType = "gem"; // "gem" or "point"

    Ref<Backdrop> _ground;
    bool _hasGround = false;
    Ref<BaseSprite> _scene, _clips; // all of one presentation; the painter and his rune
};
