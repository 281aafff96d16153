#include "toolkit/ScrollPanel.h"

#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"
#include "toolkit/RareHandler.h"
#include "toolkit/ScrollContainer.h"

namespace {

// All in design units.
constexpr double HeroPitch = 125;
constexpr int HeroesOnPage = 4;
constexpr double WindowWidth = 500;
constexpr double WindowHeight = 110, SelectWindowHeight = 300;
constexpr double WindowTop = -60;
constexpr double RestingPlace = 240;
constexpr double LeftArrow = -270, RightArrow = 285;
constexpr double SelectLeftArrow = -220, SelectRightArrow = 260;
constexpr Point Footer{160, 65};

constexpr Point HeroPlace{-220, -45}; // of a row's picture; the rest is seen from there
constexpr Point ChooseMark{45, 45};
constexpr Point Portrait{-6, -13};
constexpr Point LevelPlate{-20, 5}, Level{-12, 3}; // leaves room for the mark of the team
constexpr Point NamePlate{-1, 59};
constexpr Rectangle Name{0, 60, 90, 36}; // longer names shrink to two lines
constexpr Point InTeamMark{50, 0};
constexpr double TextSize = 22;
constexpr Colour LevelColour = 0xfff68f;

} // namespace

void ScrollHeroView::build()
{
    BaseView::build();
    _hero = put(make<BaseSprite>(), HeroPlace.x, HeroPlace.y);
    const auto add = [this](const std::string& picture, Point place = {}) {
        _hero->put(GameAssetManager::getIMG(picture, false, false), place.x, place.y);
    };
    add("scroll_frame_bg");
    add("scroll_frame_" + rarity());
    _hero_choose = _hero->putImage("scroll_choose_fg", ChooseMark.x, ChooseMark.y);
    showChoose(config["isChoose"].truthy());
    add("scroll_hero_" + portrait(), Portrait);
    add("scroll_name_bg", LevelPlate); // named the other way round
    add("scroll_lv_bg", NamePlate);
    _hero->put(make<QuadText>(config["name"].text(), TextSize, White, Name.width, Name.height), Name.x, Name.y);
    _hero->put(make<QuadText>("Lv" + config["level"].text(), TextSize, LevelColour, 100, 30, "left"), Level.x, Level.y);
}

std::string ScrollHeroView::rarity() const
{
    return RareHandler::getCardItemRareSmall(
        config["card_id"], config["evo_level"].toInt(), config["break_level"].toInt());
}

std::string ScrollHeroView::portrait() const
{
    return CardObject::cardShowSkin(config["card_id"], config["evo_level"].toInt(), config["curSkin"].toInt());
}

void ScrollHeroView::addInTeamImage()
{
    if (config["place"].toInt() > -1)
        _hero->put(GameAssetManager::getIMG("scroll_in_team", false, false), InTeamMark.x, InTeamMark.y);
}

void ScrollHeroView::showChoose(bool value)
{
    _hero_choose->setVisible(value);
}

void ScrollChooseHeroView::build()
{
    ScrollHeroView::build();
    addInTeamImage();
    onTap(*this, [this] {
        if (!config["isChoose"].truthy())
            _picked(*this);
    });
}

BaseChooser::Maker heroRows(ScrollChooseHeroView::Picked picked)
{
    return [picked = std::move(picked)](int slot, const Value& config) -> Ref<BaseView> {
        return make<ScrollChooseHeroView>(slot, config, picked);
    };
}

Ref<CardObject> ScrollPanel::curHero()
{
    return DataModel::roleCardList[curHeroId].as<CardObject>();
}

ScrollPanel::ScrollPanel(BaseChooser::Maker view, double x, double y, bool vAlign, bool isSelectPanel)
    : BasePanel(x, y, vAlign), _view(std::move(view)), _isSelectPanel(isSelectPanel)
{
}

void ScrollPanel::build()
{
    BasePanel::build();
    if (!_isSelectPanel)
        putImage("frame_scroll");
    const auto left
        = put(make<GameSwitch>("mainArrow_c", "mainArrow_g", true), _isSelectPanel ? SelectLeftArrow : LeftArrow);
    const auto right
        = put(make<GameSwitch>("mainArrow_c", "mainArrow_g"), _isSelectPanel ? SelectRightArrow : RightArrow);
    _scrollChooser = make<BaseChooser>(_view, HeroPitch, 0);
    _scrollChooser->maxPageItem = HeroesOnPage;
    _scrollContainer = put(make<ScrollTargetHeroContainer>(
                               _scrollChooser, WindowWidth, _isSelectPanel ? SelectWindowHeight : WindowHeight),
        0, WindowTop);
    _scrollContainer->setCorrect(RestingPlace);
    _scrollContainer->itemWidth *= HeroesOnPage; // it turns whole pages
    _scrollContainer->setRLSwitch(right, left, true);
    if (!_isSelectPanel)
        put(Ref<GamePageInfo>(&_scrollChooser->setPageInfo()), Footer.x, Footer.y);
}

void ScrollPanel::setItems(const Value& itemList)
{
    auto heroes = itemList.items();
    sortRows(heroes,
        {{"place", SortBy::TextDown}, {"sort_priority", SortBy::TextDown}, {"card_id", SortBy::Number},
            {"level", SortBy::TextDown}});
    const std::string count = std::to_string(heroes.size());
    _scrollChooser->setData(std::move(heroes));
    if (_isSelectPanel)
        return;
    const int capacity = DataModel::userObject->getCardCount();
    _scrollChooser->pageInfoSprite->setItemsText(count + '/' + std::to_string(capacity));
}

void ScrollPanel::refreshChooser(const BaseView*)
{
    _scrollChooser->refresh();
}

void ScrollPanel::canMove()
{
    _scrollContainer->isAllowMove = true;
}

// A new screen marks its hero while it is built. The main screen then unmarks all heroes, for the sake
// of whatever the screen before has marked, and only after that shows the new one. Its rows may have
// been drawn with the marks of both.
void ScrollChoosePannel::build()
{
    ScrollPanel::build();
    on(DisplayEvent::AddedToStage, [this] {
        choose(_chosen);
        _scrollChooser->refresh();
    });
}

void ScrollChoosePannel::choose(const Value& card)
{
    if (!_chosen.isNull())
        _chosen.set("isChoose", false);
    _chosen = card;
    if (!_chosen.isNull())
        _chosen.set("isChoose", true);
}

void ScrollChoosePannel::refreshChooser(const BaseView* row)
{
    if (row) {
        if (row->config.same(_chosen))
            return;
        choose(row->config);
        curHeroId = _chosen["id"].text();
        _scrollChooser->refresh();
        return;
    }
    choose(DataModel::roleCardList[curHeroId]);
    const auto& heroes = _scrollChooser->dataList;
    const auto found = std::ranges::find_if(heroes, [this](const Value& hero) { return hero.same(_chosen); });
    _scrollChooser->setPage(found == heroes.end() ? 0 : static_cast<int>(found - heroes.begin()) / HeroesOnPage);
}
