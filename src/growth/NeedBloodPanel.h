#pragma once

#include "toolkit/InfoSheet.h"

// Names the bloodlines that a hero must have before he can wear a scroll.
class NeedBloodPanel : public InfoSheet {
public:
    explicit NeedBloodPanel(Value skill);

protected:
    void build() override;

private:
    Value _skill; // row of `skillList`
};
