#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/BaseView.h"

// A scroll of the player: what it does now and at its next level, and what that takes. A book comes first;
// without one it takes fragments, and a tap on a fragment leads to players who can be fought for it.
class ScrollDataPanel : public BasePanel {
public:
    explicit ScrollDataPanel(Value scroll) : BasePanel(0, 488), _scroll(std::move(scroll)) { }

    // Where the way out leads: to the list, or to a hero's skill screen that has opened this one.
    static constexpr const char* FromList = "scroll";
    static inline std::string fromScroll = FromList; // or "mainskill", "passiveskill", "passiveskill2"
    static inline std::string fromHero;

    void dataChanged(std::string_view what) override;

protected:
    void build() override;

private:
    void show();
    void showSkill();
    void showValues(const Value& skill, int level);
    void showFragments();
    void showBook();
    void addLine(const std::string& text, const Rectangle& box, double size, Colour colour = White);
    void upScroll();
    static void goback();

    const Value _scroll; // id
    Ref<BaseSprite> _content;
};

// A fragment that the next level takes: how many the player holds, and how many it needs.
class ScrollDataView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};
