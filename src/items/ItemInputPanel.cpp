#include "items/ItemInputPanel.h"

#include "core/BagController.h"
#include "core/DataModel.h"

namespace {

constexpr int MostAtOnce = 100;

enum Text { NotThatMany = 10049, OneToHundred = 17100 };

}

std::string ItemInputPanel::info() const
{
    return DataModel::itemList[object["id"]]["name"].text() + " x " + std::to_string(_held);
}

int ItemInputPanel::refusal(double count) const
{
    if (count < 1)
        return OneToHundred;
    if (count > _held)
        return NotThatMany;
    return count > MostAtOnce ? OneToHundred : 0;
}

void ItemInputPanel::order(int count)
{
    const auto bag = make<BagController>();
    bag->callback = whileAlive(this, [this] { exit(); });
    bag->useItem(Value::object({{"item_id", object["id"]}, {"item_num", count}}));
}
