#pragma once

#include "beasts/summonScrollPanel.h"
#include "toolkit/BaseHeroPanel.h"

// A summon with its card, its level and its ten values, above the strip of all summons. The screens that show one
// so add their buttons. The summon is `summonScrollPanel::curID`.
class SummonValuesPanel : public BaseHeroPanel {
public:
    void dataChanged(std::string_view what) override;
    Value shownNow(const Value&) const override { return summonScrollPanel::curID; }

protected:
    // The names of the values stand on the board, one below the other.
    explicit SummonValuesPanel(std::string board) : BaseHeroPanel(0, 410), _board(std::move(board)) { }

    void build() override;
    virtual void refresh(const BaseView* row = nullptr); // `row` is the one of the strip that has been tapped
    virtual void leave() = 0;

private:
    void showTexts(const Value& summon);

    std::string _board;
    Ref<BaseSprite> _texts;
    Ref<summonScrollPanel> _strip;
};
