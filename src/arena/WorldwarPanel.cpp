#include "arena/WorldwarPanel.h"

#include "arena/WorldwarController.h"
#include "arena/worldwarResultPanle.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/data/SortRows.h"
#include "engine/data/WholeNumber.h"
#include "engine/display/Image.h"
#include "hub/Backdrop.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

enum Text {
    ChooseGuard = 10154,
    Price = 10164,
    Score = 10178,
    MoreAttack = 17018,
    MoreDefence = 17019,
    MoreLife = 17020,
    MoreEnergy = 17021,
};

struct Guard {
    const char* kind;
    int worth; // times the score of the floor
};
constexpr Guard Guards[] = {{"A", 3}, {"B", 2}, {"C", 1}};

// From the panel's origin, in design units.
constexpr Point TitlePlace{-180, -330}, ExitPlace{250, -330}, RankingPlace{140, -330}, JumpPlace{15, -330};
constexpr double BoardHeight = -200, CaptionHeight = -83, GuardsTop = -68, GuardPitch = 130;
constexpr double OffersTop = -302, OfferPitch = 140, PurseHeight = 287;

// The fields of the floor's board, from its middle.
constexpr Rectangle FloorField{-204, -70, 101, 25}, BestField{-16, -70, 89, 25}, RewardField{212, -70, 63, 25};
constexpr Rectangle TotalField{-204, -22, 179, 25}, ScoreField{112, -22, 163, 25};
constexpr Rectangle FirstBlessing{-224, 36, 73, 27};
constexpr double BlessingPitch = 142;
// Those of the strip below the offers.
constexpr Rectangle PurseField{-196, -14, 80, 28}, FirstPurseBlessing{-62, -14, 62, 28};
constexpr double PurseBlessingPitch = 102;
constexpr double FieldSize = 22;

constexpr struct {
    const char* kind;
    Text effect;
} Blessings[] = {{"atk", MoreAttack}, {"def", MoreDefence}, {"hp", MoreLife}, {"mp", MoreEnergy}};

// From the middle of a row.
constexpr double PortraitX = -230, StrengthX = -120, LetterX = -45, LabelX = -170, BonusX = 232;
constexpr double TakeX = 205, LineWidth = 300, LineHeight = 44, LineSize = 36, ScoreSize = 46;
constexpr Colour TooDear = 0x808080;

// Blessings that the player must choose from before he can go on.
bool hasOffers()
{
    return !WorldwarController::roleData["buff"].empty();
}

std::string percent(const Value& part)
{
    return std::to_string(wholePart(part.toNumber() * 100)) + "%";
}

Ref<QuadText> putField(BaseSprite& board, const Rectangle& field, const std::string& text = "0")
{
    return board.put(make<QuadText>(text, FieldSize, White, field.width, field.height), field.x, field.y);
}

// One for each blessing, side by side.
std::vector<Ref<QuadText>> putBlessings(BaseSprite& board, Rectangle field, double pitch)
{
    std::vector<Ref<QuadText>> texts;
    for (std::size_t i = 0; i < std::size(Blessings); ++i, field.x += pitch)
        texts.push_back(putField(board, field));
    return texts;
}

// One of the three guards of a floor. A tap on his row starts the fight.
class WarldwarBossView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        const std::string kind = config["type"].text();
        putImage("arean_bg");
        put(heroFrame(Value::object({{"card_id", config["hero"]}}), HeroFrame::Large, OnTap::Nothing), PortraitX);
        putImage("worldwar_level", StrengthX, -30);
        putImage("worldwar_" + kind, LetterX, -30);
        addShadowedText(LineWidth, LineHeight, LabelX, 0, getText(Score) + "X" + config["worth"].text(), ScoreSize);
        const Value run = WorldwarController::roleData["worldwar"];
        if (run["randKey"].isSet() && run["randIndex"].same(config["worth"]))
            put(frameOf(run["randKey"], OnTap::Nothing), BonusX);
        onTap(*this, [kind] { make<WorldwarController>()->fightStatr(kind); });
    }
};

// A blessing on offer.
class WorldwarChooseView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        const Value kind = config["type"], size = config["Use"];
        const bool isFree = WorldwarController::roleData["free"].isSet();
        putImage("arean_bg");
        setFremeB("worldwar_buff_" + kind.text(), PortraitX, 0)->heroImageBig();
        addShadowedText(
            LineWidth, LineHeight, LabelX, -LineHeight, getText(Price) + (isFree ? "0" : size.text()), LineSize);
        addShadowedText(LineWidth, LineHeight, LabelX, 0, effect(kind) + size.text() + "%", LineSize);
        const auto take = PngBtn(
            TakeX, 0, "btn_worldwor_choose", [kind, size] { make<WorldwarController>()->chooseHero(kind, size); });
        if (!isFree && DataModel::gameUserObject->worldwar_scroce < size.toInt()) {
            take->setTint(TooDear);
            take->setTouchable(false);
        }
    }

private:
    static std::string effect(const Value& kind)
    {
        for (const auto& blessing : Blessings)
            if (kind.same(blessing.kind))
                return getText(blessing.effect);
        return "";
    }
};

}

void WorldwarPanel::build()
{
    BasePanel::build();
    showWith({"worldwarBG"}, [this] { show(); });
}

