#pragma once

#include "social/FamilyScreen.h"
#include "toolkit/BaseView.h"

// A guild in a list: its place, name, level and number of members, in red once it is full.
class FamilyRankListView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
    bool isFull() const;

private:
    void addPlace();
    int capacity() const;
};

// The same for somebody who looks for a guild: with a button to ask for a place in it.
class FamilyListView : public FamilyRankListView {
public:
    using FamilyRankListView::FamilyRankListView;

protected:
    void build() override;

private:
    void apply();
};

// The guilds that a player may join.
class FamilyListPanel : public FamilyScreen {
public:
    explicit FamilyListPanel(Value guilds) : _guilds(std::move(guilds)) { }

protected:
    void init() override;
    void showGuilds(BaseChooser::Maker row);

private:
    const Value _guilds;
};

// How the guilds stand, for their members.
class FamilyRankListPanel : public FamilyListPanel {
public:
    using FamilyListPanel::FamilyListPanel;

protected:
    void init() override;
};
