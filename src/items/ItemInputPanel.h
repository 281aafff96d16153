#pragma once

#include "hub/BaseInputPanel.h"

// Asks how many of a stack the player wants to use. It closes when they are used.
class ItemInputPanel : public BaseInputPanel {
public:
    explicit ItemInputPanel(const Value& stack) : BaseInputPanel(stack), _held(stack["num"].toInt()) { }

protected:
    std::string info() const override;
    int refusal(double count) const override;
    void order(int count) override;

private:
    const int _held; // when the dialog opened
};
