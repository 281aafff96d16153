#pragma once

#include "beasts/SummonValuesPanel.h"

// Gives a summon one level or ten for gems, as far as the player's own level.
class ZhaoshengjiPanel : public SummonValuesPanel {
public:
    ZhaoshengjiPanel() : SummonValuesPanel("867") { }

protected:
    void build() override;
    void refresh(const BaseView* row = nullptr) override;
    void leave() override;

private:
    struct Offer {
        int levels;
        double x;
        const char* button;
        void (*order)(const Value& summon);
    };
    static const Offer Offers[2];

    static void press(const Offer& offer);

    Ref<BaseSprite> _prices;
};
