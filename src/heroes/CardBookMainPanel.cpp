#include "heroes/CardBookMainPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/display/Image.h"
#include "heroes/CardBookController.h"
#include "hub/Backdrop.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"
#include "toolkit/ScrollContainer.h"

#include <numbers>

namespace {

// All in design units. From the panel's origin:
constexpr Point StripPlace{0, 325};
constexpr double SetsTop = -190, SetsWidth = 580, SetsHeight = 410, SetWidth = 140, SetHeight = 172;
constexpr double UpArrow = -205, DownArrow = 235;
constexpr Point BoardPlace{0, 15};

// From the middle of the board, an open book with fields for what stands in it:
constexpr Rectangle NameBox{-260, -201, 514, 48}, InfoBox{18, -127, 238, 300};
constexpr double NameSize = 30, InfoSize = 24;
constexpr Point HeroesTop{-139, -132};
constexpr double HeroesWidth = 258, HeroesHeight = 316, HeroPitch = 84, HeroHeight = 100, HeroScale = 0.88;
constexpr int HeroesInLine = 3, SetsInLine = 4;
constexpr Point ActionPlace{137, 150};

// From the middle of a row of the strip:
constexpr double BookX = -175;
constexpr Point BookPlate{0, 34};
constexpr Rectangle BookName{-43, 18, 86, 32};
constexpr double BookNameSize = 20, CoverScale = 0.92;

class CardBookListView : public BaseView {
public:
    CardBookListView(int slot, Value book, Action picked) : BaseView(slot, std::move(book)), _picked(std::move(picked))
    {
    }

protected:
    void build() override
    {
        BaseView::build();
        const auto book = put(make<BaseSprite>(), BookX);
        if (config["id"].same(CardBookScrollPanel::curID))
            book->putImage("scroll_choose_fg");
        book->putImage(config["className"].text())->setScale(CoverScale);
        book->putImage("scroll_frame_fg");
        book->putImage("scroll_lv_bg", BookPlate.x, BookPlate.y);
        book->put(make<QuadText>(config["name"].text(), BookNameSize, White, BookName.width, BookName.height),
            BookName.x, BookName.y);
        onTap(*this, [this] {
            if (config["id"].same(CardBookScrollPanel::curID))
                return;
            CardBookScrollPanel::curID = config["id"].text();
            _picked();
        });
    }

private:
    Action _picked;
};

// A set, by its cover.
class CardBookView : public BaseView {
public:
    CardBookView(int slot, Value set, Action picked) : BaseView(slot, std::move(set)), _picked(std::move(picked)) { }

protected:
    void build() override
    {
        BaseView::build();
        putImage(config["className"].text());
        onTap(*this, _picked);
    }

private:
    Action _picked;
};

// A hero whom a set asks for: `id`, `evo`, and whether the player has him. Who is missing stands in the dark.
class CardBookInfoView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        const Value hero = Value::object({{"card_id", config["id"]}, {"evo_level", config["evo"]}});
        const auto frame = put(heroFrame(hero, HeroFrame::Large));
        frame->setScale(HeroScale);
        if (!config["hasCard"].truthy())
            frame->darken();
    }
};

bool owns(const Value& hero, const Value& evolution)
{
    bool found = false;
    DataModel::roleCardList.each([&](std::string_view, const Value& card) {
        found |= card["card_id"].same(hero) && card["evo_level"].toInt() >= evolution.toInt();
    });
    return found;
}

} // namespace

// --- The strip

CardBookScrollPanel::CardBookScrollPanel(Action picked, double x, double y)
    : ScrollPanel([picked = std::move(picked)](int slot,
                      const Value& book) -> Ref<BaseView> { return make<CardBookListView>(slot, book, picked); },
        x, y)
{
}

void CardBookScrollPanel::build()
{
    ScrollPanel::build();
    _scrollChooser->pageInfoSprite->setVisible(false);
    _scrollChooser->setData(DataModel::cardBookList);
}

// --- The screen

