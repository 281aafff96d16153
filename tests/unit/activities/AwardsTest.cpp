#include "activities/AchievementPanel.h"
#include "activities/AnswersPanel.h"
#include "activities/ExpActiveController.h"
#include "activities/ShopController.h"
#include "core/DataModel.h"
#include "unit/core/CommandTest.h"

namespace {

class Awards : public PlayersCommandTest {
protected:
    ~Awards() override { AnswersPanel::forget(); }
};

TEST_F(Awards, MayBeHeroesAndEquipment)
{
    const struct {
        std::function<void()> claim;
        const char* reply;
    } cases[] = {
        {[] { make<AchievementController>()->finishTask({}); },
            R"({"card_change": [{"card": {"id": 5}}], "equip_change": [[{"id": 4, "equip_id": 50101}]]})"},
        {[] { make<ExpActiveController>()->getAward(1); },
            R"({"card_model": [{"card": {"id": 5}}], "equipment_awards": [{"id": 4, "equip_id": 50101}]})"},
        {[] { make<ShopController>()->scoreShoping(1); },
            R"({"card": {"card": {"id": 5}}, "equip_change": [{"id": 4, "equip_id": 50101}]})"},
    };
    for (const auto& [claim, reply] : cases) {
        DataModel::roleCardList = Value::object();
        DataModel::roleEquipList = Value::object();
        answer(claim, reply);
        EXPECT_TRUE(DataModel::roleCardList.has("5") && DataModel::roleEquipList.has("4")) << reply;
    }
}

TEST_F(Awards, LightTheBadgeUntilTheLastIsClaimed)
{
    DataModel::roleTaskRecordList = json(R"({"1": {"state": 1}, "2": {"state": 1}, "3": {"state": 0}})");
    answer([] { make<AchievementController>()->finishTask({}); }, R"({"task_id": 1})");
    EXPECT_TRUE(DataModel::gameUserObject->can_task_record);
    answer([] { make<AchievementController>()->finishTask({}); }, R"({"task_id": 2})");
    EXPECT_FALSE(DataModel::gameUserObject->can_task_record);
}

TEST_F(Awards, MayCostJewels)
{
    DataModel::roleJewelList = json(R"({"7": {"id": 7}, "8": {"id": 8}, "9": {"id": 9}})");
    answer([] { make<ShopController>()->start(1, 1); }, R"({"bag_jewel": [7, 9]})");
    EXPECT_EQ(DataModel::roleJewelList.keys(), std::vector<std::string>{"8"});
}

TEST_F(Awards, OfAQuestionAreThoseOfTheAnswer)
{
    const Value question = json(R"({"id": 7, "award": [{"id": "point", "num": 5}, {"id": "gold", "num": 100}]})");
    DataModel::userObject->level = 30;
    const char* const awards[] = {":5;", ":3000;"}; // silver grows with the level
    for (int index : {0, 1}) {
        AnswersPanel::answerObject = question;
        answer([index] { make<AnswerController>()->answerQuestion(index); }, "{}");
        EXPECT_NE(sent.find(R"("aid":)" + std::to_string(index)), sent.npos) << sent;
        EXPECT_NE(stage.notes.find(awards[index]), stage.notes.npos) << stage.notes;
    }
}

}
