#include "battle/ReinforcementIntro.h"

#include "battle/ParticleTravel.h"
#include "core/BattleSpeed.h"
#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "engine/Scheduler.h"
#include "engine/particles/ParticleSystem.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameFrame.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/PlayOnce.h"
#include "toolkit/RareHandler.h"

#include <set>

namespace {

constexpr double RowFoot = 532; // design units from the top
constexpr double FramePause = 0.1;
constexpr double StreamTime = 0.15; // to the fighter
constexpr double StreamEmission = 0.5;
constexpr double LastPause = 1;

constexpr double BurstRate = 39;
constexpr double RankRates[] = {19, 20, 16, 21}; // of the clips kapaikuang1 to 4

} // namespace

int ReinforcementIntro::linksTo(const Value& ownedCard, const Value& reinforce)
{
    std::vector<Value> known = DataModel::roleCardList[ownedCard]["group"].items();
    if (known.empty())
        known = {ownedCard};
    std::set<std::string> links;
    for (const Value& hero : known)
        if (const std::string card = DataModel::roleCardList[hero]["card_id"].text(); reinforce.has(card))
            links.insert(card);
    return static_cast<int>(links.size());
}

void ReinforcementIntro::startPhase(bool isOwn)
{
    const auto phase = std::make_shared<Phase>(isOwn);
    for (const Value& support : _record[isOwn ? "roleReinf" : "decReinf"].items())
        phase->cards.push_back(support["card"]);
    if (phase->cards.empty())
        endIfQuiet(phase);
    else
        addReinfCard(phase);
}

void ReinforcementIntro::addReinfCard(const PhaseRef& phase)
{
    const double count = phase->cards.size(), number = phase->frames.size();
    const auto card = make<CardObject>(phase->cards[phase->frames.size()]);
    const std::string look = CardObject::cardShowSkin(card->card_id, card->evo_level, card->curSkin());
    const auto frame = _field.mcLayer().setFremeB("scroll_hero_" + look, 0, 0,
        RareHandler::getCardItemRareBig(card->card_id, card->evo_level, card->break_level));
    frame->heroImageBig();
    const double s = design().scale, pitch = DesignStage::rawWidth / (count + 1);
    frame->moveTo(_field.middle().x + ((count - 1) / 2 - number) * pitch * s, RowFoot * s - frame->height() / 2);
    phase->frames.push_back(frame);
    GameJuggler::delay(frame.get(), FramePause, [this, phase] {
        if (phase->frames.size() < phase->cards.size())
            addReinfCard(phase);
        else
            burst(phase);
    });
}

void ReinforcementIntro::burst(const PhaseRef& phase)
{
    for (std::size_t i = 0; i < phase->frames.size(); ++i) {
        const GameFrame& frame = *phase->frames[i];
        playOnce(_field, "yuanzhukuang", BurstRate, {frame.x(), frame.y()}, [this, phase, i] {
            ++phase->burst;
            phase->frames[i]->dispose();
            reinfMove(phase, i);
        });
    }
}

void ReinforcementIntro::reinfMove(const PhaseRef& phase, std::size_t support)
{
    const Value row = DataModel::cardList[phase->cards[support]["card_id"]];
    const Point from{phase->frames[support]->x(), phase->frames[support]->y()};
    for (int place = 0; place < PlayerData::Places; ++place) {
        const Ref<PlayerCard>& fighter = _field.lineUp(phase->isOwn)[place];
        const int links = fighter ? linksTo(fighter->curheroID(), row["reinforce"]) : 0;
        if (links > 0)
            phase->links[place].rank = std::max(phase->links[place].rank, row["cardRank"].toInt());
        for (int i = 0; i < links; ++i)
            send(phase, place, from);
    }
    endIfQuiet(phase);
}

void ReinforcementIntro::send(const PhaseRef& phase, int place, Point from)
{
    ++phase->streams;
    ++phase->links[place].streams;
    PlayerCard& fighter = *_field.lineUp(phase->isOwn)[place];
    const auto stream = GameAssetManager::getParticle("path_reinforcement", "texture_reinforcement");
    stream->setScale(design().scale);
    stream->moveTo((from.x - fighter.x()) / fighter.scaleX(), (from.y - fighter.y()) / fighter.scaleY());
    stream->once(DisplayEvent::Complete, [stream = stream.get()] { stream->dispose(); });
    fighter.addChild(stream);
    scheduler().add(stream.get());
    stream->start(StreamEmission);
    travel(*stream, StreamTime * battleSpeed().speed, {0, 0}, design().scale).onComplete([this, phase, place] {
        moveEnd(phase, place);
    });
}

// When all that flows to a fighter has arrived, a light around his card tells how strong it was.
void ReinforcementIntro::moveEnd(const PhaseRef& phase, int place)
{
    --phase->streams;
    Link& link = phase->links[place];
    if (--link.streams > 0)
        return;
    if (link.rank < 1 || link.rank > static_cast<int>(std::size(RankRates))) {
        endIfQuiet(phase);
        return;
    }
    playOnce(*_field.lineUp(phase->isOwn)[place], "kapaikuang" + std::to_string(link.rank), RankRates[link.rank - 1],
        {0, 0}, [this, phase] { endIfQuiet(phase); });
}

void ReinforcementIntro::endIfQuiet(const PhaseRef& phase)
{
    if (phase->isOver || phase->burst < phase->frames.size() || phase->streams > 0)
        return;
    phase->isOver = true;
    if (phase->isOwn)
        startPhase(false);
    else
        GameJuggler::delay(this, LastPause, _then);
}
