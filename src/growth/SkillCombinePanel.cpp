#include "growth/SkillCombinePanel.h"

#include "core/BusyCards.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "engine/Scheduler.h"
#include "engine/data/SortRows.h"
#include "engine/display/Image.h"
#include "growth/Feeding.h"
#include "growth/SkillController.h"
#include "growth/UserLevelUpInfo.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameProgressBar.h"
#include "toolkit/HeroRow.h"
#include "toolkit/ParticleEffect.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

enum Text { NotEnoughSilver = 10010, GivesExp = 10184 };
enum Question { RareHero = 11093, NoLevelAhead = 11094, NobodyChosen = 11095, Feed = 11096 };

constexpr int CommonRarity = 3; // the highest one that is fed without a warning

// In the tutorial this one stands first, and marking him leads to the next step.
constexpr int StrawPartner = 41000;
constexpr int MarkStep = 26;

// From the panel's origin, in design units.
constexpr Point BoardPlace{0, -198};
constexpr Point HeadPlace{-240, -240};
constexpr Point NamePlate{-90, -272};
constexpr Rectangle NameBox{-178, -290, 178, 36}, LevelBox{-180, -256, 180, 30}, SkillBox{50, -290, 240, 36};
constexpr Point ExpPlace{-183, -222};
constexpr Point LabelsPlace{0, -156};
constexpr double UpperFigures = -184, LowerFigures = -154, FigureHeight = 32;
constexpr double CountX = -200, SilverX = -24, ChanceX = 184, MissingX = -166, SkillLevelX = 92;
constexpr double ListTop = -92, ListHeight = 362;
constexpr double FooterY = 292, ArrowX = 188, ArrowScale = 0.6;
constexpr Point SurePlace{262, FooterY};
constexpr double SureScale = 0.7;
constexpr Point SheetPlace{0, -7};

// From the middle of a row.
constexpr Rectangle GainBox{30, 2, 180, 34};
constexpr Point TickBox{240, 0}, Tick{250, 0};
constexpr Colour GainColour = 0x5cff5c;

// The heroes turn to dust, which flies to the one whom they feed.
constexpr double DustTime = 0.1, TrailTime = 0.4, GlowTime = 0.5;
constexpr double TrailBegin = 0.1, GlowBegin = 0.3;
constexpr unsigned RowsInSight = 4;

// A hero who can be fed, with a tick when he is marked.
class SkillView : public HeroRow {
public:
    SkillView(int slot, const Value& hero, bool isChosen, Action tapped)
        : HeroRow(slot, hero, std::move(tapped)), _isChosen(isChosen)
    {
    }

protected:
    void build() override
    {
        HeroRow::build();
        addShadowedText(GainBox, getText(GivesExp, Value::object({{"EXP", experienceOf(config)}})), 26, GainColour);
        putImage("chooseBlock", TickBox.x, TickBox.y);
        if (_isChosen)
            putImage("hock", Tick.x, Tick.y);
    }

private:
    bool _isChosen;
};

bool isAmong(const std::vector<Value>& heroes, const Value& hero)
{
    return std::ranges::any_of(heroes, [&](const Value& other) { return other.same(hero); });
}

} // namespace

SkillCombinePanel::SkillCombinePanel(const Value& skill)
    : PickerPanel({.title = "title_LvUp",
        .titleGround = "title_d",
        .help = "levelup",
        .rowHeight = 106,
        .rowsOnPage = 10,
        .height = ListHeight,
        .top = ListTop,
        .guideStep = MarkStep}),
      _skill(skill), _hero(DataModel::roleCardList[DataModel::roleSkillList[skill]["role_card_id"]].as<CardObject>())
{
}

void SkillCombinePanel::build()
{
    PickerPanel::build();
    putImage("equip_status_bg", BoardPlace.x, BoardPlace.y);
    putImage("SkilllvupInfo", LabelsPlace.x, LabelsPlace.y);
    putImage("skill_ninja_name", NamePlate.x, NamePlate.y);
    put(heroFrame(_hero, HeroFrame::Large, OnTap::Nothing), HeadPlace.x, HeadPlace.y);
    const auto write = [this](const Rectangle& box, const std::string& text, double size) {
        return put(make<QuadText>(text, size, White, box.width, box.height, "left"), box.x, box.y);
    };
    write(NameBox, _hero->name, 26);
    write(SkillBox, DataModel::skillList[DataModel::roleSkillList[_skill]["skill_id"]]["name"].text(), 26);
    _level = write(LevelBox, "", 24);
    _exp = put(make<GameProgressBar>("blood_full", "blood_empty"), ExpPlace.x, ExpPlace.y);
    const auto figure = [&](double x, double y) { return write({x, y, 150, FigureHeight}, "", 24); };
    _count = figure(CountX, UpperFigures);
    _silver = figure(SilverX, UpperFigures);
    _chance = figure(ChanceX, UpperFigures);
    _missing = figure(MissingX, LowerFigures);
    _skillLevel = figure(SkillLevelX, LowerFigures);

    addArrows(ArrowX, FooterY, ArrowScale);
    setBtn(SurePlace.x, SurePlace.y, "btn_sure", [this] { ask(); })->setScale(SureScale);

    _gain = LevelGain::ofHero(_hero->level, _hero->exp, 0);
    showLevel();
    showFigures();
    on(DisplayEvent::EnterFrame, [this] { step(); });
}

