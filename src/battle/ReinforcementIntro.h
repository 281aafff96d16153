#pragma once

#include "battle/BattleField.h"

#include <memory>

class GameFrame;

// Before the first turn each side shows the heroes who support it: their portraits burst, and their
// strength flows to the fighters whom they know. First the player's side, then the other.
class ReinforcementIntro : public Object {
public:
    // `record` is the one with which the battle began. `then` runs once, a second after the end.
    ReinforcementIntro(BattleField& field, Value record, Action then)
        : _field(field), _record(std::move(record)), _then(std::move(then))
    {
    }

    // How many streams flow to a fighter from a hero who supports these cards. A fusion hero is known
    // through each of his members.
    static int linksTo(const Value& ownedCard, const Value& reinforce);

protected:
    void build() override { startPhase(true); }

private:
    struct Link {
        int streams = 0; // still on their way to this fighter
        int rank = 0; // the highest of those who support him
    };
    struct Phase {
        bool isOwn;
        std::vector<Value> cards; // of the supporting heroes
        std::vector<Ref<GameFrame>> frames;
        std::size_t burst = 0; // frames that are gone
        int streams = 0;
        std::array<Link, PlayerData::Places> links;
        bool isOver = false;
    };
    using PhaseRef = std::shared_ptr<Phase>;

    void startPhase(bool isOwn);
    void addReinfCard(const PhaseRef& phase);
    void burst(const PhaseRef& phase);
    void reinfMove(const PhaseRef& phase, std::size_t support);
    void send(const PhaseRef& phase, int place, Point from);
    void moveEnd(const PhaseRef& phase, int place);
    void endIfQuiet(const PhaseRef& phase);

    BattleField& _field;
    Value _record;
    Action _then;
};
