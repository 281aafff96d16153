#pragma once

#include "core/BaseController.h"

#include <string>

// The store of the device. It keeps each purchase until it is told that the player has got what he
// paid for.
//
// Sends "status" with a `code` and a `level`, the text that belongs to it.
class GooglePlayExtension : public EventDispatcher {
public:
    void init(const std::string& publicKey, const std::string& products, bool isDebug = false);
    void pay(const std::string& product);
    void consume(const std::string& receipt);
    void reportUnconsumed(); // as if they had just been bought

private:
    void callStore(const char* function, const Value& arguments);
};

// Buys gems and month cards. The store takes the money, and the game server gives the goods when it
// has checked the receipt. A purchase whose check got lost or was refused is checked again when its
// buyer enters the main screen the next time; after a second refusal it is used up.
class GooglePlay : public BaseController {
public:
    void init(); // once, at the start
    void pay(const Value& row); // a row of the recharge table
    void reportUnconsumed() { _store->reportUnconsumed(); }

private:
    void read(const std::string& code, const std::string& level);
    void checkReceipt(const std::string& receipt, const std::string& signature);
    void countRefusal(const std::string& receipt);
    void forget(const std::string& receipt); // nothing more is to be got for it
    static void reportPurchase(const std::string& receipt);

    Ref<GooglePlayExtension> _store = make<GooglePlayExtension>();
    double _asked = -1; // when the store was last asked to sell
};

GooglePlay& googlePlay();
