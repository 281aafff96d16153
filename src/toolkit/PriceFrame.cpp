#include "toolkit/PriceFrame.h"

#include "toolkit/QuadText.h"

namespace {

constexpr Rectangle PriceBox{-40, 19, 116, 24}; // from the middle of the frame, in design units
constexpr double PriceSize = 22;

} // namespace

void PriceFrame::build()
{
    BaseSprite::build();
    putImage(_money == Silver ? "grow_normal_frame" : "grow_super_frame");
    _price = put(make<QuadText>("", PriceSize, White, PriceBox.width, PriceBox.height), PriceBox.x, PriceBox.y);
}

void PriceFrame::setPrice(int price)
{
    _price->setText(std::to_string(price));
}
