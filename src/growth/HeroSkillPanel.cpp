#include "growth/HeroSkillPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "growth/SkillController.h"
#include "growth/SkillPlaces.h"
#include "hub/EntryPoints.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"

namespace {

enum Text { Slay = 17024, Active = 17025, Passive = 17026 };
enum Question { OpenPlace = 12101, NoSecondPlace = 12102 };

// From the panel's origin, in design units.
constexpr double PlacesTop = -222, RowHeight = 160;

// From the middle of a row.
constexpr double LabelX = -205;
constexpr double FirstIconX = -240, SecondIconX = 48;
constexpr double IconY = 4, LabelY = -58; // on the low plate
constexpr double PassiveIconY = 16, PassiveLabelY = -56;
constexpr double WideText = 420, NarrowText = 180;

// From the middle of an icon.
constexpr double TextX = 50, NameY = -40, LevelY = -14, ValueY = 12, LineHeight = 28;
constexpr Point LevelPlate{88, 2};
constexpr Colour LevelColour = 0xfff68f;

// One kind of skill. The row of the passive scrolls has two places; the second one has to be opened first.
class HeroSkillView : public BaseView {
public:
    HeroSkillView(int slot, const Value& place, Value hero)
        : BaseView(slot, place), _hero(std::move(hero)), _isPassive(place.same(SkillPlace::Passive))
    {
    }

protected:
    void build() override
    {
        BaseView::build();
        putImage(_isPassive ? "passive_skill_bg" : "point_bg");
        const double labelY = _isPassive ? PassiveLabelY : LabelY;
        putImage("hero_cooperate_name", LabelX, labelY);
        addShadowedText(150, 34, LabelX - 75, labelY - 17, getText(label()), 24, White, "center");
        const std::string place = config.text();
        show(place, FirstIconX, _isPassive ? NarrowText : WideText);
        if (_isPassive)
            show(SkillPlace::SecondPassive, SecondIconX, NarrowText);
        onTouch([this, place](const Touch& touch) {
            if (isTap(*this, touch))
                open(_isPassive && toLocal(touch.position).x > 0 ? SkillPlace::SecondPassive : place);
        });
    }

private:
    int label() const { return _isPassive ? Passive : config.same(SkillPlace::Slay) ? Slay : Active; }

    bool isLocked(std::string_view place) const
    {
        return place == SkillPlace::SecondPassive && !_hero["role_SecondPassive_state"].isSet();
    }

    void show(std::string_view place, double x, double width)
    {
        const double y = _isPassive ? PassiveIconY : IconY;
        const Value record = recordIn(_hero, place);
        if (record.isNull() || isLocked(place)) {
            putEmptyGround(*this, "com_frame_bg", x, y);
            putImage("com_frame_fg", x, y);
            if (isLocked(place))
                putImage("skill_locked", x, y);
            return;
        }
        const Value skill = DataModel::skillList[record["skill_id"]];
        setFremeS(skill["className"].text(), x, y, "3");
        const double left = x + TextX;
        addShadowedText(width, LineHeight, left, y + NameY, skill["name"].text(), 24);
        const std::string level = "LV: " + record["level"].text();
        if (place == SkillPlace::SecondPassive) {
            putImage("skill_lv_bg", x + LevelPlate.x, y + LevelPlate.y);
            addShadowedText(width, LineHeight, left + 8, y + LevelY, level, 20, LevelColour);
        } else {
            addShadowedText(width, LineHeight, left, y + LevelY, level, 24);
        }
        if (const int value = valueInRow(record, place); value != 0)
            addShadowedText(width, LineHeight, left, y + ValueY, valueLabel(skill) + std::to_string(value), 24);
    }

    void open(std::string_view place)
    {
        if (place != SkillPlace::Slay && !isOpen("open_scroll"))
            return;
        if (isLocked(place)) {
            unLock();
        } else if (skillIn(_hero, place) != 0) {
            openSkillDetail(_hero, place);
        } else {
            // The first place is filled before the second one.
            const auto filled = place == SkillPlace::SecondPassive && skillIn(_hero, SkillPlace::Passive) == 0
                ? SkillPlace::Passive
                : place;
            openSkillList(_hero, filled, scrollsFor(_hero, filled, Offer::ForEmptyPlace));
        }
    }

    void unLock()
    {
        const Value cost = DataModel::cardList[_hero["card_id"]]["secondskillcost"];
        if (cost.empty())
            stage().addMsgboxPanel(getText(NoSecondPlace), Box::Ok);
        else
            ask(cost, 0);
    }

    // Names one thing after the other that the place costs.
    void ask(const Value& cost, std::size_t asked)
    {
        const auto things = cost.entries();
        if (asked == things.size()) {
            make<SkillController>()->unLock(_hero["id"], cost);
            return;
        }
        const auto& [thing, count] = things[asked];
        const Value name = thing == "gem" ? Value("gold") : DataModel::itemList[thing]["name"];
        stage().addMsgboxPanel(getText(OpenPlace, Value::object({{"num", count}, {"name", name}})), Box::YesNo,
            whileAlive(this, [this, cost, asked] { ask(cost, asked + 1); }));
    }

    Value _hero;
    bool _isPassive;
};

} // namespace

void HeroSkillPanel::build()
{
    BaseHeroPanel::build();
    addHeader({.title = "title_skill", .help = "skill", .leadsTo = "addNinjaPanel"});
    const auto row = [](int slot, const Value& place) -> Ref<BaseView> {
        return make<HeroSkillView>(slot, place, DataModel::roleCardList[ScrollPanel::curHeroId]);
    };
    _places = put(make<BaseChooser>(row, 0, RowHeight), 0, PlacesTop);
    addAllHeroes([this] { refresh(); });
}

void HeroSkillPanel::refresh()
{
    _places->setData({SkillPlace::Slay, SkillPlace::Initiative, SkillPlace::Passive});
}

void HeroSkillPanel::dataChanged(std::string_view what)
{
    if (what == "roleCardList")
        refresh();
}
