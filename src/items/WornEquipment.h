#pragma once

#include "items/HeroEquipPicker.h"
#include "items/OwnedRow.h"

#include <array>
#include <string>

class QuadText;

// What a hero wears, by place; null where there is nothing.
std::array<Value, 8> wornByPlace(const Value& ownedCardId);

// The pieces that a hero wears, below his portrait and a board that marks the places which are filled. Each
// piece has a button that leads to its workshop.
class WornEquipPanel : public HeroEquipPicker {
public:
    explicit WornEquipPanel(std::string hero);

protected:
    void build() override;
    std::vector<Value> records() override;
    virtual std::string levelText() const = 0;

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
class EquipAllPanel : public HeroEquipPicker {
public:
    explicit EquipAllPanel(std::string hero);

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& piece) override;
};

// What a hero wears and can still awaken.
class JuexingEquipListPanel : public HeroEquipPicker {
public:
    explicit JuexingEquipListPanel(std::string hero);

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& piece) override;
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
