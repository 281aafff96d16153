#include "hub/PayURLLoader.h"

#include "core/DataModel.h"
#include "core/Stage.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "engine/platform/Settings.h"
#include "engine/storage/LocalStore.h"
#include "hub/PayController.h"

#include <cstdint>

namespace {

std::string toBase64(const std::string& bytes)
{
    constexpr const char* digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string text;
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        std::uint32_t three = 0;
        for (std::size_t j = i; j < i + 3; ++j)
            three = three << 8 | (j < bytes.size() ? static_cast<unsigned char>(bytes[j]) : 0);
        for (const int shift : {18, 12, 6, 0})
            text += digits[three >> shift & 63];
    }
    const std::size_t missing = (3 - bytes.size() % 3) % 3;
    return text.replace(text.size() - missing, missing, missing, '=');
}

}

// A receipt is worth money: it goes nowhere where others could read it on its way.
void PayURLLoader::load(const std::string& receipt)
{
    const std::string address = setting("receiptCheck");
    if (address.empty() || isReadableOnItsWay(address))
        return;
    const Value body = Value::object(
        {{"receipt", toBase64(receipt)}, {"server", stage().connectPath}, {"role_id", DataModel::userObject->role_id}});
    sendHttp({.url = address,
        .body = toJson(body),
        .onComplete = [self = Ref<PayURLLoader>(this)](const std::string& answer) { self->read(answer); }});
}

void PayURLLoader::read(const std::string& answer) const
{
    if (answer != "OK")
        return;
    LocalStore purchases("purchase");
    Value transactions = purchases["transactions"].copy();
    transactions.remove(identifier);
    purchases.set({{"transactions", transactions}});
    make<PayController>()->checkReceipt();
}
