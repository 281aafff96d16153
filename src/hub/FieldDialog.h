#pragma once

#include "hub/InputDialog.h"

// One field on a board, and below it the buttons that confirm and close.
class FieldDialog : public InputDialog {
protected:
    struct Look {
        std::string board;
        Field field;
        double boardY = 0, buttonsY = 60; // from the dialog's middle, in design units
        bool hasCaptions = false; // on plates, instead of whole buttons
    };

    explicit FieldDialog(Look look) : _look(std::move(look)) { }

    void build() override;
    virtual void confirm() = 0;

    Ref<NativeText> _field;

private:
    const Look _look;
};

// Takes a gift code.
class CDKPanel : public FieldDialog {
public:
    CDKPanel();

protected:
    void confirm() override;
};

// Sends a gift to a friend, by his number.
class SendFriendGiftPanel : public FieldDialog {
public:
    SendFriendGiftPanel();

protected:
    void confirm() override;
};
