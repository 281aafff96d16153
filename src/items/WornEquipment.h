#pragma once

#include "items/OwnedRow.h"
#include "toolkit/PickerPanel.h"

#include <array>
#include <string>

class QuadText;

// What a hero wears, by place; null where there is nothing.
std::array<Value, 8> wornByPlace(const Value& ownedCardId);

// The pieces that a hero wears, below his portrait and a board that marks the places which are filled. Each
// piece has a button that leads to its workshop.
class WornEquipPanel : public PickerPanel {
public:
    explicit WornEquipPanel(std::string hero);

protected:
    void build() override;
    std::vector<Value> records() override;
    void leave() override;
    virtual std::string levelText() const = 0;

    const std::string _curHeroId; // owned card id

private:
    void showPlaces();
};

// On the way to strengthening.
class EquipPanel : public WornEquipPanel {
public:
    using WornEquipPanel::WornEquipPanel;

protected:
    Ref<BaseView> row(int slot, const Value& piece) override;
    std::string levelText() const override;
};

// On the way to refining.
class EquipRefineListPanel : public WornEquipPanel {
public:
    using WornEquipPanel::WornEquipPanel;

protected:
    Ref<BaseView> row(int slot, const Value& piece) override;
    std::string levelText() const override;
};

// All pieces that nobody wears. They can be strengthened, too.
class EquipAllPanel : public PickerPanel {
public:
    explicit EquipAllPanel(std::string hero);

    void dataChanged(std::string_view what) override;

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& piece) override;
    void leave() override;

private:
    const std::string _curHeroId; // to whose equipment the exit leads
};

// What a hero wears and can still awaken.
class JuexingEquipListPanel : public PickerPanel {
public:
    explicit JuexingEquipListPanel(std::string hero);

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& piece) override;
    void leave() override;

private:
    const std::string _curhero; // owned card id
};

// A piece with its strengthen button. What a hero wears has one only where strengthening is possible.
class EquipView : public OwnedRow {
public:
    using OwnedRow::OwnedRow;

protected:
    void build() override;

private:
    void strength() const;
};
