#include "beasts/BeastPanel.h"

#include "battle/BattleField.h"
#include "beasts/BeastBar.h"
#include "beasts/BeastSealNinjaPanel.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/LevelWalk.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/BeastObject.h"
#include "engine/data/WholeNumber.h"
#include "engine/display/Image.h"
#include "hub/Backdrop.h"
#include "hub/EntryPoints.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/LevelUpContainer.h"
#include "toolkit/ParticleEffect.h"
#include "toolkit/PriceFrame.h"
#include "toolkit/RareHandler.h"
#include "toolkit/ScrollContainer.h"

namespace {

enum Text {
    Level = 10132,
    Experience = 17089,
    Bonus = 17090,
    LifeBonus = 17091,
    MealsLeft = 17092,
    NoMealsLeft = 10055,
    IsSealed = 18017,
    OpensAtLevel = 10003,
};

constexpr int NeverOpen = 200; // a level that says so

// From the panel's origin, in design units.
constexpr double StripTop = -360, StripWidth = 800, StripHeight = 400, StripPitch = 600;
constexpr double BeastHeight = StripTop + StripHeight / 2, ArrowX = 285;
constexpr Point BattlePlace{-235, -10}, InheritPlace{235, -65}, SealPlace{235, -10};
constexpr double BarHeight = 30, TableHeight = 128, FirstLine = 70, LinePitch = 37.5;
constexpr double LabelX = -258, ValueX = -72, LineHeight = 36, LineSize = 22;
constexpr double MealsHeight = 262, MealsPitch = 205;
constexpr double MealsLeftHeight = 296, MealsLeftWidth = 200;

constexpr double LevelUpScale = 0.6, LevelUpTime = 1.2;

// A beast in the strip.
class BeastView : public BaseView {
public:
    using BaseView::BaseView;

    // It grows into another form from some levels on.
    void changeBeastView()
    {
        disposeChildren();
        putImage("player_beast_foe_" + BeastObject::getALMS(config["beast"]) + "_" + config["beast"].text());
        if (config.as<BeastObject>()->isSeal())
            putImage("evo_lock");
    }

protected:
    void build() override
    {
        BaseView::build();
        changeBeastView();
    }
};

// With a colon behind it.
std::string nameOf(std::string_view attribute)
{
    std::string name = RareHandler::getAtuName(attribute);
    if (name.empty())
        name = RareHandler::getBaseAtuName(attribute);
    return !name.empty() ? name : std::string(attribute) + ":";
}

std::string bonusText(const BeastObject& beast)
{
    std::string text;
    const Value row = beast.itemConfig();
    row["buffStart"].each([&](std::string_view attribute, const Value& start) {
        if (attribute == "hp")
            return;
        const int grown = wholePart((beast.level() - 1) * row["buffGrow"][attribute].toNumber());
        text += nameOf(attribute) + std::to_string(start.toInt() + grown) + " ";
    });
    return text;
}

// Large sums are told in thousands.
std::string priceText(int price)
{
    return price < 10000 ? std::to_string(price) : std::to_string(price / 1000) + "k";
}

// Some worlds don't have the feature yet: then its level is out of reach.
bool isFeatureOpen(const char* levelSetting)
{
    if (DataModel::setting(levelSetting).toInt() < NeverOpen)
        return isOpen(levelSetting);
    stage().addMsgBoxWarnPanel("该功能暂未开放", Toast::Fading);
    return false;
}

} // namespace

void BeastPanel::build()
{
    BasePanel::build();
    _totalCount = DataModel::vipList[DataModel::userObject->vip()]["feedTime"].toInt();
    _ground = make<Backdrop>(
        *this, Backdrop::Style{.sets = {"fire_mainBG"}, .picture = "fire_mainBG", .shown = [this] { show(); }});
}

void BeastPanel::show()
{
    addStrip();
    // In front of the beasts: a grown one reaches up to the help icon.
    addHeader({.title = "title_beastDev", .frame = "", .help = "beastfeed", .helpX = -20, .leadsTo = "addTeamPanel"});
    addValues();
    addWays();
    if (_strip->scrollItem->dataList.empty())
        return; // nobody to feed
    addMeals();
    _up = PngBtn(BattlePlace.x, BattlePlace.y, "btn_upBeast_b", [this] { changeBattleBeast(true); });
    _down = PngBtn(BattlePlace.x, BattlePlace.y, "btn_downBeast_b", [this] { changeBattleBeast(false); });
    showBeast(0);
}

