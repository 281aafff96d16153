#include "items/BagPanel.h"

#include "core/BagController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Locks.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "core/records/ItemObject.h"
#include "core/records/JewelObject.h"
#include "core/records/SummonObject.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "items/ItemInputPanel.h"
#include "items/NeedPanel.h"
#include "items/SelectBoxItemPanel.h"
#include "toolkit/GameButton.h"
#include "toolkit/RareHandler.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/TabStrip.h"

namespace {

// From the panel's origin, in design units.
constexpr double TabsTop = -314;
constexpr double ListTop = -228, ListWidth = 600, ListHeight = 480;
constexpr Point FooterPlace{0, 278};
constexpr Point SellPlace{232, 278};
constexpr double InputY = -70, NeedY = 0, SelectY = 50; // of the dialogs

// From the middle of a row.
constexpr double RowHeight = 120;
constexpr int RowsOnPage = 4;
constexpr double ButtonX = 218;
constexpr Point CountPlace{100, 22}; // beside the button

constexpr int TooFewPieces = 10061; // text

enum Category { Cards, Equipment, Summons, Fragments, Jewels = 7 };

bool belongsTo(const Value& item, int category)
{
    if (!item["show"].isSet())
        return false;
    const std::string shownAs = item["showType"].text();
    return shownAs == BagPanel::bagTypeList[category] || (category == Fragments && item["isDebris"].isSet())
        || (shownAs.empty() && std::string_view(BagPanel::bagTypeList[category]) == "other");
}

template <class Test>
std::vector<Value> chosen(const Value& table, Test isListed)
{
    std::vector<Value> records = table.items();
    std::erase_if(records, [&](const Value& record) { return !isListed(record); });
    return records;
}

bool isHeld(const Value& stack)
{
    return stack["num"].toInt() > 0;
}

bool isUnworn(const Value& piece)
{
    return !piece["use_flg"].truthy();
}

std::vector<Value> contentOf(int category)
{
    std::vector<Value> content;
    switch (category) {
    case Cards:
        content = DataModel::roleCardList.items();
        sortRows(content,
            {{"place", SortBy::TextDown}, {"sort_priority", SortBy::TextDown}, {"card_id", SortBy::Number},
                {"level", SortBy::TextDown}});
        break;
    case Equipment:
        content = chosen(DataModel::roleEquipList, isUnworn);
        sortRows(content,
            {{"type", SortBy::Number}, {"order", SortBy::TextDown}, {"equip_id", SortBy::TextDown},
                {"level", SortBy::TextDown}});
        break;
    case Summons:
        content = DataModel::rolesummonlist.items();
        sortRows(content, {{"level", SortBy::NumberDown}});
        break;
    case Jewels:
        content = chosen(DataModel::roleJewelList, [](const Value& jewel) { return !jewel["jewel_use"].truthy(); });
        sortRows(content,
            {{"jewel_type", SortBy::Number}, {"jewel_level", SortBy::TextDown}, {"jewel_exp", SortBy::TextDown}});
        break;
    default:
        content = chosen(DataModel::roleItemList, [category](const Value& stack) {
            return isHeld(stack) && belongsTo(DataModel::itemList[stack["id"]], category);
        });
        sortRows(content, {{"order", SortBy::Number}, {"rare", SortBy::TextDown}});
    }
    return content;
}

// Heroes have places of their own, jewels need none, and all the rest shares the places of the bag.
std::string usageOf(int category, std::size_t listed)
{
    const UserObject& user = *DataModel::userObject;
    if (category == Jewels)
        return std::to_string(listed);
    if (category == Cards)
        return std::to_string(listed) + '/' + std::to_string(user.getCardCount());
    const std::size_t used
        = chosen(DataModel::roleItemList, isHeld).size() + chosen(DataModel::roleEquipList, isUnworn).size();
    return std::to_string(used) + '/' + std::to_string(user.getBagCount());
}

} // namespace

// --- The screen

