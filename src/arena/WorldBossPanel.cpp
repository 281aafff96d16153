#include "arena/WorldBossPanel.h"

#include "arena/WorldBossController.h"
#include "arena/WorldBossEnterPanel.h"
#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/Clock.h"
#include "engine/data/WholeNumber.h"
#include "engine/display/Image.h"
#include "engine/text/Utf8.h"
#include "hub/Backdrop.h"
#include "toolkit/Countdown.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/TouchArea.h"

#include <algorithm>

namespace {

enum Text {
    TooFewGems = 10001,
    TenThousands = 10181,
    TooFewToStrike = 14099,
    FullPower = 14101,
    BuyPower,
    StrikeNow = 18065,
};

constexpr double TimeBetweenNews = 15000; // ms
constexpr unsigned MostDamageInThousands = 999'999, DamageUnit = 10'000;
constexpr std::size_t LongestName = 16;

// From the panel's origin, in design units. The ground has a board with the labels.
constexpr Point BossPlace{0, -488}, ExitPlace{278, -393};
constexpr Point LifePlace{-290, -43}, LifeText{205, -29};
constexpr Point DamageField{-150, 21}, CoinsField{29, 21}, AttacksField{-150, 61}, WaitField{29, 61};
constexpr Point RankField{-60, 101}, KillerField{-60, 141};
constexpr double ShortField = 110, LongField = 288, FieldHeight = 32, FieldSize = 22;
constexpr Point FightPlace{205, 50}, BuffPlace{205, 130};
constexpr double TopsTop = 180, TopsWidth = 640, TopsHeight = 175, TopPitch = 35;

// The picture of bought power.
constexpr Point EffectPlace{35, -200};
constexpr double EffectDelay = 1, EffectRise = 200, EffectTime = 1.2;

// From the middle of a row.
constexpr double RowHeight = 38, NameX = -200, NameWidth = 260, DamageX = 80, DamageWidth = 120;

const Value& boss()
{
    return WorldBossController::bossData;
}

}

int WorldBossPanel::waitPrice(int clearCount)
{
    const Value price = DataModel::parsedSetting("worldboss_clear_cd"); // the first one, and how much more each time
    return price[0].toInt() + wholePart(price[1].toNumber() * clearCount);
}

// The server counts from 0 as long as the player has done nothing.
std::string WorldBossPanel::rankText(int rank, unsigned damage)
{
    return std::to_string(damage == 0 ? rank + 1L : rank) + ":";
}

void WorldBossPanel::build()
{
    BasePanel::build();
    _ground = make<Backdrop>(
        *this, Backdrop::Style{.sets = {"world_bossBG"}, .picture = "world_bossBG", .hides = Backdrop::TopBar});
    showWith({"world_bossBG", "senvraani"}, [this] { show(); });
}

void WorldBossPanel::show()
{
    put(make<TeskarBossPanel>(), BossPlace.x, BossPlace.y);
    _life = put(make<GameProgressBar>("beastHp_bar", "beastHp_frame"), LifePlace.x, LifePlace.y);
    addFields();
    addButtons();
    _tops = make<BaseChooser>(rowsOf<WorldBossTopView>(), 0, TopPitch);
    put(make<ScrollContainer>(_tops, TopsWidth, TopsHeight), 0, TopsTop);

    _wait = make<Countdown>(this);
    _wait->show = [this](int left) { showWait(left); };
    update();
}

void WorldBossPanel::addFields()
{
    const auto add = [this](Point middle, double width) {
        return put(
            make<QuadText>("", FieldSize, White, width, FieldHeight), middle.x - width / 2, middle.y - FieldHeight / 2);
    };
    _lifeText = add(LifeText, ShortField);
    _damage = add(DamageField, ShortField);
    _coins = add(CoinsField, ShortField);
    _attacks = add(AttacksField, ShortField);
    _waitText = add(WaitField, ShortField);
    _rank = add(RankField, LongField);
    _killer = add(KillerField, LongField);
}

void WorldBossPanel::addButtons()
{
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addActivePanel"); });
    _fight = PngBtn(FightPlace.x, FightPlace.y, "fight", [this] { fight(); });
    _fightNow = PngBtn(FightPlace.x, FightPlace.y, "rebornTeskar", [this] { fight(); });
    PngBtn(BuffPlace.x, BuffPlace.y, "btn_bossBuff", [this] { buyBuff(); });
}

void WorldBossPanel::dataChanged(std::string_view what)
{
    if (what == "worldBoss")
        update();
    if (what == "day") { // another boss may have come, whom nobody has killed yet
        WorldBossController::bossData.remove("killerName");
        _killer->setText("");
        askForNews();
    }
}

