#pragma once

#include "toolkit/BaseChooser.h"
#include "toolkit/BasePanel.h"

#include <functional>
#include <string>

class CardObject;
class ScrollTargetHeroContainer;

// A hero in a strip: portrait in the frame of his rarity, name and level. Rows of others than heroes
// replace the two steps that say where their pictures come from.
class ScrollHeroView : public BaseView {
public:
    using BaseView::BaseView;

    void addInTeamImage(); // when he stands in the current team
    void showChoose(bool value = false);

protected:
    void build() override;
    virtual std::string rarity() const; // completes "scroll_frame_"
    virtual std::string portrait() const; // completes "scroll_hero_"

    Ref<BaseSprite> _hero;
    Ref<Image> _hero_choose;
};

// A hero whom the player can pick. The screen decides what follows: it refuses him, or shows him and
// tells its strip.
class ScrollChooseHeroView : public ScrollHeroView {
public:
    using Picked = std::function<void(const ScrollChooseHeroView& row)>;

    ScrollChooseHeroView(int dataIndex, Value config, Picked picked)
        : ScrollHeroView(dataIndex, std::move(config)), _picked(std::move(picked))
    {
    }

protected:
    void build() override;

private:
    Picked _picked;
};

// Makes such rows. `picked` runs when the player taps a hero who is not chosen already.
BaseChooser::Maker heroRows(ScrollChooseHeroView::Picked picked);

// The strip of heroes below a screen, four to a page. The player swipes it, or turns its pages with
// two arrows. The choice dialog of item boxes shows it higher, without ground and footer.
class ScrollPanel : public BasePanel {
public:
    // Owned card id of the hero whom the hero screens show; it outlives them.
    static inline std::string curHeroId;
    static Ref<CardObject> curHero();

    explicit ScrollPanel(
        BaseChooser::Maker view, double x = 0, double y = 0, bool vAlign = false, bool isSelectPanel = false);

    virtual void setItems(const Value& itemList); // heroes by their id; the current team stands first
    void flush() { _scrollChooser->flush(); }
    virtual void refreshChooser(const BaseView* row = nullptr);
    void canMove(); // again, after a row has stopped it to be dragged out

protected:
    void build() override;

    Ref<BaseChooser> _scrollChooser;
    Ref<ScrollTargetHeroContainer> _scrollContainer;

private:
    BaseChooser::Maker _view;
    bool _isSelectPanel;
};

// The strip of the hero screens: one hero is chosen and marked.
class ScrollChoosePannel : public ScrollPanel {
public:
    using ScrollPanel::ScrollPanel;

    // Chooses the hero of a row; without one the hero of `curHeroId`, turning to his page.
    void refreshChooser(const BaseView* row = nullptr) override;

protected:
    void build() override;

private:
    void choose(const Value& card);

    Value _chosen;
};
