#pragma once

#include "arena/MineScreen.h"
#include "toolkit/BaseView.h"

class Countdown;
class CustomizeChooser;

// The field of one grade, with all its spots. A tap on one tells what it brings and who holds it, and the player may
// fight for it.
class MineDataPanel : public MineScreen {
public:
    explicit MineDataPanel(MineMode& mode = MineMode::own) : MineScreen(mode) { }

    void dataChanged(std::string_view what) override;
    void updateData(); // the spots have come anew
    void addUserMineInfo(const Value& spot);

    int grade() const { return mode.told.grade; }
    Value field() const { return mode.fields[mode.told.field]; } // its row
    // What holding a spot of this field brings.
    std::string awardText() const;

    // Nobody else may fight for a spot while it is new.
    static bool isProtected(const Value& field, int secondsLeft);

protected:
    void show() override;
    virtual Ref<BaseView> spotView(int slot, const Value& spot);
    virtual std::string holder(const Value& spot) const;
    virtual Value amountOf(std::string_view, const Value& award) const { return award; }

private:
    void addGrid();
    void showDiamondInfo(); // of its only spot

    Ref<CustomizeChooser> _grid;
    Ref<BaseSprite> _card, _diamondInfo;
};

// The same between servers: others may have come from far away, and how many ore slips there are depends on the
// league of the player's server.
class AcrossMineDataPanel : public MineDataPanel {
public:
    AcrossMineDataPanel() : MineDataPanel(MineMode::across) { }

    // By a row of their own table, for a player of this server; null for one without a league.
    static Value oreSlips(const Value& award, const std::string& server);

protected:
    Ref<BaseView> spotView(int slot, const Value& spot) override;
    std::string holder(const Value& spot) const override;
    Value amountOf(std::string_view thing, const Value& award) const override;
};

// A spot with the time that its holder has left. Where it is the computer, somebody is digging.
class MineView : public BaseView {
public:
    MineView(int slot, const Value& spot, MineDataPanel& screen) : BaseView(slot, spot), screen(screen) { }

protected:
    void build() override;
    virtual std::string picture() const;
    virtual bool isOwn() const;
    bool isComputers() const;

    MineDataPanel& screen;

private:
    void showTime(int left);

    Ref<QuadText> _time;
    Ref<Countdown> _left;
};

// A flag marks those that players of other servers hold.
class AcrossMineView : public MineView {
public:
    using MineView::MineView;

    // `holder` is the `role_info` of a spot: the player's id, "_" and the tag of his server, such as "7_s12".
    static bool isNeighbour(const std::string& holder, int ownServer);

protected:
    std::string picture() const override;
    bool isOwn() const override;

private:
    bool isNeighbours() const;
};
