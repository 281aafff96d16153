#include "heroes/NinjaPanel.h"

#include "core/DataModel.h"
#include "core/FusionCard.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TeamScore.h"
#include "core/Teams.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "engine/data/WholeNumber.h"
#include "engine/display/Image.h"
#include "heroes/HeroStar.h"
#include "hub/EntryPoints.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

#include <algorithm>
#include <set>

namespace {

enum Text { NoFurtherForm = 10063, StandsInATeam = 19141 };

// From the panel's origin, in design units.
constexpr Point ChartPlace{132, -72}, ChartCaption{132, -226};
constexpr double StarRise = 7; // from the middle of the chart's picture to that of the chart
constexpr double StarAlpha = 0.8;
constexpr Point LifeCaption{-238, 72}, PowerCaption{30, 72};
constexpr double FigureGap = 58, FigureWidth = 190, FigureSize = 26, LineHeight = 32;
constexpr double FirstRow = 128, RowPitch = 64, ColumnPitch = 190;
constexpr int ButtonsInRow = 3;
constexpr Point LooksPlace{-264, -150}, SummonPlace{-264, -60};
constexpr double SideScale = 0.72;

// The numbers stand below the names on the chart, seen from its middle.
struct Corner {
    const char* key;
    Point place;
    double (*valueOf)(const CardObject& hero);
};
const Corner Corners[] = {
    {"ninja", {-92, -80}, [](const CardObject& hero) { return std::trunc(hero.getBaseSkillAtk()); }},
    {"body", {92, -80}, [](const CardObject& hero) { return std::trunc(hero.getBaseAtk()); }},
    {"magic", {-132, 58}, [](const CardObject& hero) { return std::trunc(hero.getBaseHuanAtk()); }},
    {"energy", {132, 58}, [](const CardObject& hero) { return std::trunc(hero.getEnergy()); }},
    {"intel", {62, 120}, [](const CardObject& hero) { return static_cast<double>(hero.intel()); }},
};

} // namespace

void NinjaPanel::build()
{
    BaseHeroPanel::build();
    addHeader({.title = "title_ninja", .leadsTo = "addMainPanel"});
    putImage("hero_atr_bg", ChartPlace.x, ChartPlace.y);
    putImage("upvlaue", ChartCaption.x, ChartCaption.y);
    putImage("hero_hp", LifeCaption.x, LifeCaption.y);
    putImage("fight_score", PowerCaption.x, PowerCaption.y);
    initHeroBlock();
    _values = put(make<BaseSprite>());
    addWays();
    addAllHeroes([this] { refresh(); });
}

// --- Ways

Action NinjaPanel::leadTo(const char* screen) const
{
    return [screen] { hub().open(screen, ScrollPanel::curHeroId); };
}

Ref<BaseSprite> NinjaPanel::addButtons(const std::vector<Way>& ways)
{
    const auto buttons = put(make<BaseSprite>());
    for (std::size_t i = 0; i < ways.size(); ++i)
        buttons->setPngBtn((static_cast<int>(i % ButtonsInRow) - 1) * ColumnPitch,
            FirstRow + i / ButtonsInRow * RowPitch, ways[i].caption, ways[i].action);
    return buttons;
}

void NinjaPanel::addWays()
{
    const Action toSigils = [] {
        if (isOpen("open_markLevel"))
            hub().open("addSeekSigilPanel");
    };
    const bool isInReview = DataModel::isInReview();
    _growth = isInReview
        ? addButtons({{"btn_equip_a", leadTo("addEquipShowPanel")}, {"btn_mark_a", toSigils},
            {"btn_pill_a", leadTo("addPillPanel")}})
        : addButtons({{"btn_equip_a", leadTo("addEquipShowPanel")}, {"btn_skill_a", leadTo("addHeroSkillPanel")},
            {"btn_pill_a", leadTo("addPillPanel")}, {"btn_mark_a", toSigils},
            {"btn_sacrifices_a", leadTo("addBloodafterPanel")}, {"btn_grow_a", leadTo("addGrowPanel")}});
    _equipment = Ref<GamePngButton>(dynamic_cast<GamePngButton*>(_growth->childAt(0)));
    if (isInReview)
        return;
    _fusion = addButtons({{"zu_sx", leadTo("addCombinedcardShowPanel")}, {"btn_skill_a", leadTo("addHeroSkillPanel")},
        {"btn_hero_cooperate_a", [this] { openFusionBuilder(); }}, {"btn_evolution_a", [this] { openExchange(); }}});
    _looks = PngBtn(LooksPlace.x, LooksPlace.y, "btn_skin", leadTo("addSkinCardPanel"));
    _looks->setScale(SideScale);
}

