#include "social/NationalWarController.h"

#include "core/BagUtil.h"
#include "core/DataModel.h"
#include "unit/core/CommandTest.h"

namespace {

class CountryWar : public CommandTest {
protected:
    CountryWar()
    {
        DataModel::reset();
        DataModel::userObject = make<UserObject>();
        DataModel::cityState = json(R"({"4": {"id": 4, "INFO": "Rudrika", "countryName": "Fire"}})");
        DataModel::textTransform = json(
            R"({"10019": {"info": "bought"}, "19197": {"info": "taken"}, "19177": {"info": "%Integral% points"}})");
    }
    ~CountryWar() override
    {
        DataModel::reset();
        DataModel::userObject = nullptr;
        DataModel::cityState = DataModel::textTransform = DataModel::notionalDonate = {};
    }
};

TEST_F(CountryWar, TakesOnlyWhatAReplyTells)
{
    DataModel::roleState = json(R"({"position": 4, "steps": 5})");
    const Value row = DataModel::cityState[4];
    answer([] { make<NationalWarController>()->refresh(4); },
        R"({"roleData": {"steps": 4}, "allCityData": {"4": {"garrisonPlayer": [{"id": 7}]}, "99": {"countryName": 0}}})");
    EXPECT_EQ(toJson(DataModel::roleState), R"({"position":4,"steps":4})");
    EXPECT_EQ(toJson(row), R"({"id":4,"INFO":"Rudrika","countryName":"Fire","garrisonPlayer":[{"id":7}]})");
    answer([] { make<NationalWarController>()->refresh(4); }, R"({"cityData": {"id": 4, "countryName": "Wind"}})");
    EXPECT_EQ(toJson(row), R"({"id":4,"INFO":"Rudrika","countryName":"Wind","garrisonPlayer":[{"id":7}]})");
    EXPECT_EQ(DataModel::cityState.size(), 1u);
    EXPECT_EQ(screen.notes, "changed cityState; ");
}

TEST_F(CountryWar, ACityFallsAtOnceWhenNobodyDefendsIt)
{
    const std::pair<const char*, bool> cases[]
        = {{R"({"occupy_res": 1})", true}, {R"({"occupy_res": 1, "init": {}})", false}, // first the fight is shown
            {R"({"occupy_res": 0})", false}};
    for (const auto& [reply, isTold] : cases) {
        answer([] { make<NationalWarController>()->attack(4); }, reply);
        EXPECT_EQ(stage.notes.find("taken") != std::string::npos, isTold) << reply;
        EXPECT_EQ(screen.notes, "changed cityState; ") << reply;
    }
}

TEST_F(CountryWar, BuysAndGives)
{
    DataModel::roleState = json(R"({"contribution": 800, "integral": 120})");
    answer([] { make<NationalWarController>()->buyItem(1, 2); },
        R"({"bag_change": [{"id": 2044001, "item_id": 2044001, "num": 7}, {"id": 2046003, "num": 1}], "contribution": 0})");
    EXPECT_EQ(DataModel::roleItemList["2044001"]["num"].toInt(), 7);
    EXPECT_EQ(DataModel::roleItemList.size(), 2u);
    EXPECT_EQ(DataModel::roleState["contribution"].toInt(), 0);
    EXPECT_NE(stage.notes.find("bought"), std::string::npos);
    answer([] { make<NationalWarController>()->buyItem(1, 2); }, R"({"bag_change": []})");
    EXPECT_EQ(stage.notes.find("bought"), std::string::npos);

    DataModel::notionalDonate = json(R"({"10004": {"point": 1300}})");
    DataModel::countryState = json(R"({"10001": {"gold": 42000}})");
    const auto donate = [] { make<NationalWarController>()->goldDonate(10004, 10001); };
    answer(donate, R"({"countryGold": 5})");
    EXPECT_EQ(DataModel::countryState["10001"]["gold"].toInt(), 42000);
    answer(donate, R"({"result": 1, "id": 10004, "integral": 1420, "contribution": 1300, "countryGold": 142000})");
    EXPECT_EQ(DataModel::countryState["10001"]["gold"].toInt(), 142000);
    EXPECT_EQ(toJson(DataModel::roleState), R"({"contribution":1300,"integral":1420})");
    EXPECT_NE(stage.notes.find("1300 points"), std::string::npos);
}

TEST_F(CountryWar, PaysItsPeopleAndPutsThemToTheTest)
{
    DataModel::textTransform
        = json(R"({"18068": {"info": "claimed"}, "19179": {"info": "passed"}, "19180": {"info": "failed"}})");
    DataModel::roleState = json(R"({"award": {"2044001": 2}})");
    const auto claim = [] { make<NationalWarController>()->getAward({}); };
    answer(claim, R"({"result": 0})");
    EXPECT_EQ(DataModel::roleState["award"]["2044001"].toInt(), 2);
    answer(claim, R"({"result": 1, "bag_change": [{"id": 2044001, "item_id": 2044001, "num": 7}]})");
    EXPECT_TRUE(wasSent("nationalwar/getAward")) << sent;
    EXPECT_TRUE(DataModel::roleState["award"].isNull());
    EXPECT_EQ(DataModel::roleItemList["2044001"]["num"].toInt(), 7);
    EXPECT_NE(stage.notes.find("claimed"), std::string::npos);
    stage.next();
    EXPECT_TRUE(screen.notes.ends_with("changed roleState; ")) << screen.notes;

    for (const auto& [reply, told] : {std::pair(R"({"init": {}, "fight_res": 1})", "passed"),
             std::pair(R"({"init": {}, "fight_res": 0})", "failed")}) {
        answer([] { make<NationalWarController>()->trial({}); }, reply);
        EXPECT_TRUE(wasSent("nationalwar/trial")) << sent;
        EXPECT_EQ(stage.notes.find(told), std::string::npos); // first the fight is shown
        stage.next();
        EXPECT_NE(stage.notes.find(told), std::string::npos) << reply;
    }

    int level = 0;
    const auto research = make<NationalWarController>();
    research->callback = [&](const Value& reply) { level = reply["country"]["technology"].toInt(); };
    answer([&] { research->scienceLevelUp({}); }, R"({"country": {"technology": 3}})");
    EXPECT_TRUE(wasSent("nationalwar/levelUp")) << sent;
    EXPECT_EQ(level, 3);
}

TEST_F(CountryWar, AnOldFightGivesNothingAgain)
{
    DataModel::roleItemList = json(R"({"2044001": {"num": 7}})");
    answer([] { make<NationalWarController>()->getReportFight(3); },
        R"({"result": {"result": 2, "bag_change": [{"id": 2044001, "item_id": 2044001, "num": 5}]}})");
    const Value result = stage.battle["result"];
    EXPECT_EQ(result["result"].toInt(), 2);
    BagUtil::takeFightResult(result);
    EXPECT_EQ(DataModel::roleItemList["2044001"]["num"].toInt(), 7);
}

TEST_F(CountryWar, ReportsThatAreNoJsonArePassedOver)
{
    std::string times;
    const auto read = [&](const char* reply) {
        times = "none";
        answer(
            [&] {
                make<NationalWarController>()->getReport([&](const Value& reports) {
                    times.clear();
                    for (const Value& report : reports.items())
                        times += report["time"].text() + " ";
                });
            },
            reply);
        return times;
    };
    EXPECT_EQ(read(R"({"report": ["{\"time\": 3}", "{\"ti", "{\"time\": 1}"]})"), "3 1 ");
    EXPECT_EQ(read(R"({"report": []})"), "");
    EXPECT_EQ(read("{}"), "none");
}

}
