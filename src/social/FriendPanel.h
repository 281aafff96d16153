#pragma once

#include "social/FriendController.h"
#include "social/PlayerRow.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/PickerPanel.h"

class FriendUserPanel;

// The player's friends, how many more there may be, and whose energy waits for him.
class FriendPanel : public PickerPanel {
public:
    FriendPanel();

    void dataChanged(std::string_view what) override;
    void displayInfo(const Value& user); // the board of one friend, over the list

protected:
    void build() override;
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& user) override;

private:
    void showCount();

    Weak<FriendUserPanel> _userPanel; // the one opened last
};

class FriendView : public PlayerRow {
public:
    FriendView(int dataIndex, Value config, FriendPanel& screen)
        : PlayerRow(dataIndex, std::move(config), {}), _screen(screen)
    {
    }

protected:
    void build() override;

private:
    FriendPanel& _screen;
};

// All that the player can do with one friend. What he has done today gives way to a word that says so.
class FriendUserPanel : public BaseSprite {
public:
    explicit FriendUserPanel(Value user) : user(std::move(user)) { }

    const Value user;

    void refresh();

protected:
    void build() override;

private:
    void show();
    void addButton(int slot, const char* picture, Action action);
    void addOnceADay(int slot, FriendController::List doneWith, int doneText, const char* picture,
        FriendController::Request request);

    AssetHold _art;
    Ref<BaseSprite> _controls;
};
