#include "core/InitController.h"

#include "core/BagUtil.h"
#include "core/CombineLayout.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "core/Stage.h"
#include "core/TeamScore.h"
#include "core/TextTransformUtils.h"
#include "core/records/BeastObject.h"
#include "core/records/CardBookObject.h"
#include "core/records/CardObject.h"
#include "core/records/MergedRecord.h"
#include "core/records/PointObject.h"
#include "core/records/ReinforcementObject.h"
#include "core/records/ScrollObject.h"
#include "core/records/SigilObject.h"
#include "core/records/SkillObject.h"
#include "core/records/SoulInfoModel.h"
#include "core/records/SummonObject.h"
#include "core/records/TaskRecordObject.h"
#include "engine/data/Json.h"

#include <algorithm>

namespace {

constexpr int FirstHeroStage = 121001; // always open
constexpr int FirstFusionStage = 130001;
constexpr int EndOfStoryStages = 129002;

constexpr int TestServerAward = 10035; // text

int requestsBegun = 0, requestsUnderWay = 0;
bool isBehind = false; // the server may have done what the client doesn't know of
Weak<InitController> catchingUp; // lives as long as its request; when that fails, the next request tries again

// The static table to which a list of rows belongs, and the column that holds the id in it.
struct Merge {
    const Value* table = nullptr;
    const char* column = nullptr;
};

template <class T>
Ref<T> makeRecord(const Value& row, const Merge& merge = {})
{
    return merge.table ? mergedRecord<T>(row, (*merge.table)[row[merge.column]]) : make<T>(row);
}

// Makes a record of each row of a list and stores it under its id.
template <class T, class Attach = void (*)(T&)>
void loadRows(
    const Value& rows, Value& table, const Merge& merge = {}, Attach attach = [](T&) {})
{
    rows.each([&](std::string_view, const Value& row) {
        const auto record = makeRecord<T>(row, merge);
        table.set(row["id"].text(), record);
        attach(*record);
    });
}

// Stages that this client knows, and the newest of them.
void loadStages(const Value& rows, Value& table, const Value& known, int* newest = nullptr, int end = INT32_MAX)
{
    rows.each([&](std::string_view, const Value& row) {
        const int id = row["id"].toInt();
        if (known[id].isNull() || id >= end)
            return;
        table.set(id, makeRecord<PointObject>(row, {&known, "barrier_id"}));
        if (newest)
            *newest = std::max(*newest, id);
    });
}

void openFirstStage(int id, Value& table, const Value& known, int& newest)
{
    newest = id;
    table.set(id, make<PointObject>(known[id]));
}

Ref<CardObject> cardOf(const Value& ownedId)
{
    return DataModel::roleCardList[ownedId].as<CardObject>();
}

// --- The steps, in the order in which later ones need earlier ones.

void loadPlayer(const Value& data)
{
    DataModel::userObject = make<UserObject>(data["user"]);
    DataModel::gameUserObject = make<GameUserObject>(data["gameUserObject"]);
    DataModel::setZf_total(data["zf_total"].toInt());
    DataModel::cost_mp_count = data["mp_cost_count"].toInt();
    DataModel::cost_mine_count = data["mine_cost_count"].toInt();
    DataModel::cost_acrossmine_count = data["mine_acrosscost_count"].toInt();
    DataModel::cost_blood_count = data["blood_cost_count"].toInt();
    TaskRecordObject::updateMonthCard(data);
    combineLayout() = data["combineItemConfig"];
    DataModel::formationlist = data["formationlist"];
    DataModel::sigilPos = data["user"]["sigil_pos"].toInt();
    DataModel::DoubleRecharge = data["DoubleRecharge"];
    DataModel::gameUserObject->ContinuCount = data["ContinuCount"].toInt();
    DataModel::gameUserObject->isMail = data["isMail"].isSet();
}

// Screens hold the record of their hero, so it stays his.
Ref<CardObject> heroRecord(const Value& row, const Value& before)
{
    const auto card = before[row["id"]].as<CardObject>();
    if (!card)
        return make<CardObject>(row);
    card->setObject(row);
    card->setName();
    // All that hangs on him comes anew, where he still has it.
    card->equips.clear();
    card->sigilInfo = {};
    card->upValueBySigil();
    card->fosters = make<FosterObject>();
    card->blood = make<BloodObject>();
    return card;
}

void loadCards(const Value& data, const Value& before)
{
    loadRows<RolePillObject>(data["role_pill_list"], DataModel::roleCardPill);
    data["role_skin_list"].each(
        [](std::string_view, const Value& row) { DataModel::roleSkinSPList.set(row["id"].text(), row["special"]); });
    data["card_list"].each([&](std::string_view, const Value& row) {
        const auto card = heroRecord(row, before);
        DataModel::roleCardList.set(row["id"].text(), card);
        if (const auto pills = DataModel::roleCardPill[card->id].as<RolePillObject>())
            card->pillModel = pills;
        card->upValueBySkin();
    });
    loadRows<FosterObject>(data["foster_list"], DataModel::roleFosterList, {}, [](FosterObject& foster) {
        if (const auto card = cardOf(foster.id))
            card->fosters = Ref<FosterObject>(&foster);
    });
    loadRows<BloodObject>(data["role_blood_list"], DataModel::roleBloodList, {}, [](BloodObject& blood) {
        if (const auto card = cardOf(blood.id))
            card->blood = Ref<BloodObject>(&blood);
    });
}

void loadTasks(const Value& data)
{
    data["role_task_record_list"].each([](std::string_view, const Value& row) {
        const auto task = make<TaskRecordObject>(row);
        DataModel::roleTaskRecordList.set(task->task_id, task);
        DataModel::gameUserObject->can_task_record |= task->state != 0;
    });
    DataModel::finishTask = data["role_task_list"]["finish_task"];
}

void loadAllStages(const Value& data)
{
    loadStages(data["barrier_list"], DataModel::rolePointList, DataModel::pointList, &PointObject::newsetPointId,
        EndOfStoryStages);
    loadRows<PointAwardObject>(data["pointaward_list"], DataModel::rolePointAwardList);
    loadStages(data["active_barrier_list"], DataModel::roleActivePointList, DataModel::activePointList);
    openFirstStage(
        FirstHeroStage, DataModel::roleHeroPointList, DataModel::heroPointList, PointObject::newsetHeroPointId);
    loadStages(data["hero_barrier_list"], DataModel::roleHeroPointList, DataModel::heroPointList,
        &PointObject::newsetHeroPointId);
    openFirstStage(FirstFusionStage, DataModel::rolefatebarrierList, DataModel::fatebarrierList,
        PointObject::newsetCombincardPointId);
    loadStages(data["combin_barrier_list"], DataModel::rolefatebarrierList, DataModel::fatebarrierList,
        &PointObject::newsetCombincardPointId);
}

void loadThings(const Value& data)
{
    BagUtil::put(data["bag_list"], RewardForm::List, BagUtil::putItemRecord);
    BagUtil::put(data["equipment_list"], RewardForm::List, BagUtil::putEquipRecord);
    BagUtil::put(data["jewel_list"], RewardForm::List, BagUtil::putJewelRecord);
}

void loadSkills(const Value& data)
{
    loadRows<SkillObject>(data["card_skill_list"], DataModel::roleSkillList, {&DataModel::skillList, "skill_id"});
    loadRows<SigilObject>(data["role_sigil_list"], DataModel::roleSigilList, {&DataModel::sigilList, "sigil_id"});
    data["role_cardsigil_list"].each([](std::string_view, const Value& row) {
        const auto card = cardOf(row["id"]);
        if (!card)
            return;
        for (int place = 0; place < static_cast<int>(card->sigilInfo.size()); ++place)
            card->sigilInfo[place] = row["sigils"][place].toInt();
        card->upValueBySigil();
    });
    data["role_scroll_path_list"].each([](std::string_view, const Value& row) {
        DataModel::roleScrollPathList.set(row["id"].text(),
            Value::object({{"id", row["id"]}, {"num", row["num"].toInt()}, {"role_id", row["role_id"]}}));
    });
    loadRows<ScrollObject>(data["role_scroll_list"], DataModel::roleScrollList);
    data["role_soul"].each(
        [](std::string_view id, const Value& count) { DataModel::roleSoulList.set(id, count.toInt()); });
    loadRows<SoulInfoModel>(data["role_soul_info_list"], DataModel::roleSoulInfoList);
}

void loadCompanions(const Value& data)
{
    data["role_beast"].each(
        [](std::string_view id, const Value& exp) { DataModel::roleBeastList.set(id, make<BeastObject>(id, exp)); });
    BeastObject::takeSeals(data["role_beastseal_list"][0]);
    loadRows<SummonObject>(data["summon_list"], DataModel::rolesummonlist);
    loadRows<SkillObject>(
        data["summon_skill_list"], DataModel::rolesummonskilllist, {&DataModel::summonskilllist, "skill_id"});
    data["reinforcement"].each([](std::string_view, const Value& row) {
        ReinforcementObject::take(row["id"], row["type"], row["roleCard_id"]);
    });
}

void loadSocial(const Value& data)
{
    for (const auto& [key, table] :
        {std::pair("result1", &DataModel::result1), std::pair("result2", &DataModel::result2)})
        if (!data[key].isNull())
            table->set(key, data[key]);
    DataModel::familyObject = data["family"].isSet() ? make<FamilyObject>(data["family"]) : nullptr;
    loadRows<CardBookObject>(data["cardbook"], DataModel::roleCardBook);
    if (data["friend_infos"].truthy())
        DataModel::friendsApplyList = data["friend_infos"];
    if (const Value country = data["country"]; country.isSet())
        DataModel::countryState.set(country["id"].text(), country);
    data["roleData"].each([](std::string_view key, const Value& value) { DataModel::roleState.set(key, value); });
}

// What the player can spend, wear or send out. Whatever an order of his brings or takes shows here.
std::string belongingsText()
{
    std::string text;
    for (const Value* table : {&DataModel::roleItemList, &DataModel::roleScrollPathList, &DataModel::roleSoulList})
        for (const auto& [id, row] : table->entries())
            if (const int count = (row.has("num") ? row["num"] : row).toInt(); count > 0) // else it may be there or not
                text += id + ' ' + std::to_string(count) + ' ';
    for (const Value* table :
        {&DataModel::roleCardList, &DataModel::roleEquipList, &DataModel::roleJewelList, &DataModel::roleSkillList,
            &DataModel::roleSigilList, &DataModel::roleScrollList, &DataModel::roleSkinSPList, &DataModel::roleCardBook,
            &DataModel::roleSoulInfoList, &DataModel::roleBeastList, &DataModel::beastContainer,
            &DataModel::reinforcement, &DataModel::rolesummonlist, &DataModel::rolesummonskilllist})
        text += toJson(*table);
    return text;
}

} // namespace

