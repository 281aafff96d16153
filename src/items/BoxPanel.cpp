#include "items/BoxPanel.h"

#include "core/BagController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "items/ActiveBoxAward.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

// Gold, silver and bronze follow each other, and so do their keys.
constexpr int FirstBox = 2043001, FirstKey = 2043004;
constexpr int ManyBoxes = 10;

// From the panel's origin, in design units.
constexpr Point BoardPlace{0, -25}, ExitPlace{262, -336};
constexpr double BoxTop = -267, BoxPitch = 166, BoxCountX = -45, OpenX = 95, OpenTenX = 215;
constexpr double KeyX = -157, KeyPitch = 192, KeyY = 232;
constexpr double CountWidth = 90, CountHeight = 40, CountSize = 34;

enum Text { VipTooLow = 10004, TooFewGems = 10005, BuyForTen = 10006, BuyForOne = 10007 };

int held(int item)
{
    return DataModel::roleItemList[item]["num"].toInt();
}

int keyOf(int box)
{
    return box + FirstKey - FirstBox;
}

// What the player lacks to open so many chests, and what it costs him.
struct Missing {
    std::string names;
    int cost = 0;

    Missing(int box, int count)
    {
        for (const int item : {box, keyOf(box)}) {
            const int lacking = std::max(0, count - held(item));
            if (lacking == 0)
                continue;
            const Value row = DataModel::itemList[item];
            names += (names.empty() ? "" : "&") + row["name"].text();
            cost += lacking * row["price"].toInt();
        }
    }
};

} // namespace

void BoxPanel::build()
{
    BasePanel::build();
    showWith({"activebox"}, [this] { show(); });
}

void BoxPanel::show()
{
    putImage("openBox_BG", BoardPlace.x, BoardPlace.y);
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addShopMainPanel"); });
    const auto putCount = [this](double x, double y) {
        return put(
            make<QuadText>("", CountSize, White, CountWidth, CountHeight), x - CountWidth / 2, y - CountHeight / 2);
    };
    for (int kind = 0; kind < Kinds; ++kind) {
        const int box = FirstBox + kind;
        const double y = BoxTop + kind * BoxPitch;
        _boxes[kind] = putCount(BoxCountX, y);
        _keys[kind] = putCount(KeyX + kind * KeyPitch, KeyY);
        setBtn(OpenX, y, "btn_openbox", [this, box] { open(box, 1); });
        setBtn(OpenTenX, y, "btn_openboxten", [this, box] { open(box, ManyBoxes); });
    }
    refreshPanel();
}

void BoxPanel::refreshPanel()
{
    for (int kind = 0; kind < Kinds; ++kind) {
        _boxes[kind]->setText(std::to_string(held(FirstBox + kind)));
        _keys[kind]->setText(std::to_string(held(FirstKey + kind)));
    }
}

void BoxPanel::open(int box, int count)
{
    const int neededVip = DataModel::itemList[box]["openVip"].toInt();
    if (count > 1 && neededVip > DataModel::userObject->vip()) {
        stage().addMsgBoxWarnPanel(getText(VipTooLow, Value::object({{"lv", neededVip}})), Toast::Fading);
        return;
    }
    const Missing missing(box, count);
    if (missing.names.empty()) {
        send(box, count, false);
        return;
    }
    const Value values = Value::object({{"cost", missing.cost}, {"item", missing.names}});
    if (!covers(DataModel::userObject->gem(), missing.cost))
        stage().addMsgBoxWarnPanel(getText(TooFewGems, values), Toast::Fading);
    else
        stage().addMsgboxPanel(getText(count > 1 ? BuyForTen : BuyForOne, values), Box::YesNo,
            whileAlive(this, [this, box, count] { send(box, count, true); }));
}

void BoxPanel::send(int box, int count, bool buysMissing)
{
    Value fields = Value::object({{"item_id", box}, {"item_need", buysMissing ? 1 : 0}});
    if (count > 1)
        fields.set("item_count", count);
    const auto bag = make<BagController>();
    bag->callback = whileAlive(this, [this, box](const Value& reply) { reveal(box, reply["awardRes"]); });
    bag->openBox(fields);
}

// The counts stay as they were until the player has seen what he has won.
void BoxPanel::reveal(int box, const Value& awards)
{
    put(make<ActiveBoxAward>(box - FirstBox + 1, awards, [this] { refreshPanel(); }));
}
