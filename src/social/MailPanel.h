#pragma once

#include "toolkit/PickerPanel.h"

// The mail box. A tap on a mail opens it, and one button takes all awards.
class MailPanel : public PickerPanel {
public:
    MailPanel();

    void hideNotify() override;

    static inline int page = 0; // to which the player comes back from a mail

protected:
    void build() override;
    std::vector<Value> records() override;
    Ref<BaseView> row(int slot, const Value& mail) override;
};

class MailView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};