void WorldBossPanel::update()
{
    if (_newsTimer == 0)
        _newsTimer = startTimer(this, TimeBetweenNews, [this] { askForNews(); });
    const double fullLife = boss()["bosshp"].toNumber();
    const double life = fullLife > 0 ? std::max(0.0, boss()["curHp"].toNumber() / fullLife) : 0;
    _life->change(life);
    _lifeText->setText(std::to_string(wholePart(life * 100)) + "%");

    const unsigned damage = boss()["value"].toUnsigned();
    _damage->setText(shortNumber(damage, MostDamageInThousands));
    _rank->setText(rankText(boss()["rank"].toInt(), damage) + DataModel::userObject->name);
    _coins->setText(std::to_string(boss()["coin"].toInt()));
    _attacks->setText(std::to_string(boss()["atkCount"].toInt()));
    if (const std::string killer = boss()["killerName"].text(); !killer.empty())
        _killer->setText(killer);
    _tops->setData(boss()["tops"]);

    _wait->startOrEnd(WorldBossController::waitEnds);
    showWait(_wait->left());
}

void WorldBossPanel::showWait(int left)
{
    _waitText->setText(std::string("00:00:") + (left < 10 ? "0" : "") + std::to_string(left));
    _fight->setVisible(left == 0);
    _fightNow->setVisible(left > 0);
}

// One question at a time, and none any more when the server does not want to answer, until it tells something again.
void WorldBossPanel::askForNews()
{
    if (std::exchange(_isAsking, true))
        return;
    const auto controller = make<WorldBossController>();
    controller->callback = whileAlive(this, [this](const Value&) { _isAsking = false; });
    controller->failed = whileAlive(this, [this] { _isAsking = false; });
    controller->on(GameEvent::Error, whileAlive(this, [this] { stopTimer(std::exchange(_newsTimer, 0)); }));
    controller->update();
}

// --- What the player does

void WorldBossPanel::fight()
{
    const int price = waitPrice(boss()["clearCount"].toInt());
    if (_wait->left() == 0)
        strike();
    else if (!covers(DataModel::userObject->gem(), price))
        stage().addMsgboxPanel(getText(TooFewToStrike), Box::OkOrRecharge);
    else
        stage().addMsgboxPanel(
            getText(StrikeNow, Value::object({{"cost", price}})), Box::YesNo, whileAlive(this, [this] { strike(); }));
}

// A wait may have ended while the player was asked to pay for it.
void WorldBossPanel::strike()
{
    make<WorldBossController>()->fight(
        _wait->left() > 0 ? WorldBossController::PaysForWait : WorldBossController::Free);
}

void WorldBossPanel::buyBuff()
{
    const int price = DataModel::setting("worldboss_buff_cost").toInt();
    stage().addMsgboxPanel(
        getText(BuyPower, Value::object({{"cost", price}})), Box::YesNo, whileAlive(this, [this, price] {
            if (!covers(DataModel::userObject->gem(), price))
                stage().addMsgboxPanel(getText(TooFewGems), Box::OkOrRecharge);
            else if (boss()["buff"].toNumber() >= 1)
                stage().addMsgboxPanel(getText(FullPower), Box::Ok);
            else
                make<WorldBossController>()->addBuff(whileAlive(this, [this](int percent) { addBuffEffect(percent); }));
        }));
}

void WorldBossPanel::addBuffEffect(int percent)
{
    Image* effect = putImage("world_boss_buff_" + std::to_string(percent), EffectPlace.x, EffectPlace.y).get();
    GameJuggler::move(
        effect, EffectTime, effect->x(), effect->y() - EffectRise * design().scale, 1, [effect] { effect->dispose(); },
        "easeInOut", EffectDelay);
}

// --- Who has dealt most damage

std::string WorldBossTopView::damageText(unsigned damage)
{
    return damage < DamageUnit ? "0" : std::to_string(damage / DamageUnit) + getText(TenThousands);
}

void WorldBossTopView::build()
{
    BaseView::build();
    const double width = design().screenWidth / design().scale;
    put(touchArea(width, RowHeight), -width / 2, -RowHeight / 2);
    const std::string name = config["userName"].text();
    addShadowedText(
        NameWidth, RowHeight, NameX, -RowHeight / 2, firstCharacters(name, LongestName), 24, White, "center");
    addShadowedText(
        DamageWidth, RowHeight, DamageX, -RowHeight / 2, damageText(config["value"].toUnsigned()), 24, White, "center");
}
