#pragma once

#include "toolkit/BaseSprite.h"
#include "toolkit/GameAssetManager.h"

class CardObject;

// A sheet about one hero, the player's own or any other: his card, his values, his skill and his story. A
// second page tells with whom he has a bond.
class HeroBookInfoPanel : public BaseSprite {
public:
    // `hid` is the row of the hero, `uid` the player's own card, "" for somebody else. For these the levels of
    // evolution and breakthrough count.
    HeroBookInfoPanel(const Value& hid, const std::string& uid, int evo_level, int break_level);

    // The bonds in which a hero, or a form of his, takes part.
    static std::vector<Value> bondsOf(const Value& card_id);

protected:
    void build() override;

private:
    void show();
    void addHeroPage();
    void addFigures();
    void addStory();
    void addBondPage();
    void turnTo(BaseSprite& page, double darkness);

    Ref<CardObject> _hero;
    Value _about; // the row that describes his form
    AssetHold _art;
    Ref<Quad> _ground;
    Ref<BaseSprite> _heroPage, _bondPage;
};
