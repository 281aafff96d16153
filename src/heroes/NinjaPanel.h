#pragma once

#include "toolkit/BaseHeroPanel.h"

#include <vector>

class CardObject;
class GamePngButton;

// One hero of the player: his card, his base values as a star, his life and power. From here all that makes
// him grow is a tap away. A fusion card shows the mean of its members, and leads to its own screens.
class NinjaPanel : public BaseHeroPanel {
public:
    NinjaPanel() : BaseHeroPanel(0, 410) { }

    void dataChanged(std::string_view what) override;

protected:
    void build() override;

private:
    struct Way {
        const char* caption;
        Action action;
    };
    Ref<BaseSprite> addButtons(const std::vector<Way>& ways);
    void addWays();
    Action leadTo(const char* screen) const;
    void openFusionBuilder() const;
    void openExchange() const;

    void refresh();
    void showValues(const Value& hero);
    void showSummon(const CardObject& hero);
    bool hasSomethingToWear(const CardObject& hero) const;

    Ref<BaseSprite> _values, _growth, _fusion, _summon;
    Ref<GamePngButton> _equipment;
    Ref<GameButton> _looks; // none in review mode
};
