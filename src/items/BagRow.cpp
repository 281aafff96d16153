#include "items/BagRow.h"

#include "core/records/ItemObject.h"
#include "items/OwnedThing.h"

namespace {

// From the middle of a row, in design units.
constexpr double FrameX = -232;
constexpr double NameTop = -38, DetailTop = 4, LineHeight = 34;
constexpr double NameWidth = 360, ItemNameWidth = 325; // beside the button of an item
constexpr double NameSize = 28, DetailSize = 26;
constexpr double CoinWidth = 36;

}

void BagRow::build()
{
    BaseView::build();
    putImage("point_bg");
    put(ownedFrame(config, _onFrame), FrameX);
    addShadowedText(
        config.as<ItemObject>() ? ItemNameWidth : NameWidth, LineHeight, FirstX, NameTop, ownedName(config), NameSize);
}

void BagRow::addDetail(const std::string& text, double x)
{
    addShadowedText(NameWidth, LineHeight, x, DetailTop, text, DetailSize);
}

void BagRow::addPrice(double x)
{
    putImage("com_coin", x + CoinWidth / 2, DetailTop + LineHeight / 2);
    addDetail(config["sell_price"].text(), x + CoinWidth);
}
