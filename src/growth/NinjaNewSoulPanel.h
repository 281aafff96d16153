#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/BaseView.h"

class CustomizeChooser;

// The souls that a hero wears: six places for each of five elements, one element at a time. A touch on a
// place offers the souls that fit, one on the portrait the other heroes.
class NinjaNewSoulPanel : public BasePanel {
public:
    explicit NinjaNewSoulPanel(std::string hero) : BasePanel(0, 488), _hero(std::move(hero)) { }

    bool givesWayToItsLike() const override { return true; }

protected:
    void build() override;

private:
    void show();
    void choose(const std::string& element);

    const std::string _hero; // owned card id
    Ref<Image> _mark; // around the button of the element
    Ref<CustomizeChooser> _places;
};

// One of the six places, with what its soul gives written beside it.
class ResoView : public BaseView {
public:
    using BaseView::BaseView;

    static inline std::string type = "fire"; // the element that the player has looked at last

protected:
    void build() override;

private:
    void showValues(const Value& soul);
};
