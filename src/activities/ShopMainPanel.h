#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/SlidingMenu.h"

// The market: the ways to all shops, and what it sells itself, which is energy, blood stones, and room for
// more heroes and things.
class ShopMainPanel : public BasePanel {
public:
    ShopMainPanel() : BasePanel(0, 488) { }

    void showNotify() override;
    void hideNotify() override;

protected:
    void build() override;

private:
    void addAdvert();

    std::vector<SlidingButton> _menu;
};