void BeastPanel::addStrip()
{
    const auto beasts = make<BaseChooser>(rowsOf<BeastView>(), StripPitch, 0);
    _strip = put(make<ScrollTargetPointContainer>(
                     beasts, StripWidth, StripHeight, Action(), [this](int place) { showBeast(place); }),
        0, StripTop);
    std::vector<Value> owned = BeastObject::owned();
    std::erase_if(owned, [](const Value& beast) { return beast["exp"].toInt() <= 0; });
    beasts->setData(std::move(owned));
    putImage("beast_arrow", ArrowX, BeastHeight);
    putImage("beast_arrow", -ArrowX, BeastHeight)->setScaleX(-1);
}

void BeastPanel::addValues()
{
    _progress = put(make<BeastBar>(), 0, BarHeight);
    putImage("beast_status", 0, TableHeight);
    double y = FirstLine;
    const auto addLine = [&](int label) {
        const auto putText = [&](const std::string& text, double x, double width) {
            return put(make<QuadText>(text, LineSize, White, width, LineHeight, "left"), x, y - LineHeight / 2);
        };
        putText(getText(label), LabelX, ValueX - LabelX);
        const auto value = putText("", ValueX, -LabelX - ValueX);
        y += LinePitch;
        return value;
    };
    _exp = addLine(Experience);
    _level = addLine(Level);
    _bonus = addLine(Bonus);
    _life = addLine(LifeBonus);
}

void BeastPanel::addMeals()
{
    using Meal = BeastController::Meal;
    const auto addMeal = [this](double x, PriceFrame::Money money, const char* price, const char* caption, Meal meal) {
        const auto frame = put(make<PriceFrame>(money), x, MealsHeight);
        frame->setPngBtn(0, PriceFrame::ButtonHeight, caption, [this, meal] { feed(meal); });
        frame->setPrice(DataModel::setting(price).toInt());
    };
    addMeal(-MealsPitch, PriceFrame::Silver, "feed_gold", "btn_normalFeed_a", Meal::Normal);
    addMeal(0, PriceFrame::Gems, "feed_gem", "btn_goldFeed_a", Meal::Rich);
    setPngBtn(MealsPitch, MealsHeight + PriceFrame::ButtonHeight, "btn_oneKeyFeed_a", [this] { feed(Meal::WholeDay); });
    putImage("skill_ninja_name", MealsPitch, MealsLeftHeight);
    _mealsLeft = put(make<QuadText>("", LineSize, White, MealsLeftWidth, LineHeight), MealsPitch - MealsLeftWidth / 2,
        MealsLeftHeight - LineHeight / 2);
}

// To the other things that beasts can do.
void BeastPanel::addWays()
{
    PngBtn(InheritPlace.x, InheritPlace.y, "btn_beastInherit_b", [] {
        if (isFeatureOpen("open_beastInheritLevel"))
            make<BeastController>()->initInherit();
    });
    PngBtn(SealPlace.x, SealPlace.y, "btn_beastStseal", [] {
        if (!isFeatureOpen("open_beastToNinja_level"))
            return;
        BeastSealNinjaPanel::ninjaContainer.clear();
        BeastSealNinjaPanel::beastSeal = 0;
        hub().open("beastSeal");
    });
}

Ref<BeastObject> BeastPanel::current() const
{
    return DataModel::roleBeastList[_current].as<BeastObject>();
}

// The strip may report a place beyond its end: that is its last beast.
void BeastPanel::showBeast(int place)
{
    const std::vector<Value>& beasts = _strip->scrollItem->dataList;
    if (beasts.empty())
        return;
    _current = beasts[std::clamp(place, 0, static_cast<int>(beasts.size()) - 1)]["beast"].text();
    refresh();
}

void BeastPanel::dataChanged(std::string_view what)
{
    if (!current())
        return; // there is nobody to feed
    if (what == "beastMeals" || what == "team" || what == "day")
        showGrown();
}

// Who has eaten may have another form by now.
void BeastPanel::showGrown()
{
    for (const auto& view : _strip->scrollItem->viewList)
        static_cast<BeastView&>(*view).changeBeastView();
    refresh();
}

