#pragma once

#include "hub/TouchShield.h"
#include "toolkit/BaseHeroPanel.h"

// The player chooses a hero whom he does not need from the strip. The hero dissolves, and souls remain.
class ResolveNewNinjaPanel : public BaseHeroPanel {
public:
    ResolveNewNinjaPanel() : BaseHeroPanel(0, 410) { }

protected:
    void build() override;

private:
    void show();
    void fillStrip(); // with all whom nobody needs
    void refresh(const ScrollChooseHeroView& row); // chooses a hero
    void askToDissolve();
    void dissolve(const std::string& hero);
    void playDissolving(const Value& soul);
    void showSoul(const Value& soul);

    std::string _chosen; // owned card id; empty: nobody
    TouchShield _shield;
};
