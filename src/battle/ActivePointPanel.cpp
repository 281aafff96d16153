#include "battle/ActivePointPanel.h"

#include "battle/ActivePointController.h"
#include "battle/StageChain.h"
#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameFrame.h"

namespace {

// In design units from the middle of the panel, and of a row.
constexpr Point ExitPlace{270, -330};
constexpr Point ForestPlace{0, -177};
constexpr double ListTop = -112, ListWidth = 620, ListHeight = 416, RowHeight = 113;
constexpr double PictureX = -232;
constexpr Point DifficultyPlace{170, -34};
constexpr double FirstLine = -44, SecondLine = -10, ThirdLine = 14, LineHeight = 32, LineX = -172;
constexpr double EnergyPlace = LineX, EnergyWidth = 92, TriesPlace = 0, TriesWidth = 70; // of their labels

constexpr Colour NoTries = 0x999999;
constexpr Colour Green = 0x5CFF5C;

enum Texts { EnergyCost = 10162, TriesLeft = 10163, Easy = 17032, Hard = 17033, Normal = 17034 };

// The frame tells how hard a stage is.
std::string rarityOf(const Value& difficulty)
{
    if (difficulty.same(getText(Easy)))
        return "1";
    if (difficulty.same(getText(Hard)))
        return "3";
    return difficulty.same(getText(Normal)) ? "2" : "fg";
}

std::string priceText(const Value& price)
{
    std::string text;
    price.each([&](std::string_view thing, const Value& count) {
        const std::string name = thing == "gem" ? "Gold" : thing == "gold" ? "Sliver" : BagUtil::awardName(thing);
        text += name + "x" + count.text();
    });
    return text.empty() ? text : "Need" + text;
}

}

void ActivePointPanel::build()
{
    BasePanel::build();
    addTitleBar("title_point", "title_a", true);
    putImage("activePoint_forest", ForestPlace.x, ForestPlace.y);
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addActiveSencondPanel"); });
    putList(rowsOf<ActivePointView>(), RowHeight, ListTop, ListWidth, ListHeight);
    refresh();
}

void ActivePointPanel::refresh()
{
    std::vector<Value> stages;
    DataModel::activePointList.each([&](std::string_view, const Value& stage) {
        if (stage["type"].same(type))
            stages.push_back(stage);
    });
    _list->setData(std::move(stages));
}

void ActivePointPanel::dataChanged(std::string_view what)
{
    if (what == "roleActivePointList" || what == "day")
        refresh();
}

void ActivePointView::build()
{
    BaseView::build();
    const auto plate = putImage("point_bg");
    if (tries() < 1)
        plate->setTint(NoTries);
    if (const std::string picture = config["className"].text(); !picture.empty())
        setFrame(picture, PictureX, 0, rarityOf(config["lv"]), false)->setScale(0.86);

    addShadowedText(110, LineHeight, DifficultyPlace.x, DifficultyPlace.y, config["lv"].text(), 32, White, "center");
    addShadowedText(320, LineHeight, LineX, FirstLine, config["showName"].text(), 31);
    const auto figure = [this](double x, double width, int label, const Value& value) {
        addShadowedText(150, LineHeight, x, SecondLine, getText(label), 24);
        addShadowedText(50, LineHeight, x + width, SecondLine, value.text(), 24, Green);
    };
    figure(EnergyPlace, EnergyWidth, EnergyCost, config["cost"]);
    figure(TriesPlace, TriesWidth, TriesLeft, tries());
    addShadowedText(440, LineHeight, LineX, ThirdLine, config["info"].text(), 20);
    onTap(*this, [this] { attack(); });
}

int ActivePointView::tries() const
{
    return triesLeft(
        config, DataModel::roleActivePointList[config["id"]], config["vipcount"][DataModel::userObject->vip()].toInt());
}

void ActivePointView::attack()
{
    if (tries() < 1 || !canFight(config))
        return;
    const auto fight = [id = config["id"]] { make<ActivePointController>()->fight(Value::object({{"id", id}})); };
    if (const std::string price = priceText(config["itemcost"]); !price.empty())
        stage().addMsgboxPanel(price, Box::YesNo, fight);
    else
        fight();
}
