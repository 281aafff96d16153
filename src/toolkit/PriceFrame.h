#pragma once

#include "toolkit/BaseSprite.h"

class QuadText;

// Frames a button together with its price, in silver or in gems:
//
//     const auto train = put(make<PriceFrame>(PriceFrame::Silver), -115, 178);
//     train->setPngBtn(0, PriceFrame::ButtonHeight, "btn_normalgrow_a", [this] { train(); });
//     train->setPrice(3000);
class PriceFrame : public BaseSprite {
public:
    enum Money { Silver, Gems };
    static constexpr double ButtonHeight = -18; // from the middle of the frame, in design units

    explicit PriceFrame(Money money) : _money(money) { }

    void setPrice(int price);

protected:
    void build() override;

private:
    const Money _money;
    Ref<QuadText> _price;
};
