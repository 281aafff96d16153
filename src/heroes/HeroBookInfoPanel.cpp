#include "heroes/HeroBookInfoPanel.h"

#include "core/DataModel.h"
#include "core/FusionCard.h"
#include "core/TeamScore.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "heroes/FormWay.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/Frames.h"
#include "toolkit/GameCard.h"
#include "toolkit/ScrollContainer.h"

namespace {

enum Text { Skill = 10129, SkillText = 10130, InBattle = 10131, Level = 10132, CanEvolve = 10134, LastForm = 10135 };
enum OtherText { HitPoints = 17020, Power = 17067 };

constexpr Colour Gold = 0xffd700;

// The list of bonds, in design units.
constexpr double ListTop = -250, ListSide = 580, RowHeight = 200;

// From the middle of a row.
constexpr double MemberX = -215, MemberPitch = 100, MemberY = 2;
constexpr Rectangle BondName{-265, -92, 400, 30}, BondInfo{-265, 50, 530, 36};

// Heroes who have a bond with each other, and what it gives them.
class CoopView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        putImage("hero_cooperate_bg");
        double x = MemberX;
        for (const Value& member : config["cards"].items()) {
            put(heroFrame(Value::object({{"card_id", member}}), HeroFrame::Small, OnTap::Nothing), x, MemberY);
            x += MemberPitch;
        }
        addShadowedText(BondName, config["name"].text(), 22, Gold, "left");
        addShadowedText(BondInfo, config["info"].text(), 20, White, "left");
    }
};

} // namespace

HeroBookInfoPanel::HeroBookInfoPanel(const Value& hid, const std::string& uid, int evo_level, int break_level)
    : _hero(DataModel::roleCardList[uid].as<CardObject>())
{
    if (!_hero) {
        _hero = make<CardObject>(Value::object({{"card_id", hid}}));
        _hero->evo_level = evo_level;
        _hero->break_level = break_level;
        _hero->place = -1; // what helps the team doesn't help him
    }
    const Value form = DataModel::cardList[_hero->card_id]["breakCardskin"][_hero->break_level];
    _about = DataModel::cardList[_hero->break_level > 0 ? form : hid];
}

void HeroBookInfoPanel::fillBook()
{
    const bool isOwn = _hero->id != 0; // the look and the members of somebody else's card are unknown
    showCard(make<GameCard>(std::to_string(_hero->card_id), std::to_string(_hero->id), _hero->evo_level,
                 isOwn ? _hero->curSkin() : 0, _hero->break_level),
        isOwn ? _hero->name : _about["name"].text());
    writeFigure(0, getText(Level), Value(_hero->level).text());
    writeFigure(1, getText(HitPoints), std::to_string(isOwn ? shownAttribute(_hero, "hp") : _hero->getHp()));
    writeFigure(
        2, getText(Power), scoreText(isOwn ? shownValue(_hero, &CardObject::getFightScorce) : _hero->getFightScorce()));

    const Value learned = DataModel::roleSkillList[_hero->role_skill_id]["skill_id"];
    const Value skill = DataModel::skillList[learned.isNull() ? Value(_hero->skill()) : learned];
    writePlate(0, getText(Skill) + ":  " + skill["name"].text(), getText(SkillText) + ":  " + skill["info"].text());
    writePlate(1, "", _about["info"].text());
    writePlate(2, getText(InBattle) + ":", _about["cardInfo"].text());
    // Only his first row lists the forms to come. The album also shows later ones, by rows of their own: there the
    // flag alone tells.
    const bool isGrown = _hero->evo_level > 0 && evolutions.nextForm(*_hero).isNull();
    writeFoot(getText(_about["isEvo"].isSet() && !isGrown ? CanEvolve : LastForm));
    addBonds();
}

// --- His bonds

std::vector<Value> HeroBookInfoPanel::bondsOf(const Value& card_id)
{
    std::vector<Value> bonds = DataModel::fateList.items();
    std::erase_if(bonds, [&](const Value& bond) {
        const auto members = bond["cards"].items();
        return std::ranges::none_of(members,
            [&](const Value& member) { return contains(DataModel::cardList[member]["evoCardskin"], card_id); });
    });
    return bonds;
}

void HeroBookInfoPanel::addBonds()
{
    nameBonds(_hero->name);
    const auto list = make<BaseChooser>(rowsOf<CoopView>(), 0, RowHeight);
    const auto window = _bondPage->put(make<ScrollTargetListContainer>(list, ListSide, ListSide), 0, ListTop);
    window->lockX = true;
    list->setData(bondsOf(_hero->card_id));
}
