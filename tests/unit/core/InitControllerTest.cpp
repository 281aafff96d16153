#include "core/InitController.h"

#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "engine/data/Json.h"
#include "unit/core/CommandTest.h"

TEST(StartData, PutsNobodyIntoAGuildWhoHasNone)
{
    const QuietStage stage;
    const std::pair<const char*, bool> cases[]
        = {{"null", false}, {"false", false}, {"0", false}, {R"("")", false}, {R"({"id": 3})", true}};
    for (const auto& [family, hasGuild] : cases) {
        DataModel::reset();
        const std::string reply = R"({"user": {"id": 9}, "role_task_list": {}, "family": )" + std::string(family) + "}";
        ASSERT_TRUE(applyStartData(*parseJson(reply)));
        EXPECT_EQ(DataModel::familyObject.get() != nullptr, hasGuild) << family;
    }
    DataModel::reset();
    DataModel::gameUserObject = nullptr;
    DataModel::userObject = nullptr;
}

// After a lost reply the start data come once more, while screens hold the hero's record.
TEST(StartData, TakesFromAHeroWhatHeNoLongerHas)
{
    const QuietStage stage;
    DataModel::reset();
    DataModel::cardList = *parseJson(R"({"40001": {"body": 10}})");
    DataModel::sigilList = *parseJson(R"({"1": {"type": "atk", "value": {"atk": 50}}})");
    const std::string hero = R"({"user": {"id": 9}, "role_task_list": {}, "role_sigil_list": [{"id": 3, "sigil_id": 1}],
        "card_list": [{"id": 5, "card_id": 40001, "level": 10, "place": -1}])";
    ASSERT_TRUE(applyStartData(*parseJson(hero + R"(, "role_cardsigil_list": [{"id": 5, "sigils": [3]}],
        "foster_list": [{"id": 5, "body_atk": 7}], "role_blood_list": [{"id": 5, "body": 3}]})")));
    const auto fu = DataModel::roleCardList[5].as<CardObject>();
    EXPECT_EQ(fu->getNormalAtk(), 10 + 50 + 7 + 3);
    ASSERT_TRUE(applyStartData(*parseJson(hero + "}")));
    EXPECT_EQ(fu->getNormalAtk(), 10);
    DataModel::reset();
    DataModel::cardList = DataModel::sigilList = {};
    DataModel::gameUserObject = nullptr;
    DataModel::userObject = nullptr;
}

using WayIn = CommandTest;

TEST_F(WayIn, LeadsBackWhenTheServerKnowsNoPlayer)
{
    const auto enter
        = [this] { make<InitController>()->start([] { FAIL(); }, [this] { stage.notes += "enter button; "; }); };
    answer(enter, R"({"role_task_list": {}})");
    EXPECT_EQ(stage.notes, "enter button; box 1 The server has sent incomplete data; ");
}
