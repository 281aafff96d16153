#include "growth/SkillPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "growth/SkillController.h"
#include "growth/SkillPlaces.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

constexpr int Tip = 10153;
constexpr int DamagingSkill = 1; // `skillType`
constexpr int ScrollList = 2; // from which the scroll's own screen is opened: the worn ones

// From the panel's origin, in design units.
constexpr Point HeadPlace{145, -185}, IconPlace{10, -185};
constexpr Rectangle NameBox{50, -204, 250, 38};
constexpr Point BoardPlace{145, 65};
constexpr Point LevelWord{45, -112};
constexpr Rectangle LevelBox{95, -131, 180, 38};
constexpr Point ValueIcon{42, -66}, Arrow{186, -66};
constexpr Rectangle NowBox{95, -84, 70, 36}, NextBox{213, -84, 80, 36};
constexpr Point EffectWord{53, 10};
constexpr Rectangle InfoBox{-5, 57, 300, 210};
constexpr double ButtonX = -140, RaiseY = 95, ChangeY = 165;
constexpr Point TipIcon{-262, 326};
constexpr Rectangle TipBox{-232, 296, 520, 60};
constexpr Colour TipColour = 0xfff3b0, NextColour = 0x5cff5c;

} // namespace

SkillPanel::SkillPanel(const std::string& hero) : SkillPanel(hero, SkillPlace::Slay, "skill_tipInfo") { }

SkillPanel::SkillPanel(const std::string& hero, std::string_view place, std::string_view tip)
    : BaseHeroPanel(0, 410), _hero(DataModel::roleCardList[hero]), _place(place), _record(recordIn(_hero, place)),
      _tip(tip)
{
}

void SkillPanel::build()
{
    BaseHeroPanel::build();
    addHeader({.title = "title_skill_info", .plate = "title_c", .leave = [this] {
                   hub().open("addHeroSkillPanel", _hero["id"]);
               }});
    putImage("jinengdi", BoardPlace.x, BoardPlace.y);
    putImage("skill_top", HeadPlace.x, HeadPlace.y);
    putImage("jinengdengji", LevelWord.x, LevelWord.y);
    putImage("jinenginfo", EffectWord.x, EffectWord.y);
    putImage("explain", TipIcon.x, TipIcon.y);
    initHeroBlock();
    setHeroCard(_hero["id"].text());
    if (!_record.isNull())
        showSkill();
    put(make<QuadText>(
            getText(Tip) + ": " + DataModel::setting(_tip).text(), 24, TipColour, TipBox.width, TipBox.height, "left"),
        TipBox.x, TipBox.y);

    setPngBtn(ButtonX, RaiseY, "btn_upgrade_a", [this] { raise(); });
    setPngBtn(ButtonX, ChangeY, "btn_change_a", [this] { change(); });
}

void SkillPanel::showSkill()
{
    const Value skill = DataModel::skillList[_record["skill_id"]];
    const auto write = [this](const Rectangle& box, const std::string& text, double size) {
        put(make<QuadText>(text, size, White, box.width, box.height, "left"), box.x, box.y);
    };
    setFremeS(skill["className"].text(), IconPlace.x, IconPlace.y, "3");
    write(NameBox, skill["name"].text(), 28);
    write(LevelBox, _record["level"].text(), 28);
    put(make<QuadText>(skill["info"].text(), 24, White, InfoBox.width, InfoBox.height, "left", "top"), InfoBox.x,
        InfoBox.y);
    if (skill["value"].toNumber() != 0)
        showValue(skill, _record["level"].toInt());
}

void SkillPanel::showValue(const Value& skill, int level)
{
    const auto write = [this](const Rectangle& box, double value, Colour colour) {
        put(make<QuadText>(Value(value).text(), 26, colour, box.width, box.height, "left"), box.x, box.y);
    };
    const double now = skillValue(skill, level), next = skillValue(skill, level + 1);
    putImage(skill["skillType"].toInt() == DamagingSkill ? "skill_status_damage" : "skill_status_heal", ValueIcon.x,
        ValueIcon.y);
    write(NowBox, now, White);
    if (next != 0)
        putImage("frame_arrow", Arrow.x, Arrow.y);
    write(NextBox, next, NextColour);
}

void SkillPanel::raise()
{
    hub().open("addSkillCombinePanel", _hero["role_skill_id"]);
}

void SkillPanel::change()
{
    make<SkillController>()->getCardSkill(_hero["id"]);
}

// The screen of the scroll leads back to the hero who wears it.
void WornScrollPanel::raise()
{
    if (_record.isNull())
        return;
    const char* from = _place == SkillPlace::Initiative ? "mainskill"
        : _place == SkillPlace::Passive                 ? "passiveskill"
                                                        : "passiveskill2";
    hub().open("addScrollDataPanel",
        Value::object({{"id", _record["id"]}, {"role", _record}, {"sort", ScrollList}, {"fromScroll", from},
            {"hero", _hero["id"]}}));
}

void WornScrollPanel::change()
{
    openSkillList(_hero, _place, scrollsFor(_hero, _place, Offer::InExchange));
}

MainSkillPanel::MainSkillPanel(const std::string& hero) : WornScrollPanel(hero, SkillPlace::Initiative) { }

PassiveSkillPanel::PassiveSkillPanel(const std::string& hero, int index)
    : WornScrollPanel(hero, index == 2 ? SkillPlace::SecondPassive : SkillPlace::Passive)
{
}
