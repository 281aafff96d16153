#include "battle/AttackPlayback.h"

#include "battle/BattleField.h"
#include "core/DataModel.h"
#include "engine/Scheduler.h"
#include "engine/data/WholeNumber.h"
#include "engine/display/MovieClip.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameFrame.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/GameSound.h"
#include "toolkit/GameText.h"

#include <cmath>
#include <cstdlib>

namespace {

// Lengths in design units.
constexpr double JumpHeight = 300; // for a card of full size, as the next two
constexpr double Lean = 180; // a striking card stands this much above its place
constexpr double LandingStep = 50;
constexpr Point WindUp{60, 260};
constexpr double StrikeDepth = 130;
constexpr double RushStart = 30, RushPush = 20;

constexpr int HandSigns = 6;
constexpr Point FirstSign{70, 480};
constexpr double SignPitch = 100;
constexpr double CurtainAlpha = 0.6;

constexpr double BandRise = 38; // of the close-up, above the middle
constexpr double BandScale = 1.45;
constexpr double NameRise = 210, NameStart = 500;
constexpr Point NameSize{300, 80};
constexpr double NameFont = 60;

constexpr double FoeBlast = 221, OwnBlast = 715; // from the top

enum SkillType { Damage = 1, Heal = 2 };

int strength(const Value& data)
{
    return wholeNumber(std::abs(double(data["hp"].toInt())));
}

// Long names become smaller rather than break.
std::string inOneLine(std::string name)
{
    for (std::size_t blank = 0; (blank = name.find(' ', blank)) != name.npos;)
        name.replace(blank, 1, "\u00a0");
    return name;
}

bool misses(const Value& data)
{
    return data["avoid_flg"].toInt() != 0;
}

void playSound(const Value& name)
{
    if (name.truthy())
        gameSound().playSkillSound(name.text());
}

// --- How a card strikes another one

void rise(PlayerCard& actor, Action then)
{
    const double height = JumpHeight * design().scale * actor.scaleY();
    GameJuggler::move(&actor, 0.2, actor.x(), actor.y() - height, 0, std::move(then), "easeIn");
}

void lean(PlayerCard& actor)
{
    actor.setPivotY(Lean * design().scale * actor.scaleY());
}

void windUp(PlayerCard& actor, const PlayerCard& target, int direction, Action then)
{
    const double s = design().scale, scale = target.homeScale() * std::exp2(direction);
    GameJuggler::zoomMove(&actor, 0.15, scale, scale, target.home().x - direction * WindUp.x * s,
        target.home().y + direction * WindUp.y * s, 1, std::move(then), "easeOut", direction * -20);
}

void strike(PlayerCard& actor, const PlayerCard& target, Action then)
{
    GameJuggler::zoomMove(&actor, 0.1, target.homeScale(), target.homeScale(), target.home().x,
        target.home().y + StrikeDepth * design().scale, 1, std::move(then), "easeIn");
}

// --- The normal attack: each step begins the next one.
struct NormalAttack {
    BattleField& field;
    Turn turn;

    PlayerCard& actor() const { return *turn->actor; }
    PlayerCard& target() const { return *turn->defender; }

    void start() const
    {
        // An opponent leaves over the other cards, and attacks from his own depth.
        if (actor().isEnemy())
            actor().parent()->addChild(&actor());
        rise(actor(), [attack = *this] {
            if (attack.actor().isEnemy())
                attack.field.arrange(false);
            attack.drop();
        });
    }

    void drop() const
    {
        const double scale = target().homeScale(), unit = design().scale * scale;
        const Point end = target().home();
        actor().setScale(scale);
        actor().moveTo(end.x, end.y - JumpHeight * unit);
        lean(actor());
        GameJuggler::move(
            &actor(), 0.2, end.x, end.y + (turn->direction() + 3) * LandingStep * unit, 1,
            [attack = *this] { attack.slash(); }, "easeOut");
    }

    void slash() const
    {
        windUp(actor(), target(), turn->direction(), [attack = *this] {
            attack.actor().playNormalAtk(
                attack.turn->isOwn() ? PlayerCard::Blow::Given : PlayerCard::Blow::GivenFromAbove);
            strike(attack.actor(), attack.target(), [attack] { attack.hit(); });
        });
    }

    void hit() const
    {
        constexpr double push = 25;
        if (misses(turn->entry))
            field.showMiss(target());
        else
            field.showDamage(target(), strength(turn->entry));
        target().playNormalAtk(PlayerCard::Blow::Taken, turn->entry["isMagic"].toInt() != 0);
        field.bump(target(), turn, push * target().homeScale(), 0.2);

        const Point end = target().home();
        const double step = turn->direction() * LandingStep * design().scale * target().homeScale();
        GameJuggler::move(
            &actor(), 0.3, end.x, end.y + step, 1,
            [attack = *this] { rise(attack.actor(), [attack] { attack.comeBack(); }); }, "easeInBack");
    }

