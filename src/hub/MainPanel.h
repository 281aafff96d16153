#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/SlidingMenu.h"

#include <functional>
#include <vector>

class GamePngButton;
class MainCardScroll;

// The home screen: the current team as a carousel with its strength, and the ways to the heroes.
class MainPanel : public BasePanel {
public:
    using BasePanel::BasePanel;

    void hideNotify() override;
    void showNotify() override;
    void dataChanged(std::string_view what) override;
    bool staysOpen() const override { return true; } // with the news that the player may be reading

    // Makes the little dog that leads to the events; the room of the activities says how.
    static inline std::function<Ref<DisplayObject>()> makeMascot;

protected:
    void build() override;

private:
    void addMenu();
    void addMail();
    void addZones();
    void showTeam();
    void showBadges();
    void switchTeam();
    GamePngButton* button(const char* caption) const;

    bool _isReview = false;
    std::vector<SlidingButton> _menu;
    Ref<DisplayObject> _notice; // the news, while they are shown
    Ref<DisplayObject> _mascot;
    Ref<BaseSprite> _team; // carousel, number, count and score
};