void BagPanel::build()
{
    ListPanel::build();
    addTitleBar("title_bag", "title_e");
    const auto row = [this](int slot, const Value& owned) -> Ref<BaseView> {
        return make<ItemView>(slot, owned, [this](const Value& stack) { useItem(stack); });
    };
    _list = make<BaseChooser>(row, 0, RowHeight);
    _list->maxPageItem = RowsOnPage;
    put(make<ScrollTargetListContainer>(_list, ListWidth, ListHeight), 0, ListTop)->lockY = true;
    put(Ref<GamePageInfo>(&_list->setPageInfo()), FooterPlace.x, FooterPlace.y);
    _sell = PngBtn(SellPlace.x, SellPlace.y, "one_sell", [this] { hub().open("addSellPanel", _curArean); });

    _tabs = put(make<TabStrip>(rowsOf<BagAreaView>(), [this](int index) { refreshScrollPannel(index); }), 0, TabsTop);
    std::vector<Value> tabs;
    for (const char* category : bagTypeList)
        tabs.push_back(Value::object({{"icon", category}}));
    _tabs->setTabs(std::move(tabs));
    _tabs->show(_curArean);
    refreshScrollPannel(_tabs->current());
}

void BagPanel::refreshScrollPannel(int index)
{
    _curArean = index;
    _sell->setVisible(index != Jewels);
    setGroupItem();
}

void BagPanel::setGroupItem()
{
    auto content = contentOf(_curArean);
    const std::string usage = usageOf(_curArean, content.size());
    _list->setData(std::move(content));
    _list->pageInfoSprite->setItemsText(usage);
}

void BagPanel::dataChanged(std::string_view what)
{
    if (what == "roleCardList" || what == "roleEquipList" || what == "rolesummonlist" || what == "roleItemList"
        || what == "roleJewelList")
        setGroupItem();
}

void BagPanel::useItem(const Value& stack)
{
    const Value id = stack["id"], item = DataModel::itemList[id];
    const bool isFragment = item["isDebris"].isSet();
    if (isFragment && stack["num"].toInt() < item["useCount"].toInt())
        stage().addMsgboxPanel(getText(TooFewPieces), Box::Ok);
    else if (!item["selectItems"].empty())
        openDialog(make<SelectBoxItemPanel>(id), SelectY);
    else if (!item["need"].empty())
        openDialog(make<NeedPanel>(id), NeedY);
    else if (!isFragment)
        openDialog(make<ItemInputPanel>(stack), InputY);
    else
        make<BagController>()->useItem(Value::object({{"item_id", id}}));
}

void BagPanel::openDialog(Ref<BaseSprite> dialog, double y)
{
    _dialog = put(std::move(dialog), 0, y);
}

// Its field lies above the drawn game and must not outlast the rows.
void BagPanel::hideNotify()
{
    if (_dialog)
        _dialog->dispose();
    ListPanel::hideNotify();
}

void BagAreaView::build()
{
    BaseView::build();
    putImage("bag_title_" + config["icon"].text());
}

// --- A row

void ItemView::build()
{
    BagRow::build();
    if (config.as<JewelObject>()) {
        addJewelLines();
        return;
    }
    if (config.as<ItemObject>()) {
        addPrice(FirstX);
        addCount();
        return;
    }
    addDetail("Lv: " + config["level"].text());
    addPrice();
    if (config.as<CardObject>())
        addLock(cardLock);
    else if (config.as<SummonObject>())
        addLock(summonLock);
    else
        put(RareHandler::NumText(1), ButtonX);
}

void ItemView::addLock(void (*toggle)(const Value& owned))
{
    const auto lock = putImage(config["lock"].truthy() ? "card_lock" : "card_unlock", ButtonX);
    onTap(*lock, [toggle, id = config["id"]] { toggle(id); });
}

void ItemView::addJewelLines()
{
    const int level = config["jewel_level"].toInt();
    const Value needed = DataModel::parsedSetting("jewelExp")[level - 1];
    addDetail("Lv: " + std::to_string(level));
    addDetail("exp:" + config["jewel_exp"].text() + "/" + needed.text(), SecondX);
}

// A fragment also tells how many it takes.
void ItemView::addCount()
{
    const Value item = DataModel::itemList[config["id"]];
    const int held = config["num"].toInt(), needed = item["useCount"].toInt();
    const bool isUsed = item["isselectbox"].isSet() || item["isuse"].isSet();
    const auto count = item["isDebris"].isSet() ? RareHandler::NumText_Max(held, needed, held >= needed ? "G" : "R")
                                                : RareHandler::NumText(held);
    const Point place = isUsed ? CountPlace : Point{ButtonX, 0};
    put(count, place.x, place.y);
    if (isUsed)
        onTap(*putImage("btn_use_c", ButtonX), [this] { _use(config); });
}
