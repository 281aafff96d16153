#pragma once

#include "growth/FosterController.h"
#include "toolkit/BaseHeroPanel.h"

#include <vector>

class FosterObject;
class PriceFrame;

// Trains five attributes of a hero. Each training proposes new values, better or worse ones; the player
// sees what would change, and saves them or trains again.
class GrowPanel : public BaseHeroPanel {
public:
    GrowPanel() : BaseHeroPanel(0, 410) { }

protected:
    void build() override;
    void dataChanged(std::string_view what) override;

private:
    void addRows();
    void addButtons();
    void refresh();
    void showValues();
    void showProposal();
    void offerChoice(bool isOffered);
    void endProposal();
    void foster(FosterController::Kind kind);
    void save();

    struct Row {
        Ref<QuadText> value, change;
    };
    std::vector<Row> _rows;
    Ref<Image> _advice;
    Ref<PriceFrame> _normal; // for silver, by the level
    Ref<GameButton> _save, _cancel;
    Ref<FosterObject> _before; // a training whose reply got lost
};
