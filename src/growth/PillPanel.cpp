#include "growth/PillPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "engine/display/Image.h"
#include "growth/PillController.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameButton.h"
#include "toolkit/ParticleEffect.h"
#include "toolkit/QuadText.h"
#include "toolkit/RareHandler.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/ScrollPanel.h"

namespace {

enum Text { Hint = 17063, Place = 10068, Progress = 10069, NotYet = 10117, LevelTooLow = 10118 };

constexpr const char* attributes[] = {"ninja", "body", "magic", "energy", "intel"};
constexpr int PillsInBag = 5; // the tab of the bag that holds them

// From the panel's origin, in design units.
constexpr double TabsHeight = -190, TabPitch = 118;
constexpr double GridTop = -155, GridHeight = 372, GridWidth = 600, SignsX = -255;
constexpr double RowPitch = 62, CellPitch = 60, FirstCell = -195;
constexpr int Signs = 6, CellsInRow = 8; // rows with a painted sign; longer rows stand closer
constexpr double SumHeight = 252, ProgressHeight = 310, HintHeight = 358;
constexpr double LineWidth = 500, LineHeight = 36, LineSize = 28, HintSize = 22;

// From the middle of a cell.
constexpr Point PlusPlace{-18, -18};
constexpr double EatenScale = 0.75, WorthWidth = 56, WorthHeight = 28, WorthTop = 2, WorthSize = 24;
constexpr double SparkleX = -40;

int playerLevel()
{
    return DataModel::userObject->level;
}

} // namespace

// A cell of the grid.
class PillView : public BaseSprite {
public:
    explicit PillView(const PillModel& pill) : pill(pill), item(pill.pillItem()) { }

    const PillModel pill;
    const Value item;

    bool isEaten() const { return pill.info >= 0; }
    bool isOpen() const { return !item.isNull() && playerLevel() >= item["heroLv"].toInt(); }
    bool canBeEaten() const
    {
        return isOpen() && pill.isCanClick && DataModel::roleItemList[item["id"]]["num"].toInt() > 0;
    }

    void sparkle(Action then)
    {
        ParticleEffect(
            *this, Value::object({{"pex", "strong"}, {"png", "strong"}, {"posx", SparkleX}}), std::move(then))
            .addEffect();
    }

protected:
    void build() override
    {
        BaseSprite::build();
        if (!isEaten()) {
            putImage("pill_" + pill.type + (isOpen() ? "_bottom" : "_close"));
            if (canBeEaten())
                putImage("pill_+", PlusPlace.x, PlusPlace.y);
            return;
        }
        putImage("pill_bottom");
        putImage(item["className"].text())->setScale(EatenScale);
        const std::string worth = "+" + std::to_string(pill.info);
        const auto putWorth = [&](Colour colour, double shift) {
            put(make<QuadText>(worth, WorthSize, colour, WorthWidth, WorthHeight, "right"), shift - WorthWidth / 2,
                shift + WorthTop);
        };
        putWorth(Black, 1);
        putWorth(White, 0);
    }
};

namespace {

// A row of the grid.
class PillBranchChooser : public BaseView {
public:
    using Tapped = std::function<void(PillView& cell)>;

    PillBranchChooser(int dataIndex, const Value& quality, const std::vector<PillModel>& pills, Tapped tapped)
        : BaseView(dataIndex, quality), _pills(pills), _tapped(std::move(tapped))
    {
    }

protected:
    void build() override
    {
        BaseView::build();
        if (dataIndex == 0) // the signs of all rows, which scroll along
            putImage("pill_left", SignsX, (GridHeight - RowPitch) / 2);
        else if (dataIndex >= Signs)
            put(make<QuadText>(config.text(), LineSize, White, RowPitch, LineHeight), SignsX - RowPitch / 2,
                -LineHeight / 2);
        const double pitch = CellPitch * std::min(1.0, (CellsInRow - 1.0) / (std::ssize(_pills) - 1));
        for (const PillModel& pill : _pills) {
            const auto cell = put(make<PillView>(pill), FirstCell + (pill.colum - 1) * pitch);
            if (!cell->isEaten())
                onTap(*cell, [this, cell = cell.get()] { _tapped(*cell); });
        }
    }

private:
    const std::vector<PillModel> _pills;
    const Tapped _tapped;
};

} // namespace