void BeastPanel::refresh()
{
    const auto beast = current();
    const auto [level, rest] = walkLevels(DataModel::levelList, "beastExp", beast->exp);
    _progress->show(beast->expPro());
    _exp->setText(std::to_string(rest) + "/" + DataModel::levelList[level]["beastExp"].text());
    _level->setText(std::to_string(level));
    _bonus->setText(bonusText(*beast));
    _life->setText(std::to_string(beast->getPropsByAttr("hp")));
    _mealsLeft->setText(getText(MealsLeft) + std::to_string(mealsLeft()));
    showBattleButton(Value(_current).same(DataModel::userObject->beastId));
}

void BeastPanel::showBattleButton(bool isInBattle)
{
    _up->setVisible(!isInBattle);
    _down->setVisible(isInBattle);
}

void BeastPanel::changeBattleBeast(bool isUp)
{
    if (isUp && current()->isSeal()) {
        stage().addMsgboxPanel(getText(IsSealed), Box::Ok);
        return;
    }
    showBattleButton(isUp);
    const auto sending = make<BeastController>();
    sending->failed = whileAlive(this, [this] { refresh(); });
    if (isUp)
        sending->upBeast(_current);
    else
        sending->downBeast();
}

// --- Meals

void BeastPanel::feed(BeastController::Meal meal)
{
    if (mealsLeft() <= 0)
        stage().addMsgboxPanel(getText(NoMealsLeft), Box::Ok);
    else if (meal == BeastController::Meal::WholeDay)
        offerWholeDay();
    else
        sendMeal(_current, meal);
}

void BeastPanel::offerWholeDay()
{
    const int price = DataModel::setting("feed_gold").toInt() * mealsLeft();
    stage().addMsgboxPanel(
        "Whether the Consume " + priceText(price) + " Silver, Feeding " + std::to_string(mealsLeft()) + "times",
        Box::YesNo, whileAlive(this, [this] { sendMeal(_current, BeastController::Meal::WholeDay); }));
}

void BeastPanel::sendMeal(const std::string& beast, BeastController::Meal meal)
{
    const auto feeding = make<BeastController>();
    feeding->callback = whileAlive(this, [this](const Value& reply) { mealEaten(reply); });
    feeding->grow(beast, meal);
    addEffect();
}

// The meals of a whole day follow each other until the server says that there are no more. They are all for the same
// beast, also when the strip meanwhile comes to rest on another one.
void BeastPanel::mealEaten(const Value& reply)
{
    constexpr int goesOn = 2;
    const Value gain = reply["growInfo"];
    const auto fed = DataModel::roleBeastList[gain[0]].as<BeastObject>();
    if (!fed)
        return;
    showGrown();
    addEffect();
    const int before = walkLevels(DataModel::levelList, "beastExp", fed->exp - gain[1].toInt()).level;
    if (fed->level() > before)
        put(make<LevelUpContainer>(LevelUpScale, LevelUpScale, LevelUpTime), 0, BeastHeight);
    showGrowValue(gain[1].toInt(), gain[2].toNumber());
    if (gain[3].same(goesOn))
        sendMeal(fed->beast, BeastController::Meal::WholeDay);
}

void BeastPanel::addEffect()
{
    ParticleEffect(*this,
        Value::object({{"pex", "strong"}, {"png", "strong"}, {"posy", BeastHeight}, {"scaleX", 2}, {"scaleY", 2}}))
        .addEffect();
}

// The gain bursts out of the beast, with a faint echo, and shrinks away.
void BeastPanel::showGrowValue(int value, double textSize)
{
    const auto putNumber = [=, this](double scale) {
        const auto number = put(BattleField::getNumber(value, "heal"), 0, BeastHeight);
        number->setTouchable(false);
        number->setScale(scale * textSize);
        return number.get();
    };
    DisplayObject* const number = putNumber(12);
    const auto vanish = [=] { GameJuggler::zoom(number, 0.1, 0, 0, 1, [=] { number->dispose(); }); };
    const auto shrink = [=] { GameJuggler::zoom(number, 0.2, 6 * textSize, 6 * textSize, 1, vanish); };
    GameJuggler::zoom(number, 0.1, 7 * textSize, 7 * textSize, 1, whileAlive(this, [=] {
        DisplayObject* const echo = putNumber(2);
        echo->setAlpha(0.3);
        GameJuggler::zoom(echo, 0.3, 10 * textSize, 10 * textSize, 0.3, [=] { echo->dispose(); });
        GameJuggler::delay(number, 0.2, shrink);
    }));
}
