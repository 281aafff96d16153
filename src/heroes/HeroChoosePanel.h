#pragma once

#include "core/BusyCards.h"
#include "toolkit/HeroRow.h"
#include "toolkit/PickerPanel.h"

#include <optional>

// The heroes who have a further evolution, those who can evolve now first. A tap shows one beside his next
// form.
class HeroChoosePanel : public PickerPanel {
public:
    HeroChoosePanel() : PickerPanel({.title = "title_choosehero", .leadsTo = "addEvolutionPannel"}) { }

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& hero) override;

private:
    std::optional<BusyCards> _busy;
};

// Tells whether he can evolve, or what is missing.
class HeroChooseView : public HeroRow {
public:
    HeroChooseView(int dataIndex, const Value& hero, const BusyCards& busy);

protected:
    void build() override;

private:
    const int _state; // text
};

// The heroes who have a further breakthrough.
class tupoHeroChoosePanel : public PickerPanel {
public:
    tupoHeroChoosePanel() : PickerPanel({.title = "title_choosehero", .titleGround = "", .leadsTo = "addTupoPanel"}) { }

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& hero) override;
};
