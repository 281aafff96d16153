#pragma once

#include "hub/TouchShield.h"
#include "toolkit/BasePanel.h"

class CustomizeQuadBatchChooser;
class PriceFrame;

// Where the player finds sigils. He stands on one of five steps; each search costs the silver of that
// step, finds a sigil or a little silver, and may lead him up or down. The quick search goes on by itself
// until he taps. Below lie the sigils that nobody wears, and the room for more.
class SeekSigilPanel : public BasePanel {
public:
    SeekSigilPanel() : BasePanel(0, 488) { }

    void dataChanged(std::string_view what) override;

protected:
    void build() override;

private:
    // Why a search can't be, or can't go on; the values are the texts that say so.
    enum Obstacle { None = 0, SilverShort = 10010, TopStep = 13016, NoRoom = 13018 };

    void addButtons();
    void refresh();
    void showSteps();
    Obstacle obstacle() const;
    bool isHindered(Obstacle obstacle); // and tells the player

    void seek();
    void seekForGems();
    void seekQuickly();
    void seekOn();
    void goOn(const Value& reply);
    void endQuickSeek();
    void tellSale(const Value& reply);

    Ref<BaseSprite> _steps;
    Ref<CustomizeQuadBatchChooser> _grid;
    Ref<PriceFrame> _search; // for silver, by the step
    TouchShield _shield; // while the quick search runs
    bool _isStopped = false; // the player has tapped: one more reply counts
};
