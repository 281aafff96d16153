#include "heroes/SkinCardPanel.h"

#include "core/DataModel.h"
#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace {

// A hero with one look for his first evolution and one for gems.
class Looks : public testing::Test {
protected:
    void TearDown() override
    {
        DataModel::reset();
        DataModel::cardList = DataModel::basic = Value::object();
    }
    static SkinCardPanel::Bars bars(int evolutionGives, int gemsGive, int evolution, bool hasBought)
    {
        DataModel::basic = parseJson(R"({"hp_base_max": {"id": "hp_base_max", "value": 1000}})").value();
        DataModel::cardList = parseJson(R"({"40001": {"id": 40001, "skin": [{"id": 40001, "method": "init"},
            {"id": 46011, "method": "evo", "cost": 1}, {"id": 48011, "method": "gold", "cost": 300},
            {"id": 48012, "method": "personal"}]}, "48012": {"evoChange": {"0": {"hp": 999}}}})")
                                  .value();
        const auto gains = [](const char* level, int hp) {
            return Value::object({{level, Value::object({{"hp", hp}})}});
        };
        DataModel::cardList["40001"].set("evoChange", gains("1", evolutionGives));
        DataModel::cardList.set("48011", Value::object({{"evoChange", gains("0", gemsGive)}}));
        DataModel::roleSkinSPList = Value::object();
        if (hasBought)
            DataModel::roleSkinSPList.set("40001", Value::list({48011}));
        const auto hero = make<CardObject>(Value::object({{"card_id", 40001}, {"evo_level", evolution}}));
        return SkinCardPanel::barsOf(*hero, "hp");
    }
};

TEST_F(Looks, FillTheirBarsSoThatBothCanBeSeen)
{
    const struct {
        int evolutionGives, gemsGive, evolution;
        bool hasBought;
        double owned, reachable;
    } cases[] = {
        {240, 300, 1, true, 0.54, 0.54},
        {1, 0, 1, false, 0.001, 0.001}, // nothing more to come: as short as it is
        {1, 49, 1, false, 0.15, 0.2},
        {240, 300, 0, true, 0.3, 0.54},
        {240, 300, 0, false, 0, 0.54},
        {0, 0, 0, false, 0, 0},
    };
    for (const auto& [evolutionGives, gemsGive, evolution, hasBought, owned, reachable] : cases) {
        const auto shown = bars(evolutionGives, gemsGive, evolution, hasBought);
        EXPECT_DOUBLE_EQ(shown.owned, owned) << evolutionGives << ' ' << gemsGive;
        EXPECT_DOUBLE_EQ(shown.reachable, reachable) << evolutionGives << ' ' << gemsGive;
    }
}

} // namespace