    void comeBack() const
    {
        actor().goHome();
        actor().setAlpha(0);
        const Point home = actor().home();
        actor().setY(home.y - JumpHeight * design().scale * target().homeScale());
        GameJuggler::move(&actor(), 0.2, home.x, home.y, 1, endOf(turn), "easeOut");
    }
};

// --- Skills

// The band that opens in the middle of the screen: racing lines behind the hero's face. It sends
// "complete" when it has closed.
class PlayerClippedSprite : public BaseSprite {
public:
    explicit PlayerClippedSprite(std::string portrait) : _portrait(std::move(portrait)) { }

protected:
    void build() override
    {
        BaseSprite::build();
        _lines = GameAssetManager::getMC("highlight", 20);
        _lines->setScale(BandScale);
        _lines->setLoop(false);
        _lines->once(DisplayEvent::Complete, [this] { send(DisplayEvent::Complete); });
        _lines->on(DisplayEvent::EnterFrame, [this] { resetClip(); });
        scheduler().add(_lines.get());
        addChild(_lines);
        resetClip();
        showFace();
    }

private:
    // Each frame of the lines has a height of its own.
    void resetClip()
    {
        const Rectangle frame = _lines->bounds();
        _lines->setPivot(half(frame.width), half(frame.height));
        const double width = frame.width * BandScale, height = frame.height * BandScale;
        setClip(Rectangle{-width / 2, -height / 2, width, height});
    }

    // In from the left, a slow drift, and out to the right.
    void showFace()
    {
        const double width = design().correctWidth;
        const auto face = putImage(_portrait, -200);
        DisplayObject* const one = face.get();
        const auto leave = [=] { GameJuggler::zoomMove(one, 0.4, 1.5, 1.5, width / 2, 0, 0, {}, "easeIn"); };
        const auto drift = [=] { GameJuggler::move(one, 0.4, 0.02 * width, 0, 1, leave, GameJuggler::AVERAGE); };
        GameJuggler::move(one, 0.1, 0, 0, 1, drift, "easeOut");
    }

    std::string _portrait;
    Ref<MovieClip> _lines;
};

struct Skill {
    BattleField& field;
    Turn turn;
    Value row;

    PlayerCard& actor() const { return *turn->actor; }
    bool heals() const { return row["skillType"].toInt() == Heal; }
    const std::vector<Ref<PlayerCard>>& targets() const { return heals() ? turn->roleTargets : turn->foeTargets; }
    int side() const { return turn->isOwn() ? -1 : 1; }
    Point actorPlace() const { return {actor().x(), actor().y()}; }

    void start() const
    {
        field.mcLayer().setMaskColor(Black, CurtainAlpha);
        playSound(row["SkillMusic"]);
        makeSign(0);
    }

    void makeSign(int number) const
    {
        GameJuggler::delay(&field.mcLayer(), 0.1, [skill = *this, number] {
            if (number == HandSigns) {
                skill.showCloseUp();
                return;
            }
            const auto sign = PlayerCard::getHandStyle();
            sign->moveTo(skill.actor().x(), skill.actor().y());
            skill.field.mcLayer().addChild(sign);
            const double s = design().scale;
            GameJuggler::move(sign.get(), 0.05, (FirstSign.x + SignPitch * number) * s, FirstSign.y * s, 1);
            skill.makeSign(number + 1);
        });
    }

    void showCloseUp() const
    {
        field.clearEffects();
        field.mcLayer().setMaskColor(Black, CurtainAlpha);
        const auto band = make<PlayerClippedSprite>("hl_hero_" + face());
        band->moveTo(field.middle().x, field.middle().y - BandRise * design().scale);
        field.mcLayer().addChild(band);
        showName();
        band->once(DisplayEvent::Complete, [skill = *this] {
            skill.field.clearEffects();
            skill.act();
        });
    }

    // Some skills are called by the hero who leads the supporters.
    std::string face() const
    {
        const std::string leader = row["commander"].toInt() == 1 ? field.playerData().commander(turn->isOwn()) : "";
        return leader.empty() ? actor().highLight() : leader;
    }

    void showName() const
    {
        const double s = design().scale, width = design().correctWidth;
        const auto name = make<GameText>(NameSize.x, NameSize.y, inOneLine(row["name"].text()), White, true, NameFont);
        name->setHAlign("left");
        name->setAlpha(0);
        const double y = field.middle().y - NameRise * s;
        name->moveTo(field.middle().x + NameStart * s, y);
        field.mcLayer().addChild(name);

        DisplayObject* const text = name.get();
        const auto leave = [=] { GameJuggler::move(text, 0.2, 0.3 * width, y, 0, {}, "easeIn"); };
        const auto drift = [=] { GameJuggler::move(text, 0.3, 0.48 * width, y, 1, leave, GameJuggler::AVERAGE); };
        GameJuggler::move(text, 0.4, 0.5 * width, y, 1, drift, "easeOut");
    }

