#include "battle/CombinedcardPointPanel.h"
#include "battle/PlayedBattle.h"
#include "battle/PlayerResult.h"
#include "battle/PlayerResultLose.h"
#include "core/DataModel.h"
#include "drive/Widgets.h"
#include "engine/data/Json.h"

namespace {

class NoBattle : public PlayedBattle {
public:
    bool isBeastPoint() const override { return false; }
    void review() override { }
    void fightAgain(const Value&) override { }
    void back() override { }
};
NoBattle battle;

void beLevel(int level)
{
    DataModel::userObject = make<UserObject>(Value::object({{"level", level}, {"exp", 20}, {"mp", 60}}));
}

// Fusion trials: the last one is new.
const WidgetScene fusionTrials("fusion-trials", [](GameLayer& layer) {
    beLevel(30);
    for (const int stage : {130001, 130002, 130003})
        fusionStages().openNextStage(stage);
    fusionStages().record(130001).set("stars", 3);
    fusionStages().record(130002).set("stars", 2);
    layer.addChild(make<CombinedcardPointPanel>());
});

// A victory that brings the player from level 2 to 4.
const WidgetScene victory("victory", [](GameLayer& layer) {
    beLevel(4);
    layer.addChild(make<PlayerResult>(parseJson(R"({"changeMoney": 525, "changeExp": 70,
        "equip_change": [{"equip_id": 50102}], "bag_change_show": [{"2010001": 2, "2041001": 1}],
        "card_change": [{"card": {"card_id": 40004, "level": 1}}], "cur_data": {"barrier_id": 120101, "stars": 2}})")
                                          .value(),
        &battle));
});

const WidgetScene defeat("defeat", [](GameLayer& layer) {
    beLevel(4);
    layer.addChild(make<PlayerResultLose>(battle));
});

}
