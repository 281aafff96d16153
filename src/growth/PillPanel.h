#pragma once

#include "core/records/PillObject.h"
#include "toolkit/BasePanel.h"

#include <string>
#include <vector>

class BaseChooser;
class PillView;

// The pills that a hero has eaten, and those that he may still eat: a tab for each attribute, a row for each
// quality. A tap on the next pill of a row eats it, if the player has one.
class PillPanel : public BasePanel {
public:
    explicit PillPanel(std::string attribute) : BasePanel(0, 410), _attribute(std::move(attribute)) { }

    bool givesWayToItsLike() const override { return true; }
    Value shownNow(const Value& opened) const override;

protected:
    void build() override;

private:
    void addTabs();
    void chooseTab(const std::string& attribute);
    void update();
    void eatPill(PillView& cell);

    std::string _attribute;
    std::vector<std::vector<PillModel>> _pills;
    Ref<BaseChooser> _grid;
    Ref<Image> _chosenTab;
    Ref<QuadText> _sum, _progress;
};
