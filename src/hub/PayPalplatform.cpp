#include "hub/PayPalplatform.h"

#include "core/DataModel.h"
#include "core/Stage.h"
#include "engine/Clock.h"
#include "engine/data/Json.h"
#include "hub/PayController.h"

namespace {

// Seconds after a payment. The game server may hear of it later than the player.
constexpr double Checks[] = {0, 20, 28, 88, 148};

}

void PayPalplatform::pay(const Value& row)
{
    const bool isMonthCard = row["taskId"].isSet();
    order = std::to_string(DataModel::userObject->zone_id()) + (isMonthCard ? "_m" : "");
}

void PayPalplatform::read(const std::string& level)
{
    if (!parseJson(level).value_or(Value())["code"].same(1))
        return;
    for (const double seconds : Checks)
        runLater(this, 1000 * seconds, [session = stage().session] {
            if (session == stage().session) // the next player has not paid
                make<PayController>()->checkReceipt();
        });
}

PayPalplatform& payPalplatform()
{
    static const auto& adapter = *new Ref<PayPalplatform>(make<PayPalplatform>());
    return *adapter;
}
