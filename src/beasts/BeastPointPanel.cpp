#include "beasts/BeastPointPanel.h"

#include "beasts/BeastController.h"
#include "beasts/BeastRow.h"
#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/ScrollContainer.h"

namespace {

constexpr int Question = 11068; // text
constexpr int Stages = 10;

// From the panel's origin, in design units.
constexpr Point AttackPlace{110, -330};
constexpr double ListTop = -290, ListWidth = 1000, ListHeight = 550;
constexpr Point RankingPlace{0, 10};
constexpr double RankingTop = -225, RankingWidth = 600, RankingHeight = 540, RankPitch = 65;

// From the middle of a row.
constexpr double EnterX = 220;
constexpr double MedalX = -240, NumberX = -262, FirstDigit = -228, DigitPitch = 22;
constexpr double NameX = -170, TimeX = 90, LineTop = -18, LineWidth = 190, LineHeight = 36, LineSize = 24;
constexpr int Medals = 3;

class BeastPointView : public BeastRow {
public:
    BeastPointView(int slot, const Value& stage, Action entered)
        : BeastRow(slot, stage, stage["id"].text()), _entered(std::move(entered))
    {
    }

protected:
    void build() override
    {
        BeastRow::build();
        if (config["isOpen"].isSet() && isWithinReach())
            addButton("list_enter", EnterX, _entered);
        else
            fade();
    }

private:
    const Action _entered;
};

// Who beat the beast, and how fast. The last row is an empty one.
class BeastTopView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        const int rank = config["index"].toInt();
        if (rank < 0)
            return;
        putImage("beast_killtop_bg");
        addRank(rank);
        addListText(LineWidth, LineHeight, NameX, LineTop, config["name"].text(), LineSize, White, "normal", "left");
        addListText(LineWidth, LineHeight, TimeX, LineTop, config["time"].text(), LineSize, White, "normal", "left");
    }

private:
    void addRank(int rank)
    {
        if (rank <= Medals) {
            putImage("beastTopNo_" + std::to_string(rank), MedalX);
            return;
        }
        putImage("beastTopNo", NumberX);
        double x = FirstDigit;
        for (const char digit : std::to_string(rank)) {
            putImage(std::string("beastTop_") + digit, x);
            x += DigitPitch;
        }
    }
};

} // namespace

void BeastPointPanel::build()
{
    ListPanel::build();
    addHeader({.title = "title_beast", .frame = "", .help = "beastbattle", .helpX = -20, .leadsTo = "addActivePanel"});
    putList(
        [this](int slot, const Value& stage) {
            return make<BeastPointView>(slot, stage, [this, stage] { getKillTop(stage["id"]); });
        },
        BeastRow::Height, ListTop, ListWidth, ListHeight);
    std::vector<Value> stages;
    for (int id = 1; id <= Stages; ++id)
        stages.push_back(DataModel::beastPointList[id]);
    _list->setData(std::move(stages));
}

// The list makes room for the ranking, and comes back when there is none.
void BeastPointPanel::getKillTop(const Value& stage)
{
    _list->doRemove();
    const auto bringBack = whileAlive(this, [this] {
        _list->refresh();
        _list->doInsert();
    });
    const auto asking = make<BeastController>();
    asking->callback = whileAlive(this, [this, bringBack](const Value& reply) {
        if (reply["top"].isNull())
            bringBack();
        else
            showKillTop(reply);
    });
    asking->failed = bringBack;
    asking->getKillTop(stage);
}

void BeastPointPanel::showKillTop(const Value& reply)
{
    _list->window->setVisible(false);
    putImage("beast_killer_top", RankingPlace.x, RankingPlace.y);
    const auto ranking = make<BaseChooser>(rowsOf<BeastTopView>(), 0, RankPitch);
    put(make<ScrollContainer>(ranking, RankingWidth, RankingHeight), 0, RankingTop);
    std::vector<Value> rows = reply["top"].items();
    rows.push_back(Value::object({{"index", -1}}));
    ranking->setData(std::move(rows));
    PngBtn(AttackPlace.x, AttackPlace.y, "btn_attack_c", [this, stage = reply["index"]] { askToFight(stage); });
}

void BeastPointPanel::askToFight(const Value& stage)
{
    ::stage().addMsgboxPanel(
        getText(Question, Value::object({{"num", 1}})), Box::YesNo, [stage] { make<BeastController>()->fight(stage); });
}
