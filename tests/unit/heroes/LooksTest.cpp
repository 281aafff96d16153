#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "heroes/EvolutionController.h"
#include "heroes/SkinCardController.h"
#include "unit/core/CommandTest.h"

namespace {

class OwnedLooks : public CommandTest {
protected:
    OwnedLooks()
    {
        DataModel::reset();
        DataModel::userObject = make<UserObject>();
        DataModel::roleCardList.set("7", make<CardObject>(json(R"({"id": 7, "card_id": 40001, "role_skill_id": 1})")));
    }
    ~OwnedLooks() override { DataModel::reset(); }

    static int skill() { return DataModel::roleSkillList["1"]["skill_id"].toInt(); }
};

TEST_F(OwnedLooks, BringTheSkillsThatGoWithThem)
{
    answer([] { make<SkinCardController>()->buySPSkin("7", 48011); },
        R"({"newSkin": [48011], "newSkill": {"id": 1, "skill_id": 61011, "level": 2}})");
    EXPECT_EQ(skill(), 61011);
    answer([] { make<SkinCardController>()->useCurChooseSkin("7", 40001); },
        R"({"skinChange": 40001, "newSkill": {"id": 1, "skill_id": 61001, "level": 2}})");
    EXPECT_EQ(skill(), 61001);
}

TEST_F(OwnedLooks, ComeWithABetterFusionCard)
{
    answer([] { make<EvolutionController>()->zuheevolution("7"); },
        R"({"cardModel": {"card_id": 42011}, "skin": [{"id": 42011, "special": [48111]}]})");
    EXPECT_EQ(DataModel::roleSkinSPList["42011"].size(), 1u);
}

} // namespace
