#include "growth/ScrollListPanel.h"

#include "core/BagController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/ScrollObject.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "growth/ScrollDataPanel.h"
#include "toolkit/GameButton.h"
#include "toolkit/RareHandler.h"

namespace {

// In design units: from the panel's origin, and from the middle of a row.
constexpr double ArrowX = 195, ArrowHeight = 292;
constexpr double IconX = -235, BadgeX = -155, ButtonX = 212;
constexpr Point CountPlace{110, -20};
constexpr Rectangle UpperBox{-110, -42, 250, 40}, LowerBox{-110, 2, 250, 36};

constexpr Colour Grey = 0x999999;

enum Text { Level = 10132, FoundAt = 15001, LookForIt = 15124, NowhereNow = 15125, StageClosed = 15126 };

}

ScrollListPanel::ScrollListPanel()
    : PickerPanel({.title = "title_rouleau",
        .help = "scroll",
        .rowHeight = 113,
        .shows = {"roleScrollList"},
        .leadsTo = "addMainPanel"})
{
}

void ScrollListPanel::build()
{
    ScrollDataPanel::fromScroll = ScrollDataPanel::FromList;
    PickerPanel::build();
    addArrows(ArrowX, ArrowHeight);
}

std::vector<Value> ScrollListPanel::records()
{
    std::vector<Value> scrolls;
    DataModel::scrollList.each([&](std::string_view id, const Value& row) {
        if (row["openLv"].toInt() > DataModel::userObject->level)
            return;
        const Value role = DataModel::roleScrollList[id];
        const bool canLearn = role.isNull() && ScrollObject::hasBook(id);
        scrolls.push_back(Value::object({{"id", row["id"]}, {"sort", role.isNull() ? 0 : 2}, {"lv", role["lv"].toInt()},
            {"canLearn", canLearn ? 1 : 0}}));
    });
    sortRows(scrolls,
        {{"sort", SortBy::NumberDown}, {"lv", SortBy::NumberDown}, {"canLearn", SortBy::NumberDown},
            {"id", SortBy::Number}});
    return scrolls;
}

Ref<BaseView> ScrollListPanel::row(int slot, const Value& scroll)
{
    return make<ScrollListView>(slot, scroll);
}

void ScrollListView::build()
{
    BaseView::build();
    const bool isOwned = config["sort"].truthy();
    onTap(*putImage("scroll_bg"), [this, isOwned] {
        if (isOwned)
            hub().open("addScrollDataPanel", _scroll);
        else
            tellWhereItIs();
    });
    setFrame(_skill["className"].text(), IconX, 0, "3", true, _row["itemId"].text());
    const auto badge = putImage("scroll_" + _skill["skillform"].text(), BadgeX);
    badge->setTouchable(false);
    if (!isOwned)
        badge->setTint(Grey);

    const std::string about
        = isOwned ? getText(Level) + ":" + config["lv"].text() : getText(FoundAt) + _row["dropInfo"].text();
    addShadowedText(UpperBox, about, 20);
    addShadowedText(LowerBox, _skill["name"].text(), 28);
    if (isOwned)
        addProgress();
    else
        addWayToLearn();
}

void ScrollListView::addProgress()
{
    putImage("btn_despoil", ButtonX)->setTouchable(false);
    const int held = ScrollObject::getCurAllPathNum(_scroll), needed = ScrollObject::getNeedAllPathNum(_scroll);
    put(RareHandler::NumText_Max(held, needed), CountPlace.x, CountPlace.y)->setTouchable(false);
}

void ScrollListView::addWayToLearn()
{
    if (config["canLearn"].truthy())
        setBtn(ButtonX, 0, "btn_learn", [this] {
            make<BagController>()->learnSkill(Value::object({{"item_id", _row["itemId"]}}));
        });
    else
        putImage("card_lock", ButtonX)->setTouchable(false);
}

void ScrollListView::tellWhereItIs()
{
    const std::string name = _skill["name"].text();
    if (_row["pveId"].text().empty()) {
        stage().addMsgboxPanel(name + getText(NowhereNow), Box::Ok);
        return;
    }
    const Value wording = DataModel::setting("scroll_open_info");
    stage().addMsgboxPanel(name + (wording.isNull() ? getText(LookForIt) : wording.text()), Box::GoToOrClose,
        whileAlive(this, [this] { goThere(); }));
}

void ScrollListView::goThere()
{
    const std::string place = _row["pveId"].text();
    const auto showStage = [&](const Value& own, const Value& stages, const char* screen) {
        if (own[place].isNull())
            stage().addMsgboxPanel(getText(StageClosed), Box::Ok);
        else
            hub().open(screen, stages[place]["parent"]);
    };
    if (place == "shop")
        hub().open("addShopPanel", "item");
    else if (place.starts_with("120"))
        showStage(DataModel::rolePointList, DataModel::pointList, "addPointPanel");
    else if (place.starts_with("121"))
        showStage(DataModel::roleHeroPointList, DataModel::heroPointList, "addHeroPointPanel");
}
