#include "activities/AchievementPanel.h"
#include "activities/AnswersPanel.h"
#include "activities/EveryDaySignPanel.h"
#include "activities/ExpActiveController.h"
#include "activities/ShopController.h"
#include "arena/ArenaController.h"
#include "arena/MineController.h"
#include "arena/WorldBossController.h"
#include "arena/WorldwarController.h"
#include "battle/CombinedcardController.h"
#include "battle/PointController.h"
#include "beasts/BeastController.h"
#include "beasts/BeastPanel.h"
#include "beasts/SummonController.h"
#include "core/BagController.h"
#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "core/records/BeastObject.h"
#include "growth/FosterController.h"
#include "growth/PillController.h"
#include "growth/ScrollController.h"
#include "growth/SigilController.h"
#include "growth/SkillController.h"
#include "heroes/EvolutionController.h"
#include "heroes/SkinCardController.h"
#include "hub/LoginController.h"
#include "items/DecompositionController.h"
#include "items/EquipController.h"
#include "items/JewelController.h"
#include "lineup/PvpFormController.h"
#include "lineup/TeamController.h"
#include "social/FriendController.h"
#include "social/NationalWarController.h"
#include "unit/core/CommandTest.h"

namespace {

using Order = std::function<Ref<BaseController>()>;

class Refusals : public CommandTest {
protected:
    // How the order ends for the screen that gave it.
    std::string endOf(const Order& send, const std::string& reply)
    {
        std::string end;
        answer(
            [&] {
                const auto controller = send();
                controller->callback = [&](const Value&) { end += "well "; };
                controller->failed = [&] { end += "refused "; };
            },
            reply);
        return end;
    }
};

template <class Controller, class... Fields>
Order order(void (Controller::*send)(Fields...), std::type_identity_t<std::decay_t<Fields>>... fields)
{
    return [=] {
        const auto controller = make<Controller>();
        (controller.get()->*send)(fields...);
        return Ref<BaseController>(controller);
    };
}

std::string belongings()
{
    std::string text;
    for (const Value* table :
        {&DataModel::roleItemList, &DataModel::roleEquipList, &DataModel::roleJewelList, &DataModel::roleSoulList,
            &DataModel::roleCardPill, &DataModel::finishTask, &DataModel::formationlist, &DataModel::rolePointAwardList,
            &DataModel::roleState, &DataModel::roleSigilList, &DataModel::roleSkillList, &DataModel::roleBeastList})
        text += toJson(*table);
    return text + toJson(DataModel::gameUserObject) + std::to_string(BeastPanel::growCount);
}

// Not every refusal has a status of its own. Where the outcome would stand, there is nothing then.
TEST_F(Refusals, ThatCountAsASuccessTakeNothingAndGiveTheScreenBack)
{
    DataModel::equipList = json(R"({"50304": {"id": 50304, "breakId": 1, "needItem": {"2060001": 3}}})");
    DataModel::equipBreakList = json(R"({"1": {"juexingcost": {"1": {"2060001": 1}}}})");
    BagUtil::addItems(json(R"({"2060001": 9, "2072000": 100})"));
    DataModel::roleEquipList = json(R"({"1": {"id": 1, "equip_id": 50304}})");
    DataModel::roleJewelList = json(R"({"1": {"id": 1}, "2": {"id": 2}})");
    DataModel::roleSigilList = json(R"({"1": {"id": 1}, "2": {"id": 2}})");
    DataModel::roleBeastList.set(3, make<BeastObject>(3, 50));
    BeastPanel::growCount = 4;
    DataModel::roleSoulList = json(R"({"7": 3})");
    DataModel::finishTask = json("[1001]");
    DataModel::formationlist = json(R"({"formation": [{"id": 100000}]})");
    DataModel::rolePointAwardList = json(R"({"130001": {"id": 130001}})");
    DataModel::roleState = json(R"({"contribution": 2100})");
    DataModel::userObject = make<UserObject>();
    DataModel::gameUserObject = make<GameUserObject>(json(R"({"mineCount": 3, "mineLeve": "0-75"})"));
    const Value one = json(R"({"id": 1, "equip_id": 1})");
    const struct {
        const char* outcome;
        Order send;
        std::string end = "refused ";
        std::vector<std::string> answers = {"false", "[]", "{}", "null", "\"\""};
    } cases[] = {
        {"name", order(&LoginController::createName, "Moth", nullptr)},
        {"strong_equip", order(&EquipController::strength, one)},
        {"equipModel", order(&EquipController::JuexingEquip, one)},
        {"equip_change", order(&EquipController::combineEquip, one)},
        {"award", order(&DecompositionController::decomposition, json("[1]"))},
        {"change_jewel", order(&JewelController::jewel_eat, json(R"({"id": 1, "eat_ids": [2, 0, 0, 0]})"))},
        {"useCount", order(&BagController::openBox, json(R"({"item_id": 2060001})"))},
        {"soul_id", order(&BagController::resolve, json(R"({"soul_id": [7, 7]})"))},
        {"change_sigil", order(&SigilController::swallowSigil, 1, json("[2]"))},
        {"foster_data", order(&FosterController::foster, FosterController::Normal, "1")},
        {"pill", order(&PillController::eat, "1", one)},
        {"init", order(&ScrollController::fight, 1, 1)},
        {"unLockId", order(&SkillController::unLock, 1, json(R"({"2060001": 1})"))},
        {"cardModel", order(&EvolutionController::evolution, 1)},
        {"cardModel", order(&EvolutionController::breaklution, 1)},
        {"cardModel", order(&EvolutionController::zuheevolution, 1)},
        {"skinChange", order(&SkinCardController::useCurChooseSkin, 1, 40001), "refused ", {"false", "[]"}},
        {"summonModel", order(&SummonController::summonStar, 1)},
        {"summonModel", order(&SummonController::evolution, 1)},
        {"result", order(&CombinedcardController::saveGroup, one), "refused ", {"false", "[]"}},
        {"init", order(&CombinedcardController::groupFight, one)},
        {"result", order(&CombinedcardController::sweepFight, one)},
        {"result", order(&PointController::sweepFight, one)},
        {"init", order(&PointController::fight, one, nullptr)},
        {"bag_change", order(&PointController::getPointAward, one)},
        {"set_List2", order(&TeamController::setFormTeam, one)},
        {"award", order(&ArenaController::getArenaAward)},
        {"init", order(&WorldBossController::fight, WorldBossController::Free)},
        {"return_data", order(&WorldBossController::init)},
        {"addBuff", order(&WorldBossController::addBuff, nullptr)},
        {"worldwar", order(&WorldwarController::initWorldwar)},
        {"worldwar", order(&WorldwarController::chooseHero, 1, 1)},
        {"bag_change", order<ShopController, const Value&, int>(&ShopController::start, 1, 1)},
        {"bag_change", order(&ShopController::scoreShoping, 1)},
        {"list", order(&ExpActiveController::getAward, 1)},
        {"finish_task", order(&AchievementController::finishTask, one)},
        {"answer", order(&AnswerController::answerQuestion, 1)},
        {"bag_change", order(&EveryDaySginController::commitEveryDaySgin)},
        {"friend", order(&FriendController::search, "1990012")},
        // Their screens show how things stand, whatever has come of it.
        {"curheroid", order(&SkillController::getCardSkill, 1), "well "},
        {"opp", order(&ScrollController::initScrollOpp, 1), "well ", {"false", "null", "\"\""}},
        {"sigil", order(&SigilController::seekSigil), "well "},
        {"skill", order(&BagController::useItem, one), "well "},
        {"newSkill", order(&SkinCardController::buySPSkin, 1, 40001), "well "},
        {"formation", order(&PvpFormController::updateFormation, 1), "well "},
        {"pointaward_list", order(&PointController::getPointAward, one), "well ", {"false", "null", "\"\""}},
        {"contribution", order(&NationalWarController::buyItem, 1, 1), "well "},
        {"count", order(&MineController::getAward), "well opens "},
        {"level", order(&MineController::getAward), "well opens "},
        {"award", order(&MineController::getAward), "well opens "},
        {"award", order(&DecompositionController::buyItem, 3, 80), "well "},
        {"growInfo", order(&BeastController::grow, "3", BeastController::Meal::Normal), "well "},
        {"res", order(&BeastController::beastInherit, "1", "3"), "well "},
        {"skill_level", order(&SkillController::combine, 1, json("[7]")), "well "},
    };
    const std::string before = belongings();
    for (const auto& [outcome, send, expected, answers] : cases)
        for (const std::string& nothing : answers) {
            std::string end = endOf(send, '{' + toJson(outcome) + ": " + nothing + '}');
            if (screen.notes.find("open ") != std::string::npos)
                end += "opens ";
            const std::string request = sent.substr(0, sent.find('?')) + ' ' + nothing;
            EXPECT_EQ(end, expected) << request;
            EXPECT_EQ(stage.notes, "spinner; no spinner; ") << request;
            EXPECT_EQ(belongings(), before) << request;
        }
    DataModel::equipList = DataModel::equipBreakList = DataModel::formationlist = {};
    DataModel::finishTask = Value::list();
    BeastPanel::growCount = 0;
    DataModel::gameUserObject->stopMPRecover();
    DataModel::gameUserObject = nullptr;
    DataModel::userObject = nullptr;
    DataModel::reset();
}

// Who has paid must see what he got, also when the server doesn't say all of it. What is paid in silver or gems stands
// in the player's own record, and an id need not come back.
TEST_F(Refusals, AreNoneWhenASuccessTellsLittle)
{
    DataModel::userObject = make<UserObject>();
    DataModel::gameUserObject = make<GameUserObject>(json(R"({"mineCount": 3})"));
    DataModel::roleTaskRecordList = json(R"({"1001": {"task_id": 1001}})");
    DataModel::finishTask = json("[1000]");
    const Value one = json(R"({"id": 1, "equip_id": 1, "item_id": 2043001, "soul_id": [7, 7]})");
    std::string named;
    const struct {
        const char* reply;
        Order send;
    } cases[] = {
        {R"({"item_awards": [[{"id": 2060001, "item_id": 2060001, "num": 4}]]})", order(&BagController::openBox, one)},
        {R"({"useCount": 1, "awardRes": []})", order(&BagController::openBox, one)},
        {R"({"soul_id": 8, "soul_count": 1})", order(&BagController::resolve, one)}, // one that the tables lack
        {R"({"jewelList": [{"id": 1, "jewel_id": 800101}]})", order(&EquipController::JuexingEquip, one)},
        {R"({"cardCost": [2]})", order(&EvolutionController::evolution, 1)},
        {R"({"skillModel": {"id": 5}})", order(&EvolutionController::breaklution, 1)},
        {R"({"skin": [{"id": 42001, "special": [42901]}]})", order(&EvolutionController::zuheevolution, 1)},
        {R"({"summonskillModel": {"id": 5}})", order(&SummonController::evolution, 1)},
        {"{}", order(&SkinCardController::useCurChooseSkin, 1, 40001)},
        {R"({"skinChange": ""})", order(&SkinCardController::useCurChooseSkin, 1, 40001)},
        {R"({"skinChange": 0})", order(&SkinCardController::useCurChooseSkin, 1, 40001)},
        {"{}", order(&CombinedcardController::saveGroup, one)},
        {R"({"bag_change": [], "user_change": {"gold": 500}})",
            order<ShopController, const Value&, int>(&ShopController::start, 1, 1)},
        {R"({"user_change": {"gold": 900}})", order(&ShopController::scoreShoping, 1)},
        {R"({"list": null, "user_change": {"gold": 990}})", order(&ExpActiveController::getAward, 1)},
        {R"({"user_change": {"gold": 999}})", order(&ArenaController::getArenaAward)},
        {R"({"task_id": 3902, "finish_task": []})", // a week card, which pays each day, is never finished
            order(&AchievementController::finishTask, one)},
        {R"({"bag_change": [{"id": 2060001, "item_id": 2060001, "num": 2}]})",
            order(&AchievementController::finishTask, json(R"({"id": 1, "task_id": 1001})"))},
        {"{}", order(&AnswerController::answerQuestion, 1)},
        {R"({"sign_login": true, "sign_login_num": 1})", order(&EveryDaySginController::commitEveryDaySgin)},
        {R"({"duplicate": 0})",
            order(&LoginController::createName, "Moth", [&](bool) { named = DataModel::userObject->name; })},
        {R"({"level": [0, 75]})", order(&MineController::getAward)}, // no count: no tries are left
    };
    for (const auto& [reply, send] : cases)
        EXPECT_EQ(endOf(send, reply), "well ") << sent.substr(0, sent.find('?')) << ' ' << reply;
    EXPECT_EQ(named, "Moth");
    EXPECT_TRUE(DataModel::roleTaskRecordList.empty());
    EXPECT_EQ(toJson(DataModel::finishTask), "[1001]");
    EXPECT_EQ(DataModel::gameUserObject->mineCount, 0u);
    DataModel::finishTask = Value::list();
    DataModel::gameUserObject->stopMPRecover();
    DataModel::gameUserObject = nullptr;
    DataModel::userObject = nullptr;
    DataModel::reset();
}

// Once the last one is open, the server has none to list.
TEST_F(Refusals, AreNotMeantByAnEmptyListOfStarBoxes)
{
    const Value stage = json(R"({"id": 1})");
    const struct {
        const char* reply;
        Order send;
    } cases[] = {
        {R"({"pointaward_list": []})", order(&PointController::getPointAward, stage)},
        {R"({"init": {"role": []}, "result": {"cur_pointaward_list": []}})",
            order(&PointController::fight, stage, nullptr)},
        {R"({"init": {"role": []}, "result": {"result": 1}})", order(&CombinedcardController::groupFight, stage)},
    };
    for (const auto& [reply, send] : cases) {
        DataModel::rolePointAwardList = json(R"({"130001": {"id": 130001}})");
        answer([&send = send] { send(); }, reply);
        EXPECT_TRUE(DataModel::rolePointAwardList.empty()) << reply;
    }
    DataModel::reset();
}

}
