#pragma once

#include "hub/InputDialog.h"
#include "social/PlayerRow.h"
#include "toolkit/PickerPanel.h"

// Looks for another player by his number. Until then the list holds those who want to be friends.
class SearchFriendPanel : public PickerPanel {
public:
    SearchFriendPanel();

protected:
    void build() override;
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& user) override;
    void leave() override;

private:
    void addSearch();
    void search();

    Ref<InputDialog> _fields;
    Ref<NativeText> _number;
};

// The player found can be asked; he who asks can be taken or refused.
class SearchFriendView : public PlayerRow {
public:
    SearchFriendView(int dataIndex, Value config) : PlayerRow(dataIndex, std::move(config), {}) { }

protected:
    void build() override;
};
