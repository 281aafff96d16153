#include "hub/GooglePlay.h"

#include "core/AppsFlyerInterface.h"
#include "core/DataModel.h"
#include "core/GameConfig.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/records/TaskRecordObject.h"
#include "engine/Clock.h"
#include "engine/data/Json.h"
#include "engine/platform/NativeService.h"
#include "engine/platform/Settings.h"
#include "engine/storage/LocalStore.h"

namespace {

constexpr const char* ExtensionId = "com.brennot.gp";

// What the store reports.
constexpr const char* Pay = "GooglePlayPay";

// Seconds until the store's window lies over the game. What is tapped meanwhile would be bought as well.
constexpr double StoreOpens = 1;

constexpr int MostRefusals = 2; // one may be about the session, not about the purchase

// What this device knows of the purchases that are still to be checked: `buyer`, and the `refusals` of the server.
LocalStore openPurchases()
{
    return LocalStore("purchases");
}

// Who pays, until the store has answered. The device may end the game beneath the store's window.
constexpr const char* Payer = "payer";

// For the store, each edition is a game of its own.
std::string publicKey()
{
    return setting(gameConfig().gameName == GameName::KOVA ? "billingKeyKova" : "billingKey");
}

// A receipt is worth money, so nothing but this number of it is stored (FNV-1a).
std::string nameOf(const std::string& receipt)
{
    std::uint64_t hash = 0xCBF29CE484222325;
    for (const unsigned char letter : receipt)
        hash = (hash ^ letter) * 0x100000001B3;
    return std::to_string(hash);
}

// Who plays now; empty when nobody does.
std::string currentPlayer()
{
    return hub().exists() ? stage().connectPath + '/' + std::to_string(DataModel::userObject->id) : "";
}

// The reply to a receipt doesn't tell that a card runs now. It could be bought again until the client knows.
void askForCards()
{
    make<BaseController>()->call("task/updateRecordList", [](const Value& reply) {
        TaskRecordObject::updateMonthCard(reply);
        hub().noteChange("monthCard");
    });
}

} // namespace

void GooglePlayExtension::init(const std::string& publicKey, const std::string& products, bool isDebug)
{
    callStore("init", Value::list({publicKey, products, isDebug}));
}

void GooglePlayExtension::pay(const std::string& product)
{
    callStore("pay", Value::list({product}));
}

void GooglePlayExtension::consume(const std::string& receipt)
{
    callStore("consume", Value::list({receipt}));
}

void GooglePlayExtension::reportUnconsumed()
{
    callStore("reportUnconsumed", Value::list());
}

void GooglePlayExtension::callStore(const char* function, const Value& arguments)
{
    callNative(
        ExtensionId, function, arguments, whileAlive(this, [this](const std::string& code, const std::string& level) {
            send("status", Value::object({{"code", code}, {"level", level}}));
        }));
}

void GooglePlay::init()
{
    if (!_store->hasListener("status"))
        _store->on(
            "status", [this](const Event& status) { read(status.data["code"].text(), status.data["level"].text()); });
    std::string products;
    for (const Value& row : DataModel::rechargeList.items())
        products += (products.empty() ? "" : ",") + row["pid"].text();
    _store->init(publicKey(), products);
}

void GooglePlay::pay(const Value& row)
{
    if (now() < _asked + StoreOpens)
        return;
    _asked = now();
    openPurchases().set({{Payer, currentPlayer()}});
    _store->pay(row["pid"].text());
}

void GooglePlay::read(const std::string& code, const std::string& level)
{
    if (code != Pay)
        return;
    const Value purchase = parseJson(level).value_or(Value());
    LocalStore purchases = openPurchases();
    if (purchase["code"].text() != "0") {
        purchases.remove(Payer);
        return;
    }
    const std::string player = currentPlayer();
    const std::string receipt = purchase["originalJson"].text(), name = nameOf(receipt);
    if (purchases[name].isNull()) {
        const std::string paidBy = purchases[Payer].text(), buyer = paidBy.empty() ? player : paidBy;
        if (buyer.empty())
            return; // the store reports it again to the next player
        purchases.set({{name, Value::object({{"buyer", buyer}})}, {Payer, {}}});
    }
    // Others must not get the goods: the purchase waits until its buyer plays again.
    if (purchases[name]["buyer"].text() == player)
        checkReceipt(receipt, purchase["signature"].text());
}

void GooglePlay::checkReceipt(const std::string& receipt, const std::string& signature)
{
    DataModel::userObject->checkVip();
    call(
        "pay/checkReceiptTwo",
        [this, receipt](const Value& reply) {
            forget(receipt);
            DataModel::userObject->checkVip(reply);
            reportPurchase(receipt);
            askForCards();
        },
        Value::object({{"data", receipt}, {"sign", signature.substr(0, signature.find('='))}}),
        [this, receipt](const ErrorObject& refusal) {
            // A server in trouble has not looked at the receipt.
            if (refusal.content != "inner_server_error")
                countRefusal(receipt);
        });
}

// The receipt is checked once in each sign-in.
void GooglePlay::countRefusal(const std::string& receipt)
{
    LocalStore purchases = openPurchases();
    Value purchase = purchases[nameOf(receipt)].copy();
    const int refusals = purchase["refusals"].toInt() + 1;
    purchase.set("refusals", refusals);
    if (refusals < MostRefusals)
        purchases.set({{nameOf(receipt), purchase}});
    else
        forget(receipt);
}

void GooglePlay::forget(const std::string& receipt)
{
    _store->consume(receipt);
    openPurchases().remove(nameOf(receipt));
}

// It may have been paid for long ago, or on another device: only the receipt still knows what it was.
void GooglePlay::reportPurchase(const std::string& receipt)
{
    const std::string product = parseJson(receipt).value_or(Value())["productId"].text();
    for (const Value& row : DataModel::rechargeList.items())
        if (row["pid"].text() == product)
            AppsFlyerInterface::sendTrackingWithValues(
                row["taskId"].isSet() ? "Monthly Card" : Value(row["num"].toNumber()).text() + "  Gold",
                Value::object({{"af_revenue", row["money"]}, {"af_currency", "USD"}}));
}

GooglePlay& googlePlay()
{
    // Never destroyed: the store may answer until the very end.
    static const auto& adapter = *new Ref<GooglePlay>(make<GooglePlay>());
    return *adapter;
}
