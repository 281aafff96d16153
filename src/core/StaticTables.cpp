#include "core/StaticTables.h"

#include "core/DataModel.h"
#include "core/records/ShopObject.h"

namespace {

enum class Form { ById, ByLevel, List, Notices, Offers, Stages };

struct Table {
    const char* key; // in the file
    Value* member;
    Form form = Form::ById;
};

const Table tables[] = {
    {"formation", &DataModel::formation, Form::List},
    {"position", &DataModel::position, Form::List},
    {"lineupShop", &DataModel::lineupShop, Form::List},
    {"shop", &DataModel::shopList, Form::Offers},
    {"card", &DataModel::cardList},
    {"barrier", &DataModel::pointList, Form::Stages},
    {"beastground", &DataModel::beastPointList},
    {"userlv", &DataModel::levelList, Form::ByLevel},
    {"item", &DataModel::itemList},
    {"equip", &DataModel::equipList},
    {"task", &DataModel::taskList},
    {"skill", &DataModel::skillList},
    {"buff", &DataModel::buffList},
    {"basic", &DataModel::basic},
    {"pvearea", &DataModel::pveareaList},
    {"fatePvearea", &DataModel::fatePveareaList},
    {"guide", &DataModel::guideList},
    {"question", &DataModel::answer},
    {"particleeff", &DataModel::particleEffect},
    {"notice", &DataModel::GMnews, Form::Notices},
    {"recharge", &DataModel::rechargeList},
    {"servers", &DataModel::serversList, Form::List},
    {"beast", &DataModel::beast},
    {"vip", &DataModel::vipList},
    {"sigil", &DataModel::sigilList},
    {"sigilLv", &DataModel::sigilLvList},
    {"fate", &DataModel::fateList, Form::List},
    {"worldwarSP", &DataModel::worldwarBoss},
    {"active", &DataModel::active},
    {"activePoint", &DataModel::activePoint},
    {"bloodafter", &DataModel::bloodafterList},
    {"scroll", &DataModel::scrollList},
    {"pieces", &DataModel::scrollPathList},
    {"noticePanel", &DataModel::noticePanel, Form::List},
    {"gloryShop", &DataModel::gloryShop},
    {"scoreShop", &DataModel::scoreShopList},
    {"help", &DataModel::helpList},
    {"mine", &DataModel::mineList},
    {"acrossmine", &DataModel::acrossmineList},
    {"acrossmineAward", &DataModel::acrossmineAwardList},
    {"buffInfo", &DataModel::buffInfoList},
    {"soul", &DataModel::soulList},
    {"translation", &DataModel::textTransform},
    {"soulsynthesis", &DataModel::SoulSynthesis},
    {"family", &DataModel::familyList},
    {"cardbook", &DataModel::cardBookList},
    {"cardbookinfo", &DataModel::cardBookInfoList},
    {"familyShop", &DataModel::familyShopList},
    {"fateCard", &DataModel::fateCardList},
    {"guess", &DataModel::acrossGuess},
    {"coordinate", &DataModel::cityState},
    {"nationalPoint", &DataModel::notionalDonate},
    {"technology", &DataModel::technology},
    {"warShop", &DataModel::nationalShop},
    {"nationalwar", &DataModel::nationalwarConfig},
    {"warinfo", &DataModel::nationalTitleConfig},
    {"jewel", &DataModel::jewelList},
    {"summon", &DataModel::summonlist},
    {"summonSkill", &DataModel::summonskilllist},
    {"equipBreak", &DataModel::equipBreakList},
};

// One list holds the stages of all kinds. A column that is missing counts as filled in the first two
// tests: that is how the data is written.
Value& stagesFor(const Value& row)
{
    if (!row["type"].same(""))
        return DataModel::activePointList;
    if (!row["isHero"].same(""))
        return DataModel::heroPointList;
    return row["isFate"].isSet() ? DataModel::fatebarrierList : DataModel::pointList;
}

void fill(const Table& table, const Value& rows)
{
    const bool isList = table.form == Form::List || table.form == Form::Notices;
    *table.member = isList ? Value::list() : Value::object();
    rows.each([&](std::string_view, const Value& row) {
        switch (table.form) {
        case Form::List:
            table.member->push(row);
            break;
        case Form::Notices:
            table.member->push(row["notice"]);
            break;
        case Form::ByLevel:
            table.member->set(row["lv"].text(), row);
            break;
        case Form::Offers: {
            const auto offer = make<ShopObject>(row);
            table.member->set(offer->id, offer);
            break;
        }
        case Form::Stages:
            stagesFor(row).set(row["id"].text(), row);
            break;
        case Form::ById:
            table.member->set(row["id"].text(), row);
            break;
        }
    });
}

} // namespace

void fillStaticTables(const Value& file)
{
    for (Value* stages : {&DataModel::activePointList, &DataModel::heroPointList, &DataModel::fatebarrierList})
        *stages = Value::object();
    for (const Table& table : tables)
        fill(table, file[table.key]);
}
