#pragma once

#include "toolkit/BaseView.h"
#include "toolkit/Frames.h"

// What the rows of the bag and of its sale share: the thing in its frame, its name, and what it sells for.
class BagRow : public BaseView {
public:
    BagRow(int dataIndex, Value config, OnTap onFrame = OnTap::Explains)
        : BaseView(dataIndex, std::move(config)), _onFrame(onFrame)
    {
    }

protected:
    static constexpr double FirstX = -170, SecondX = -60; // of the two places below the name

    void build() override;
    void addDetail(const std::string& text, double x = FirstX);
    void addPrice(double x = SecondX);

    const OnTap _onFrame;
};