bool applyStartData(const Value& data)
{
    if (!data["user"].isObject() || data["role_task_list"].isNull())
        return false;
    // Before the tables are emptied: another day may begin here, and then the screen on show reads them.
    setServerTime(data["user"]["timestamp"]);
    setServerTime(data["serverTime"]);
    const Value heroesBefore = DataModel::roleCardList;
    DataModel::emptyBelongings();
    loadPlayer(data);
    loadCards(data, heroesBefore);
    loadTasks(data);
    loadAllStages(data);
    loadThings(data);
    loadSkills(data);
    loadCompanions(data);
    loadSocial(data);
    return true;
}

void InitController::start(Action then, Action failed)
{
    const auto take = [then = std::move(then), failed](const Value& data) {
        if (applyStartData(data))
            return then();
        failed();
        stage().addMsgboxPanel("The server has sent incomplete data", Box::Ok);
    };
    callOnTheWayIn("init", take, {}, failed);
}

void InitController::requestBegins()
{
    ++requestsBegun;
    ++requestsUnderWay;
}

void InitController::requestEnds(bool isLost)
{
    --requestsUnderWay;
    isBehind = (isBehind || isLost) && hub().exists(); // the way in tells all anyway
    catchUpIfBehind();
}

void InitController::catchUpIfBehind()
{
    if (isBehind && !catchingUp && requestsUnderWay == 0 && !stage().isInBattle)
        make<InitController>()->catchUp();
}