void CardBookMainPanel::build()
{
    BasePanel::build();
    _ground = make<Backdrop>(
        *this, Backdrop::Style{.sets = {"cardbook", "family_bg"}, .picture = "family_bg", .shown = [this] { show(); }});
}

void CardBookMainPanel::show()
{
    addHeader({.title = "title_cardBook", .leave = [this] { leave(); }});
    _books = make<CardBookScrollPanel>([this] { refresh(); }, StripPlace.x, StripPlace.y);
    addChild(_books);
    _sets = put(make<BaseSprite>());
    _info = put(make<BaseSprite>());
    refresh();
}

void CardBookMainPanel::refresh()
{
    Value book = DataModel::cardBookList[CardBookScrollPanel::curID];
    if (book.isNull() && !DataModel::cardBookList.empty()) {
        book = DataModel::cardBookList.items().front();
        CardBookScrollPanel::curID = book["id"].text();
    }
    _books->refreshChooser();
    _info->disposeChildren();
    _sets->disposeChildren();
    _sets->setVisible(true);

    std::vector<Value> sets;
    for (const Value& id : book["cardbooklist"].items())
        sets.push_back(DataModel::cardBookInfoList[id]);
    const auto cell = [this](int slot, const Value& set) -> Ref<BaseView> {
        return make<CardBookView>(slot, set, [this, set] { updateCardBookInfo(set); });
    };
    const auto grid = make<CustomizeChooser>(cell, SetWidth, SetHeight, SetsInLine);
    grid->setData(std::move(sets));
    _sets->put(make<ScrollContainer>(grid, SetsWidth, SetsHeight), 0, SetsTop);
    for (const double y : {UpArrow, DownArrow})
        _sets->putImage("pveArrow_c", 0, y)->setRotation(std::numbers::pi / (y < 0 ? -2 : 2));
}

void CardBookMainPanel::updateCardBookInfo(const Value& set)
{
    if (set["cards"].empty())
        return;
    _sets->setVisible(false);
    _info->disposeChildren();
    const auto board = _info->put(make<BaseSprite>(), BoardPlace.x, BoardPlace.y);
    board->putImage("cb_info_bg");
    board->put(
        make<QuadText>(set["name"].text(), NameSize, White, NameBox.width, NameBox.height), NameBox.x, NameBox.y);
    board->put(make<QuadText>(set["info"].text(), InfoSize, White, InfoBox.width, InfoBox.height, "left", "top"),
        InfoBox.x, InfoBox.y);

    std::vector<Value> heroes;
    bool isComplete = true;
    set["cards"].each([&](std::string_view id, const Value& evolution) {
        const bool isOwned = owns(id, evolution);
        isComplete &= isOwned;
        heroes.push_back(Value::object({{"id", id}, {"evo", evolution}, {"hasCard", isOwned}}));
    });
    const auto grid = make<CustomizeChooser>(rowsOf<CardBookInfoView>(), HeroPitch, HeroHeight, HeroesInLine);
    grid->setData(std::move(heroes));
    board->put(make<ScrollContainer>(grid, HeroesWidth, HeroesHeight), HeroesTop.x, HeroesTop.y);
    if (isComplete)
        showAction(*board, set["id"], DataModel::roleCardBook[set["id"]]["state"].isSet());
}

void CardBookMainPanel::showAction(BaseSprite& board, const Value& set, bool isOn)
{
    if (_action)
        _action->dispose();
    const std::string action = isOn ? "close" : "open";
    _action = board.setBtn(ActionPlace.x, ActionPlace.y, "cb_btn_" + action, [this, &board, set, action] {
        const auto controller = make<CardBookController>();
        controller->callback = whileAlive(
            &board, [this, &board, set](const Value& reply) { showAction(board, set, reply["res"].isSet()); });
        controller->cardBookGroupAction(Value::object({{"id", set}, {"action", action}}));
    });
}

void CardBookMainPanel::leave()
{
    if (_sets->visible()) {
        hub().open("addMainPanel");
        return;
    }
    _info->disposeChildren();
    _sets->setVisible(true);
}