void PillPanel::build()
{
    BasePanel::build();
    addHeader({.title = "title_pill", .help = "pill", .helpX = -20, .leadsTo = "addNinjaPanel"});
    _grid = make<BaseChooser>(
        [this](int slot, const Value& quality) {
            return make<PillBranchChooser>(slot, quality, _pills[slot], [this](PillView& cell) { eatPill(cell); });
        },
        0, RowPitch);
    put(make<ScrollContainer>(_grid, GridWidth, GridHeight), 0, GridTop);
    const auto putLine = [this](double y, const std::string& text, double size) {
        return put(make<QuadText>(text, size, White, LineWidth, LineHeight), -LineWidth / 2, y - LineHeight / 2);
    };
    putImage("msgbox_warn", 0, SumHeight);
    putImage("msgbox_warn", 0, ProgressHeight);
    _sum = putLine(SumHeight, "", LineSize);
    _progress = putLine(ProgressHeight, "", LineSize);
    putLine(HintHeight, getText(Hint), HintSize);
    addTabs();
    chooseTab(_attribute.empty() ? attributes[0] : _attribute);
}

Value PillPanel::shownNow(const Value&) const
{
    return Value::object({{"hero", ScrollPanel::curHeroId}, {"attribute", _attribute}});
}

void PillPanel::addTabs()
{
    double x = -TabPitch * (std::size(attributes) - 1) / 2;
    for (const std::string attribute : attributes) {
        PngBtn(x, TabsHeight, "btn_pill_" + attribute, [this, attribute] { chooseTab(attribute); });
        x += TabPitch;
    }
    _chosenTab = putImage("pill_choose", 0, TabsHeight);
    _chosenTab->setTouchable(false);
}

void PillPanel::chooseTab(const std::string& attribute)
{
    _attribute = attribute;
    const auto place = std::ranges::find(attributes, attribute) - std::begin(attributes);
    _chosenTab->setX((place - (std::ssize(attributes) - 1) / 2.0) * TabPitch * design().scale);
    update();
}

void PillPanel::update()
{
    const auto hero = ScrollPanel::curHero();
    if (!hero)
        return;
    _pills = hero->pillModel->getPillArray(_attribute);
    std::vector<Value> qualities;
    for (const auto& row : _pills)
        qualities.emplace_back(row.front().quality());
    _grid->setData(std::move(qualities));
    _grid->setTouchable(true);

    const int sum = hero->pillModel->getValueByAttr(_attribute), all = hero->pillModel->totalValue;
    _sum->setText(RareHandler::getBaseAtuName(_attribute) + "  +" + std::to_string(sum));
    _progress->setText(getText(Progress) + std::to_string(all > 0 ? sum * 100 / all : 0) + "%");
}

void PillPanel::eatPill(PillView& cell)
{
    const Value item = cell.item;
    if (!cell.canBeEaten()) {
        if (const Value level = item["heroLv"]; playerLevel() < level.toInt())
            stage().addMsgboxPanel(getText(LevelTooLow, Value::object({{"lv", level}})), Box::Ok);
        else
            stage().addMsgboxPanel(getText(NotYet), Box::GoToOrClose, [] { hub().open("addBagPanel", PillsInBag); });
        return;
    }
    const std::string question = ScrollPanel::curHero()->name + "\n"
        + getText(Place, Value::object({{"num", cell.pill.colum}})) + item["name"].text() + "\n"
        + RareHandler::getBaseAtuName(_attribute) + " +" + std::to_string(cell.pill.worth);
    stage().addMsgboxPanel(question, Box::YesNo, whileAlive(&cell, [this, &cell, item] {
        const auto pills = make<PillController>();
        pills->callback = whileAlive(&cell, [this, &cell] {
            _grid->setTouchable(false); // until it is filled anew, also by another tab
            cell.sparkle([this] { update(); });
        });
        pills->eat(ScrollPanel::curHeroId, item);
    }));
}