void InitController::catchUp()
{
    catchingUp = this;
    tellsPlayer = false;
    call("init", [before = requestsBegun](const Value& data) {
        catchingUp = {};
        if (requestsBegun > before + 1)
            return; // another request has overtaken this one: once more
        isBehind = false;
        const int towerScore = DataModel::gameUserObject->worldwar_scroce; // the tower alone keeps it up to date
        const std::string known = belongingsText();
        if (!applyStartData(data))
            return;
        DataModel::gameUserObject->worldwar_scroce = towerScore;
        markPlaces();
        for (const char* table : {"roleItemList", "roleEquipList", "roleJewelList", "roleCardList", "roleSigilList",
                 "roleScrollList", "roleScrollPathList", "roleSkinSPList", "roleSoulList", "rolesummonlist",
                 "rolesummonskilllist", "rolePointList", "roleHeroPointList", "roleActivePointList",
                 "rolefatebarrierList", "team", "formationlist", "can_task_record", "zf_total", "mine"})
            hub().noteChange(table);
        if (belongingsText() != known)
            hub().noteChange("belongings");
        hub().refreshTopBar();
    });
}

void InitController::testServerAward()
{
    call("init/testServerAward", [](const Value& data) {
        const Value award = data["testServerAward"];
        if (award.isSet())
            stage().addMsgboxPanel(
                getText(TestServerAward, Value::object({{"day", award["day"].toInt() + 1}, {"gold", award["award"]}})),
                Box::Ok);
    });
}
