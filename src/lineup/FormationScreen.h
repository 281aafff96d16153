#pragma once

#include "core/Formation.h"
#include "hub/Backdrop.h"
#include "lineup/Pulse.h"
#include "toolkit/BasePanel.h"

#include <string>
#include <vector>

// What the screens of the formations share: they fill the whole window, at dusk, show one of the four
// formations, lead back with the same button, and draw themselves anew when one has been raised.
class FormationScreen : public BasePanel {
public:
    static inline int curForm = 0; // the formation that the next one shows

    // `board` lies over the evening sky; `sets` are those that only this screen needs.
    explicit FormationScreen(std::string board = "", std::vector<std::string> sets = {}, Formation form = {curForm});

    void dataChanged(std::string_view what) override;

protected:
    void build() override;

    virtual void init() = 0; // once, when the pictures are there
    virtual void refresh() = 0; // right after it, and after each change
    virtual void exit() = 0; // to the screen before

    Formation form() const { return _form; }
    void setForm(int index) { _form.index = curForm = index; }

private:
    void show();

    std::string _board;
    std::vector<std::string> _sets;
    Formation _form;
    Ref<Backdrop> _ground;
};

// A text in the middle of the place that a board or a button leaves for it.
void putNumber(BaseSprite& parent, Point place, const std::string& text, double size = 26);

// The picture of a formation, to be faded in and out. Below level 1 it has none.
Ref<Image> putShape(BaseSprite& parent, const Formation& form, Point place = {});
// How it breathes on the cards.
Pulse breath(double milliseconds, double opacity);

// The signs of the six places of a formation in two rows: grey until the place is raised, and in flames
// when it is at its top.
class WenZiSprite : public BaseSprite {
public:
    explicit WenZiSprite(Formation formation) : _formation(formation) { }

protected:
    void build() override;

private:
    Formation _formation;
};

// Asks "Raise this for 3 x Drill Whistle?", and raises it if the player has them. `obstacle` answers the
// text that tells what else is missing, or 0.
void askToRaise(
    int question, const Value& item, int price, Action raise, const std::function<int()>& obstacle = [] { return 0; });