    void act() const
    {
        if (const Value ground = row["skillMap"]; ground.truthy())
            field.changeGround(ground.text(), row["skillRound"].toInt());
        if (row["melee"].toInt() == 1) {
            rush();
            return;
        }
        const double scale = 1.5 * actor().homeScale();
        GameJuggler::zoom(
            &actor(), 0.2, scale, scale, 1,
            [skill = *this] {
                if (skill.row["showFull"].toInt() == 1)
                    skill.blast();
                else
                    skill.release();
            },
            GameJuggler::FRONT_RETURN);
    }

    // --- A rush at the first target
    void rush() const
    {
        const PlayerCard& first = *targets().front();
        const double start = actor().y() + turn->direction() * RushStart * design().scale;
        GameJuggler::move(
            &actor(), 0.05, actor().x(), start, 1,
            [skill = *this, &first] {
                GameJuggler::zoomMove(
                    &skill.actor(), 0.1, first.homeScale(), first.homeScale(), first.home().x, first.home().y, 1,
                    [skill] { skill.rushStrike(); }, "easeIn");
            },
            "easeIn");
    }

    const PlayerCard& defender() const { return turn->defender ? *turn->defender : *targets().front(); }

    void rushStrike() const
    {
        lean(actor());
        windUp(actor(), defender(), turn->direction(),
            [skill = *this] { strike(skill.actor(), skill.defender(), [skill] { skill.rushHit(); }); });
    }

    void rushHit() const
    {
        PlayerCard& target = *targets().front();
        field.effects().effectDataHandler(row["bomb"], target.home());
        if (misses(defender().curData))
            field.showMiss(target);
        else
            field.showDamage(target, strength(defender().curData));
        field.bump(target, turn, RushPush, 0.2);

        actor().setPivotY(0);
        const Point home = actor().home();
        GameJuggler::zoomMove(
            &actor(), 0.1, actor().homeScale(), actor().homeScale(), home.x, home.y, 1, endOf(turn), "easeIn");
    }

    // --- One blast over a whole side
    void blast() const
    {
        const double y = heals() != turn->isOwn() ? FoeBlast : OwnBlast;
        field.effects().effectDataHandler(row["selfBomb"], actorPlace());
        field.effects().effectDataHandler(row["bomb"], {field.middle().x, y * design().scale}, side());
        playSound(row["SkillHits"]);
        for (const Ref<PlayerCard>& target : targets())
            finish(target);
    }

    // --- Something for each target, which may have to fly there
    void release() const
    {
        if (const Value buff = DataModel::buffList[row["buff"][0]]; buff["isself"].toInt() == 1)
            field.effects().effectDataHandler(buff["isEffect"], actorPlace());
        field.effects().effectDataHandler(row["selfBomb"], actorPlace());
        const bool travels = row["particlePath"].truthy();
        if (heals() && travels)
            field.effects().effectDataHandler(row["release"], actorPlace(), side());
        for (const Ref<PlayerCard>& target : targets()) {
            const auto hit = [skill = *this, target] { skill.hit(target); };
            if (heals() || !travels)
                hit();
            else
                field.effects().effectDataHandler(
                    row["release"], actorPlace(), {target->home(), row["pMoveSpeed"].toNumber(), hit}, side());
        }
    }

    void hit(const Ref<PlayerCard>& target) const
    {
        playSound(row["SkillHits"]);
        field.effects().effectDataHandler(row["bomb"], target->home());
        finish(target);
    }

    void finish(const Ref<PlayerCard>& target) const
    {
        const auto suffer = [skill = *this, target] { skill.hurt(*target); };
        const auto recover = [skill = *this, target] { skill.field.showHeal(*target, strength(target->curData)); };
        if (heals())
            GameJuggler::delay(target.get(), 0.5, recover);
        else if (row["skillType"].toInt() == Damage)
            GameJuggler::delay(target.get(), 0, suffer);
    }

    void hurt(PlayerCard& target) const
    {
        if (misses(target.curData))
            field.showMiss(target);
        else
            field.showDamage(target, strength(target.curData), row);
        if (&target == &actor())
            return;
        field.bump(target, turn, RushPush, 0.1,
            [skill = *this, &target] { skill.field.rattle(target, skill.row["shock"][0], endOf(skill.turn)); });
    }
};

} // namespace

void playNormalAttack(BattleField& field, const Turn& turn)
{
    if (!turn->actor || !turn->defender)
        return;
    turn->actor->goHome(); // a rush may have pushed him in the entry before
    NormalAttack{field, turn}.start();
}

void playSkill(BattleField& field, const Turn& turn)
{
    if (!turn->actor)
        return;
    const Skill skill{field, turn, DataModel::skillList[turn->actor->curData["skill_id"]]};
    if (skill.targets().empty())
        return;
    turn->actor->goHome();
    skill.start();
}
