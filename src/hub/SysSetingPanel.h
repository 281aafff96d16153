#pragma once

#include "hub/FieldDialog.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/BasePanel.h"

class ScrollContainer;

// The settings: a list of rows, each with something to switch or to open.
class SysSetingPanel : public BasePanel {
public:
    using BasePanel::BasePanel;

    void hideNotify() override;
    void showNotify() override;
    void dataChanged(std::string_view what) override;
    void refresh();

protected:
    void build() override;

private:
    struct Row;

    std::vector<Row> rows();
    void switchSound();
    void askToLogOut();
    void showAccount();
    void openDialog(Ref<InputDialog> dialog);

    Ref<BaseChooser> _list;
    Ref<InputDialog> _dialog; // the one that lies over the list
};

// Buys a new name.
class ChangeNewNamePanel : public FieldDialog {
public:
    ChangeNewNamePanel();

    void resetText(); // the name has been accepted

protected:
    void confirm() override;

private:
    static void buy(const std::string& name, const Action& failed);
};

// Changes the password of the account.
class ChangePasswordPanel : public InputDialog {
protected:
    void build() override;

private:
    void change();

    Ref<NativeText> _old, _new, _again;
};
