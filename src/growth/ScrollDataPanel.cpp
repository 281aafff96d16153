#include "growth/ScrollDataPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/ScrollObject.h"
#include "engine/display/Image.h"
#include "growth/ScrollController.h"
#include "growth/ScrollOppPanel.h"
#include "growth/SkillPlaces.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"
#include "toolkit/ScrollContainer.h"

namespace {

// From the panel's origin, in design units.
constexpr Point ButtonPlace{0, 265};
constexpr Point IconPlace{-225, -235};
constexpr Rectangle NameBox{-165, -282, 400, 44}, LevelBox{-165, -232, 400, 36};
constexpr Rectangle NowBox{-265, -182, 260, 34}, NextBox{10, -182, 260, 34};
constexpr Rectangle EffectTitle{-265, -140, 530, 28}, EffectBox{-265, -110, 530, 56};
constexpr Rectangle AboutTitle{-265, -48, 530, 28}, AboutBox{-265, -18, 530, 56};
constexpr Rectangle CountBox{-265, 46, 270, 30}, NoticeBox{50, 46, 215, 30};
constexpr double GridTop = 82, GridWidth = 560, GridHeight = 150, CellWidth = 270, CellHeight = 75;
constexpr Point BookPlace{0, 155};

// From the middle of a fragment's cell.
constexpr double PieceX = -75, PieceScale = 0.85, PlateX = 25;

constexpr Colour Yellow = 0xffe08a, Green = 0x00ff00;

enum Text {
    NextLevel = 10143,
    UseBook = 15104,
    JoinFragments = 15105,
    UseUniversal = 15106,
    TooFewFragments = 15107,
    Books = 15108,
    UniversalFragments = 15109,
    Effect = 17097,
    About = 17098,
    Notice = 17099
};

}

void ScrollDataPanel::build()
{
    BasePanel::build();
    addHeader({.title = "title_rouleau_info", .leave = goback});
    show();
}

void ScrollDataPanel::dataChanged(std::string_view what)
{
    if (what == "roleScrollList")
        show();
}

void ScrollDataPanel::show()
{
    if (_content)
        _content->dispose();
    _content = put(make<BaseSprite>());
    showSkill();
    if (ScrollObject::hasBook(_scroll))
        showBook();
    else
        showFragments();
    const bool isLearned = !DataModel::roleScrollList[_scroll].isNull();
    _content->setPngBtn(
        ButtonPlace.x, ButtonPlace.y, isLearned ? "btn_upgrade_a" : "btn_compound_a", [this] { upScroll(); });
}

void ScrollDataPanel::addLine(const std::string& text, const Rectangle& box, double size, Colour colour)
{
    _content->put(make<QuadText>(text, size, colour, box.width, box.height, "left"), box.x, box.y);
}

void ScrollDataPanel::showSkill()
{
    const Value skill = DataModel::skillList[_scroll];
    const int level = DataModel::roleScrollList[_scroll]["lv"].toInt();
    _content->putImage(skill["className"].text(), IconPlace.x, IconPlace.y);
    _content->putImage("com_frame_fg", IconPlace.x, IconPlace.y);
    addLine(skill["name"].text(), NameBox, 34);
    addLine("Lv " + std::to_string(level), LevelBox, 28, Yellow);

    if (skillValue(skill, level + 1) != 0) // else it only raises its owner's values, which its text tells
        showValues(skill, level);
    addLine(getText(Effect) + ":", EffectTitle, 24, Yellow);
    addLine(skill["info"].text(), EffectBox, 22);
    addLine(getText(About) + ":", AboutTitle, 24, Yellow);
    addLine(DataModel::setting("scroll_info").text(), AboutBox, 22);
}

void ScrollDataPanel::showValues(const Value& skill, int level)
{
    addLine(valueLabel(skill) + Value(level == 0 ? 0 : skillValue(skill, level)).text(), NowBox, 26);
    addLine(getText(NextLevel) + ": " + Value(skillValue(skill, level + 1)).text(), NextBox, 26, Green);
}

void ScrollDataPanel::showBook()
{
    const Value book = DataModel::roleItemList[DataModel::scrollList[_scroll]["itemId"]];
    addLine(getText(Books) + ": " + book["num"].text(), CountBox, 24);
    _content->put(frameOf(book["id"]), BookPlace.x, BookPlace.y);
}

void ScrollDataPanel::showFragments()
{
    const int universal = DataModel::roleScrollPathList[DataModel::setting("god_path_id")]["num"].toInt();
    addLine(getText(UniversalFragments) + ": " + std::to_string(universal), CountBox, 24);
    addLine(getText(Notice), NoticeBox, 20, Yellow);
    std::vector<Value> fragments;
    for (const auto& [id, num] : ScrollObject::getAllGrowPath(_scroll))
        fragments.push_back(Value::object({{"id", id}, {"num", num}, {"scroll", _scroll}}));
    const auto grid = make<CustomizeChooser>(rowsOf<ScrollDataView>(), CellWidth, CellHeight, 2);
    _content->put(make<ScrollContainer>(grid, GridWidth, GridHeight), 0, GridTop);
    grid->setData(std::move(fragments));
}

void ScrollDataPanel::upScroll()
{
    const auto ask
        = [](const std::string& question, Action yes) { stage().addMsgboxPanel(question, Box::YesNo, std::move(yes)); };
    const int lack = ScrollObject::lvUpScrollLack(_scroll);
    const auto compose = [scroll = _scroll, lack] { make<ScrollController>()->composeScroll(scroll, lack); };
    if (ScrollObject::hasBook(_scroll))
        ask(getText(UseBook), [scroll = _scroll] { make<ScrollController>()->eatSkillBook(scroll); });
    else if (lack == 0)
        ask(getText(JoinFragments), compose);
    else if (ScrollObject::canLvupScroll(_scroll))
        ask(getText(UseUniversal, Value::object({{"num", lack}})), compose);
    else
        stage().addMsgboxPanel(getText(TooFewFragments), Box::Ok);
}

void ScrollDataPanel::goback()
{
    const std::string from = std::exchange(fromScroll, FromList);
    if (from == "mainskill")
        hub().open("addHeroMainSkillPanel", fromHero);
    else if (from == "passiveskill" || from == "passiveskill2")
        hub().open(
            "addHeroPassiveSkillPanel", Value::object({{"hero", fromHero}, {"index", from == "passiveskill" ? 1 : 2}}));
    else
        hub().open("addScrollListPanel");
}

void ScrollDataView::build()
{
    BaseView::build();
    const Value id = config["id"];
    const auto tile = put(make<BaseSprite>());
    tile->putImage("scroll_view_bg", PlateX);
    tile->putImage(DataModel::scrollPathList[id]["show"].text(), PieceX)->setScale(PieceScale);
    tile->putImage("com_frame_fg", PieceX)->setScale(PieceScale);
    const std::string held = std::to_string(DataModel::roleScrollPathList[id]["num"].toInt());
    addListText(100, 34, PlateX - 45, -17, held + "/" + config["num"].text(), 26);
    onTap(*tile, [this, id] {
        ScrollOppPanel::curScroll = config["scroll"];
        make<ScrollController>()->initScrollOpp(id);
    });
}
