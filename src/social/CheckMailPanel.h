#pragma once

#include "hub/Backdrop.h"
#include "toolkit/BasePanel.h"

// One mail: what it says, what lies in it, and what can be done with it.
class CheckMailPanel : public BasePanel {
public:
    explicit CheckMailPanel(Value mail) : BasePanel(0, 488), _mail(std::move(mail)) { }

protected:
    void build() override;

private:
    void show();
    void addLetter();
    void addAwards();
    void addButtons();

    const Value _mail;
    Ref<Backdrop> _ground;
};
