#pragma once

#include "hub/InputDialog.h"

// Asks how many of a thing the player wants to buy. Each shop derives its own dialog, which sends
// the order.
class BaseInputPanel : public InputDialog {
public:
    explicit BaseInputPanel(Value object) : object(std::move(object)) { }

    void exit() { dispose(); }

protected:
    void build() override;
    virtual std::string info() const { return object["name"].text(); } // what is being bought
    // The text that tells why a count is refused, or 0 for one that can be ordered. Digits that are
    // missing count as 0.
    virtual int refusal(double count) const;
    // Sends the order, and closes the dialog where its shop does so.
    virtual void order(int count) = 0;

    void submitNum(); // the player has confirmed

    const Value object;
    Ref<NativeText> nt; // holds the number
};
