#pragma once

#include "items/OwnedRow.h"
#include "toolkit/BaseHeroPanel.h"
#include "toolkit/PickerPanel.h"

class GamePngButton;

// What one hero wears, in eight places around his card, and what he is worth with it. A tap on a place leads to
// the pieces that fit it, five buttons to all that can be made of them.
class EquipShowPanel : public BaseHeroPanel {
public:
    static constexpr int Places = 8;

    explicit EquipShowPanel(const std::string& hero);

    void dataChanged(std::string_view what) override;

protected:
    void build() override;

private:
    void addWorkshops();
    void openAwakening();
    void refresh(const std::string& heroId, const BaseView* row = nullptr);
    void showPlaces();
    void showSmeltBadge();

    std::string _curHeroId; // owned card id
    Ref<BaseSprite> _places;
    Ref<GamePngButton> _smelt; // none in review mode
};

// One of the eight places. An empty one runs with light when the player has something for it.
class NinjaEquipView : public BaseSprite {
public:
    NinjaEquipView(int place, Value piece, Action tapped)
        : _place(place), _piece(std::move(piece)), _tapped(std::move(tapped))
    {
    }

protected:
    void build() override;

private:
    const int _place;
    const Value _piece; // null: nothing
    const Action _tapped;
};

// The pieces for one place of a hero: what he wears there, and what nobody wears.
class EquipUsePanel : public PickerPanel {
public:
    EquipUsePanel(int place, std::string hero);

protected:
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& piece) override;
    void leave() override;

private:
    void takeUp(const Value& piece);
    void putDown(const Value& piece);

    const int _type; // the place
    const std::string _curHero; // owned card id
};