void NinjaPanel::openFusionBuilder() const
{
    bool isInTeam = false;
    Teams::countTeams.each([&](std::string_view, const Value& team) {
        team.each([&](std::string_view, const Value& card) { isInTeam |= card["id"].same(ScrollPanel::curHeroId); });
    });
    if (isInTeam)
        stage().addMsgboxPanel(getText(StandsInATeam), Box::Ok);
    else
        hub().open("addCombinedcardNinjaPanel", ScrollPanel::curHeroId);
}

void NinjaPanel::openExchange() const
{
    if (DataModel::cardList[ScrollPanel::curHero()->card_id]["groupEvo"][0].isSet())
        hub().open("addCombinedduihuan", ScrollPanel::curHeroId);
    else
        stage().addMsgboxPanel(getText(NoFurtherForm), Box::Ok);
}

// --- The hero

void NinjaPanel::dataChanged(std::string_view what)
{
    if (what == "roleCardList" || what == "roleEquipList" || what == "rolesummonlist") {
        _scrollPanel->refreshChooser();
        refresh();
    }
}

void NinjaPanel::refresh()
{
    const auto hero = ScrollPanel::curHero();
    if (!hero)
        return;
    setHeroCard(ScrollPanel::curHeroId);
    showValues(hero);
    _equipment->roundVisbale(hasSomethingToWear(*hero));
    const bool isFusion = !DataModel::isInReview() && isFusionCard(hero);
    _growth->setVisible(!isFusion);
    if (_fusion) {
        _fusion->setVisible(isFusion);
        _looks->setVisible(hero->canSkinChange());
    }
    if (_summon)
        _summon->dispose();
    _summon = nullptr;
    if (!isFusion)
        showSummon(*hero);
}

void NinjaPanel::showValues(const Value& hero)
{
    _values->disposeChildren();
    const auto write = [this](const std::string& text, double x, double y, double width, const char* align) {
        _values->put(make<QuadText>(text, FigureSize, White, width, LineHeight, align), x, y - LineHeight / 2);
    };
    Value star = Value::object();
    for (const Corner& corner : Corners) {
        const int value = wholePart(shownValue(hero, corner.valueOf));
        star.set(corner.key, value);
        write(std::to_string(value), ChartPlace.x + corner.place.x - 50, ChartPlace.y - StarRise + corner.place.y, 100,
            "center");
    }
    const auto surface = _values->put(make<HeroStar>(star), ChartPlace.x, ChartPlace.y - StarRise);
    surface->setAlpha(StarAlpha);

    write(std::to_string(shownAttribute(hero, "hp")), LifeCaption.x + FigureGap, LifeCaption.y, FigureWidth, "left");
    write(scoreText(shownValue(hero, &CardObject::getFightScorce)), PowerCaption.x + FigureGap, PowerCaption.y,
        FigureWidth, "left");
}

void NinjaPanel::showSummon(const CardObject& hero)
{
    const auto open = [] {
        if (isOpen("open_summon", GateForm::MessageBox))
            hub().open("addZhaoChoosePanel", ScrollPanel::curHeroId);
    };
    _summon = put(make<BaseSprite>(), SummonPlace.x, SummonPlace.y);
    _summon->setScale(SideScale);
    const auto bound = hero.equip_summon.items();
    const auto first = std::ranges::find_if(bound, [](const Value& place) { return place.toInt() != 0; });
    const Value summon = first == bound.end() ? Value() : DataModel::rolesummonlist[*first];
    if (summon.isNull()) {
        _summon->PngBtn(0, 0, "849", open);
        return;
    }
    _summon->put(summonFrame(summon, OnTap::Nothing))->onTouch([open](const Touch& touch) {
        if (touch.began())
            open();
    });
}

// Only for heroes of the team: a piece that nobody wears, for a place that is empty.
bool NinjaPanel::hasSomethingToWear(const CardObject& hero) const
{
    if (hero.place == -1)
        return false;
    std::set<int> worn, unused; // the places for which they are made
    DataModel::roleEquipList.each([&](std::string_view, const Value& piece) {
        if (piece["role_card_id"].toInt() == hero.id)
            worn.insert(piece["type"].toInt());
        else if (!piece["use_flg"].truthy())
            unused.insert(piece["type"].toInt());
    });
    return !std::ranges::includes(worn, unused);
}
