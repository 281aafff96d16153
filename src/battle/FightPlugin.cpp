#include "battle/FightPlugin.h"

#include "core/DataModel.h"
#include "engine/Clock.h"

namespace {

constexpr int Arena = 2;

} // namespace

void FightPlugin::build()
{
    const Value waves = this->waves();
    const auto gather = [&](const BattleField::LineUp& cards, const Value& waveOfPlace) {
        for (int place = 0; place < PlayerData::Places; ++place) {
            const Ref<PlayerCard>& card = cards[place];
            if (!card)
                continue;
            if (card->appearAni().empty())
                card->setVisible(true);
            else if (const Value wave = waveOfPlace[place]; !wave.isNull() && wave.toInt() >= 0)
                _waves[wave.toInt()].push_back(card.get());
        }
    };
    if (!waves["role"].isNull() && !waves["opp"].isNull()) {
        gather(_player.formation().player, waves["role"]);
        gather(_player.formation().enemy, waves["opp"]);
    }
    runWave();
}

// Null: everybody is there at once.
Value FightPlugin::waves() const
{
    const int stage = _player.playerData().fightID();
    if (stage == Arena) {
        const Value oneByOne = Value::list({1, 2, 3, 4, 5, 6});
        return Value::object({{"role", oneByOne}, {"opp", oneByOne}});
    }
    for (const Value& stages : {DataModel::pointList, DataModel::heroPointList, DataModel::activePointList})
        if (const Value row = stages[stage]; stage != 0 && !row.isNull())
            return row;
    return {};
}

// Each card shows when its own effects have played; the slowest ends the wave.
void FightPlugin::runWave()
{
    if (_waves.empty()) {
        finish();
        return;
    }
    double longest = 0;
    FightEffectManager effects(_player.mcLayer());
    const auto wave = _waves.extract(_waves.begin());
    for (PlayerCard* card : wave.mapped()) {
        effects.effectDataHandler(card->appearAni(), card->home());
        runLater(card, effects.playTime(), [card] { card->setVisible(true); });
        longest = std::max(longest, effects.playTime());
    }
    runLater(this, longest, [this] { runWave(); });
}

void FightPlugin::finish()
{
    for (const auto* cards : {&_player.formation().player, &_player.formation().enemy})
        for (const Ref<PlayerCard>& card : *cards)
            if (card)
                card->setVisible(true);
    _callback();
}
