#include "drive/Widgets.h"
#include "social/PlayerRow.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameAssetManager.h"

namespace {

class FriendExample : public PlayerRow {
public:
    FriendExample(int dataIndex, Value config) : PlayerRow(dataIndex, std::move(config), {}) { }

protected:
    void build() override
    {
        PlayerRow::build();
        tell({config["name"].text(), level()});
        setBtn(210, 0, "friend_look");
    }
};

class CandidateExample : public PlayerRow {
public:
    CandidateExample(int dataIndex, Value config) : PlayerRow(dataIndex, std::move(config), NationLook) { }

protected:
    void build() override
    {
        PlayerRow::build();
        tell({nameWithServer(), level(), "Has been attacked: 3  times"});
        setBtn(235, 0, "btn_vote");
    }
};

class PlayerLists : public BaseSprite {
protected:
    void build() override
    {
        BaseSprite::build();
        _art = assets().hold({"nationalwar"}, whileAlive(this, [this] { show(); }));
    }

private:
    void show()
    {
        Value records = Value::list();
        for (const char* name : {"Bellwether", "Lamplight", "Merrow"})
            records.push(Value::object({{"name", name}, {"server", "s1"}, {"level", 34},
                {"displayCard", Value::object({{"card_id", 40001 + records.size()}, {"evo_level", 0}})}}));
        put(make<BaseChooser>(rowsOf<FriendExample>(), 0, 110), 320, 160)->setData(records);
        put(make<BaseChooser>(rowsOf<CandidateExample>(), 0, 127), 320, 520)->setData(records);
    }

    AssetHold _art;
};

// Other players, as friends and as candidates of the country war.
const WidgetScene players("players", [](GameLayer& layer) { layer.addChild(make<PlayerLists>()); });

} // namespace
