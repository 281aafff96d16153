#include "hub/GooglePlay.h"

#include "core/AppsFlyerInterface.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/data/Json.h"
#include "engine/platform/NativeService.h"
#include "engine/platform/Settings.h"

namespace {

constexpr const char* ExtensionId = "com.brennot.gp";

// What the store reports.
constexpr const char* Pay = "GooglePlayPay";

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
    callNative(ExtensionId, function, arguments,
               whileAlive(this, [this](const std::string& code, const std::string& level) {
                   send("status", Value::object({{"code", code}, {"level", level}}));
               }));
}

void GooglePlay::init()
{
    if (!_store->hasListener("status"))
        _store->on("status", [this](const Event& status) { read(status.data["code"].text(), status.data["level"].text()); });
    std::string products;
    for (const Value& row : DataModel::rechargeList.items())
        products += (products.empty() ? "" : ",") + row["pid"].text();
    _store->init(setting("billingKey"), products);
}

void GooglePlay::pay(const Value& row)
{
    _row = row;
    _store->pay(row["pid"].text());
}

void GooglePlay::read(const std::string& code, const std::string& level)
{
    if (code != Pay)
        return;
    const Value purchase = parseJson(level).value_or(Value());
    // Without a player nobody could get the goods. The store reports the purchase again to the next one.
    if (purchase["code"].text() == "0" && hub().exists())
        checkReceipt(purchase["originalJson"].text(), purchase["signature"].text());
}

void GooglePlay::checkReceipt(const std::string& receipt, const std::string& signature)
{
    DataModel::userObject->checkVip();
    call("pay/checkReceiptTwo",
         [this, receipt](const Value&) {
             _store->consume(receipt);
             DataModel::userObject->checkVip();
             reportPurchase();
         },
         Value::object({{"data", receipt}, {"sign", signature.substr(0, signature.find('='))}}),
         [this, receipt](const ErrorObject& refusal) {
             // A server in trouble has not looked at the receipt.
             if (refusal.content != "inner_server_error")
                 _store->consume(receipt);
         });
}

void GooglePlay::reportPurchase() const
{
    if (_row.isNull())
        return;
    const bool isMonthCard = _row["taskId"].truthy();
    AppsFlyerInterface::sendTrackingWithValues(
        isMonthCard ? "Monthly Card" : Value(_row["num"].toNumber()).text() + "  Gold",
        Value::object({{"af_revenue", _row["money"]}, {"af_currency", "USD"}}));
}

GooglePlay& googlePlay()
{
    // Never destroyed: the store may answer until the very end.
    static const auto& adapter = *new Ref<GooglePlay>(make<GooglePlay>());
    return *adapter;
}
