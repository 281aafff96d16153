#include "growth/SigilController.h"

#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "core/records/SigilObject.h"
#include "unit/core/CommandTest.h"

namespace {

// A hero who wears sigil 1 in his first place, while nobody wears 2 and 3. Each level adds 10 to the attack.
class Sigils : public CommandTest {
protected:
    Sigils()
    {
        DataModel::reset();
        DataModel::userObject = make<UserObject>();
        DataModel::sigilList
            = json(R"({"30101": {"id": 30101, "type": "atk", "value": {"atk": 100}, "upValue": {"atk": 10}}})");
        hero = make<CardObject>(json(R"({"id": 7, "card_id": 40001})"));
        hero->sigilInfo[0] = 1;
        DataModel::roleCardList.set("7", hero);
        for (const char* record : {R"({"id": 1, "sigil_id": 30101, "level": 1, "placeid": 0, "role_card_id": "7"})",
                 R"({"id": 2, "sigil_id": 30101, "level": 3, "placeid": -1, "role_card_id": "0"})",
                 R"({"id": 3, "sigil_id": 30101, "level": 1, "placeid": -1, "role_card_id": "0"})"})
            SigilObject::updateSigil(json(record));
        hero->upValueBySigil();
        bare = hero->getNormalAtk() - 100;
    }
    ~Sigils() override
    {
        DataModel::reset();
        DataModel::sigilList = Value::object();
    }

    int gain() const { return hero->getNormalAtk() - bare; }

    Ref<CardObject> hero;
    int bare = 0;
};

TEST_F(Sigils, FreeThePlaceThatAnotherOneTakes)
{
    const auto mount = [] { make<SigilController>()->mountSigil(2, "7", 0); };
    answer(mount, R"({"mount_sigil": false})"); // nothing has changed
    EXPECT_EQ(gain(), 100);
    answer(mount, R"({"mount_sigil": {"id": 2, "sigil_id": 30101, "level": 3, "placeid": 0, "role_card_id": "7"}})");
    EXPECT_EQ(gain(), 120);
    EXPECT_EQ(DataModel::roleSigilList["1"]["role_card_id"].text(), "0");
    EXPECT_EQ(SigilObject::getAllIdleSigil().size(), 2u);

    // Ids come as text as well, and places as keys.
    answer([] { make<SigilController>()->removeCardSigil(2); },
        R"({"role_card_sigil": {"id": "7", "sigils": {"0": 0}}, "unmount_sigil": {"id": "2"}})");
    EXPECT_EQ(gain(), 0);
    EXPECT_EQ(SigilObject::getAllIdleSigil().size(), 3u);
}

TEST_F(Sigils, GrowOnTheirHeroByThoseThatTheySwallow)
{
    answer(
        [] {
            make<SigilController>()->swallowSigil(1, Value::list({3, 2}));
        },
        R"({"change_sigil": {"id": 1, "sigil_id": 30101, "level": 4, "placeid": 0, "role_card_id": "7"}})");
    EXPECT_EQ(gain(), 130);
    EXPECT_EQ(DataModel::roleSigilList.size(), 1u);
}

TEST_F(Sigils, AreNotKeptWhenTheyAreSoldAtOnce)
{
    answer([] { make<SigilController>()->seekSigil(); },
        R"({"sell": 100, "sigil": {"id": 9, "sigil_id": 30101}, "spos": 3})");
    EXPECT_EQ(DataModel::roleSigilList.size(), 3u);
    EXPECT_EQ(DataModel::sigilPos, 3);

    // A find that is kept may name a price of 0, also as text.
    answer([] { make<SigilController>()->seekSigil(); },
        R"({"sell": "0", "sigil": {"id": 9, "sigil_id": 30101}, "spos": 4})");
    EXPECT_EQ(DataModel::roleSigilList.size(), 4u);
}

} // namespace