void WorldwarPanel::show()
{
    _exit = setBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addActivePanel"); });
    _ranking
        = setBtn(RankingPlace.x, RankingPlace.y, "btn_worldwar_rank", [] { make<WorldwarController>()->getRank(); });
    if (hasOffers())
        addChoosePanel();
    else
        addMainPanel();
}

void WorldwarPanel::dataChanged(std::string_view what)
{
    if (what == "worldwar") {
        _isOnFloor ? updateData() : addMainPanel();
    } else if (what == "worldwarResult") {
        if (!WorldwarController::roleData["awardShow"].empty())
            addAccountPanel(WorldwarController::roleData);
        addResultPanel();
    }
}

// Replaces one view by the other, beneath the buttons and whatever lies over the screen.
BaseSprite& WorldwarPanel::changeView(bool isFloor, const char* plate, const char* title)
{
    if (_ground)
        std::exchange(_ground, nullptr)->dispose();
    if (_view)
        _view->dispose();
    _view = make<BaseSprite>();
    addChildAt(_view, 0);
    _view->putImage(plate, TitlePlace.x, TitlePlace.y);
    _view->putImage(title, TitlePlace.x, TitlePlace.y);
    _isOnFloor = isFloor;
    _exit->setVisible(isFloor);
    _ranking->setVisible(isFloor);
    return *_view;
}

// --- The floor

void WorldwarPanel::addMainPanel()
{
    BaseSprite& view = changeView(true, "title_d", "title_worldwar");
    _ground = make<Backdrop>(view, Backdrop::Style{.sets = {"fire_mainBG"}, .picture = "fire_mainBG"});
    addFigures(view);
    view.putImage("worldwor_top", 0, CaptionHeight);
    view.put(make<QuadText>(getText(ChooseGuard), 26, White, 400, 40), -200, CaptionHeight - 20);
    const Value run = WorldwarController::roleData["worldwar"];
    view.putImage("worldwar_jump", JumpPlace.x, JumpPlace.y)
        ->setVisible(run["maxlevel"].toInt() > run["curlevel"].toInt());
    _guards = view.put(make<BaseChooser>(rowsOf<WarldwarBossView>(), 0, GuardPitch), 0, GuardsTop);
    updateData();
}

void WorldwarPanel::addFigures(BaseSprite& view)
{
    const auto board = view.put(make<BaseSprite>(), 0, BoardHeight);
    board->putImage("worldwar_info");
    _floor = putField(*board, FloorField);
    _best = putField(*board, BestField);
    _rewardIn = putField(*board, RewardField);
    _total = putField(*board, TotalField);
    _score = putField(*board, ScoreField);
    _blessings = putBlessings(*board, FirstBlessing, BlessingPitch);
}

void WorldwarPanel::updateData()
{
    const Value run = WorldwarController::roleData["worldwar"];
    std::vector<Value> guards;
    for (const auto& [kind, worth] : Guards)
        if (const Value guard = DataModel::worldwarBoss[run["boss"][kind]]; !guard.isNull())
            guards.push_back(Value::object({{"hero", guard["armys"][0]}, {"type", kind}, {"worth", worth}}));
    _guards->setData(std::move(guards));

    _floor->setText(std::to_string(run["curlevel"].toInt()));
    _best->setText(std::to_string(run["maxlevel"].toInt()));
    _rewardIn->setText(std::to_string(WorldwarController::floorsLeft(WorldwarController::ToRewards)));
    _total->setText(std::to_string(run["totalscroce"].toInt()));
    _score->setText(std::to_string(run["scroce"].toInt()));
    for (std::size_t i = 0; i < _blessings.size(); ++i)
        if (const Value part = run["buff"][Blessings[i].kind]; !part.isNull())
            _blessings[i]->setText(percent(part));
    if (hasOffers())
        addChoosePanel();
}

// --- The blessings

void WorldwarPanel::addChoosePanel()
{
    BaseSprite& view = changeView(false, "title_c", "title_chooseLeader");
    const auto purse = view.put(make<BaseSprite>(), 0, PurseHeight);
    purse->putImage("warldwar_gxbg");
    const Value run = WorldwarController::roleData["worldwar"];
    putField(*purse, PurseField, std::to_string(run["scroce"].toInt()));
    const auto blessings = putBlessings(*purse, FirstPurseBlessing, PurseBlessingPitch);
    for (std::size_t i = 0; i < blessings.size(); ++i)
        blessings[i]->setText(percent(run["buff"][Blessings[i].kind]));

    std::vector<Value> offers;
    WorldwarController::roleData["buff"].each([&](std::string_view kind, const Value& size) {
        offers.push_back(Value::object({{"type", kind}, {"Use", size}}));
    });
    sortRows(offers, {{"Use", SortBy::Number}});
    view.put(make<BaseChooser>(rowsOf<WorldwarChooseView>(), 0, OfferPitch), 0, OffersTop)->setData(std::move(offers));
}

// --- After a fight

void WorldwarPanel::addResultPanel()
{
    const Action replay
        = [this] { stage().addPlayer(WorldwarController::roleData, whileAlive(this, [this] { addResultPanel(); })); };
    make<worldwarResultPanle>(replay)->showOver(*this);
}

void WorldwarPanel::addAccountPanel(const Value& fight)
{
    make<worldwarAccountPanel>(fight)->showOver(*this);
}