std::vector<Value> SkillCombinePanel::records()
{
    const BusyCards busy;
    std::vector<Value> heroes = DataModel::roleCardList.items();
    std::erase_if(heroes, [&](const Value& hero) { return !busy.isFree(hero) || hero["id"].same(_hero->id); });
    // Levels are compared as text: 9 stands before 10.
    sortRows(heroes, {{"sort_priority", SortBy::Number}, {"level", SortBy::TextDown}});
    if (stage().isInGuide) {
        const auto first
            = std::ranges::find_if(heroes, [](const Value& hero) { return hero["card_id"].same(StrawPartner); });
        if (first != heroes.end())
            std::rotate(heroes.begin(), first, first + 1);
    }
    return heroes;
}

Ref<BaseView> SkillCombinePanel::row(int slot, const Value& hero)
{
    return make<SkillView>(slot, hero, isAmong(_chosen, hero), [this, hero] { toggle(hero); });
}

// Who has been eaten is gone, and nobody is marked.
void SkillCombinePanel::listFromTop()
{
    refresh();
    _list->setY(0);
}

void SkillCombinePanel::leave()
{
    hub().open("addHeroLeveUpPanel", Value(_hero->id).text());
}

void SkillCombinePanel::toggle(const Value& hero)
{
    if (std::erase_if(_chosen, [&](const Value& other) { return other.same(hero); }) == 0) {
        _chosen.push_back(hero);
        if (stage().guideStep == MarkStep)
            hub().addGameMask(MarkStep + 1);
    }
    _list->refresh();
    showFigures();
}

void SkillCombinePanel::showFigures()
{
    const Value skill = DataModel::roleSkillList[_skill];
    const Feeding feeding(*_hero, skill, _chosen);
    _count->setText(std::to_string(_chosen.size()));
    _silver->setText(std::to_string(feeding.silver));
    _chance->setText(std::to_string(feeding.chance) + "%");
    _missing->setText(std::to_string(std::max(0LL, getHeroExpToTopLevel(*_hero) - feeding.experience)));
    _skillLevel->setText(skill["level"].text() + "/" + std::to_string(_hero->level));
}

void SkillCombinePanel::showLevel()
{
    _level->setText("LV  " + std::to_string(_gain.level()));
    _exp->change(_gain.ratio());
}

// --- Feeding

void SkillCombinePanel::ask()
{
    const Feeding feeding(*_hero, DataModel::roleSkillList[_skill], _chosen);
    if (_chosen.empty()) {
        stage().addMsgboxPanel(getText(NobodyChosen), Box::Ok);
        return;
    }
    if (!covers(DataModel::userObject->gold(), feeding.silver)) {
        stage().addMsgboxPanel(getText(NotEnoughSilver), Box::Ok);
        return;
    }
    Question question = Feed;
    if (std::ranges::any_of(_chosen, [](const Value& hero) { return hero["rare"].toInt() > CommonRarity; }))
        question = RareHero;
    else if (_hero->level >= topLevel(*_hero) || DataModel::levelList[_hero->level + 1].isNull())
        question = NoLevelAhead;
    stage().addMsgboxPanel(getText(question), Box::YesNo, whileAlive(this, [this] { feed(); }));
}

void SkillCombinePanel::feed()
{
    Value ids = Value::list();
    for (const Value& hero : _chosen)
        ids.push(hero["id"].text());
    const auto controller = make<SkillController>();
    controller->failed = whileAlive(this, [this] {
        listFromTop();
        showFigures();
    });
    controller->callback = whileAlive(
        this, [this, eaten = std::exchange(_chosen, {}), level = _hero->level, exp = _hero->exp](const Value& reply) {
            showFigures();
            if (reply["skill_level"].empty()) {
                _gain = LevelGain::ofHero(_hero->level, _hero->exp, 0); // he may have changed all the same
                showLevel();
                listFromTop();
                return;
            }
            _levelBefore = level;
            _gain = LevelGain::ofHero(level, exp, reply["addExp"].toInt());
            celebrate(eaten);
        });
    controller->combine(_skill, ids);
}

void SkillCombinePanel::celebrate(const std::vector<Value>& eaten)
{
    _shield.lay(*this);
    for (const auto& row : _list->viewList)
        if (isAmong(eaten, row->config))
            ParticleEffect(*row, Value::object({{"scaleX", 1.7}, {"scaleY", 0.95}, {"duration", DustTime}}))
                .addEffect("swallowed", "swallowed");
    scheduler().callLater(this, TrailBegin, [this, eaten] { sendTrails(eaten); });
    scheduler().callLater(this, GlowBegin, [this] {
        const Value glow = Value::object(
            {{"posx", HeadPlace.x}, {"posy", HeadPlace.y}, {"scaleX", 2}, {"scaleY", 2}, {"duration", GlowTime}});
        ParticleEffect(*this, glow, [this] {
            listFromTop();
            _shield.lift();
        }).addEffect("strong", "strong");
    });
}

void SkillCombinePanel::sendTrails(const std::vector<Value>& eaten)
{
    const auto& rows = _list->viewList;
    const double above = std::max(0.0, _list->getScrollPivotToList().y);
    const auto first = static_cast<std::size_t>(above / _list->itemHeight);
    for (std::size_t i = first; i < std::min(rows.size(), first + RowsInSight); ++i) {
        if (!isAmong(eaten, rows[i]->config))
            continue;
        const Point from = toLocal(rows[i]->toStage({}));
        ParticleEffect(*this, Value::object({{"duration", TrailTime}}))
            .moveEffect("swallow_path", "swallow_path", from.x / design().scale, from.y / design().scale, HeadPlace.x,
                HeadPlace.y);
    }
}

void SkillCombinePanel::step()
{
    if (_gain.isDone())
        return;
    _gain.advance();
    showLevel();
    if (_gain.isDone() && _gain.level() > _levelBefore)
        put(make<UserLevelUpInfo>(_hero, _levelBefore), SheetPlace.x, SheetPlace.y);
}
