#include "heroes/HeroBookInfoPanel.h"

#include "core/DataModel.h"
#include "core/TeamScore.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "engine/display/Screen.h"
#include "hub/GameMain.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameCard.h"
#include "toolkit/QuadText.h"
#include "toolkit/ScrollContainer.h"

namespace {

enum Text { Skill = 10129, SkillText = 10130, Story = 10131, Level = 10132, CanEvolve = 10134, LastForm = 10135 };
enum OtherText { HitPoints = 17020, Power = 17067 };

constexpr Colour Cream = 0xfff3b0, Gold = 0xffd700;
constexpr double HeroDarkness = 0.9, BondDarkness = 0.8;

// From the middle of the sheet, in design units.
constexpr double MiddleOfScreen = 430;
constexpr double TitleY = -385, TitleSize = 44;
constexpr Point CardPlace{-190, -222};
constexpr double CardScale = 0.9;
constexpr double FigureX = -55, FigureTop = -318, FigurePitch = 85, FigureWidth = 320, FigureSize = 28;
constexpr double TextX = -265, TextWidth = 530, TextSize = 23;
constexpr double HeadingHeight = 34; // of the first line on a plate; the text below it has the rest
constexpr double SkillY = -66, SkillTextY = -34, SkillTextHeight = 82;
constexpr double InfoY = 74, InfoHeight = 104, StoryY = 202, StoryTextY = 234, StoryHeight = 82;
constexpr double EvolutionY = 322, ButtonY = 385, ButtonX = 130;

// On the second page.
constexpr Point BondTitle{-170, -345};
constexpr double BondNameY = -290, LowerEdge = 320;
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
        addShadowedText(
            BondName.width, BondName.height, BondName.x, BondName.y, config["name"].text(), 22, Gold, "left");
        addShadowedText(
            BondInfo.width, BondInfo.height, BondInfo.x, BondInfo.y, config["info"].text(), 20, White, "left");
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

void HeroBookInfoPanel::build()
{
    BaseSprite::build();
    relocate(*this, 0, MiddleOfScreen, true);
    _ground = make<Quad>(0, 0, Black);
    _ground->setAlpha(HeroDarkness);
    addChild(_ground);
    on(DisplayEvent::AddedToStage, [this] {
        _ground->setSize(screen()->width(), screen()->height());
        const Point corner = toLocal({0, 0});
        _ground->moveTo(corner.x, corner.y);
    });
    _art = assets().hold({"heroBook_BG"}, whileAlive(this, [this] { show(); }));
}

void HeroBookInfoPanel::show()
{
    _heroPage = put(make<BaseSprite>());
    _bondPage = put(make<BaseSprite>());
    addHeroPage();
    addBondPage();
    turnTo(*_heroPage, HeroDarkness);
}

void HeroBookInfoPanel::turnTo(BaseSprite& page, double darkness)
{
    _heroPage->setVisible(&page == _heroPage.get());
    _bondPage->setVisible(&page == _bondPage.get());
    _ground->setAlpha(darkness);
}

// --- The hero

void HeroBookInfoPanel::addHeroPage()
{
    _heroPage->putImage("herobook_BG");
    _heroPage->put(make<QuadText>(_about["name"].text(), TitleSize, Cream, 500, 56), -250, TitleY - 28);
    const auto card = make<GameCard>(
        std::to_string(_hero->card_id), std::to_string(_hero->id), _hero->evo_level, 0, _hero->break_level);
    card->setScale(CardScale);
    _heroPage->put(card, CardPlace.x, CardPlace.y);
    addFigures();
    addStory();
    _heroPage->setPngBtn(-ButtonX, ButtonY, "btn_close_a", [] { GameMain::instance()->removeShowLayerPanel(); });
    _heroPage->setPngBtn(ButtonX, ButtonY, "btn_hero_cooperate_a", [this] { turnTo(*_bondPage, BondDarkness); });
}

void HeroBookInfoPanel::addFigures()
{
    double y = FigureTop;
    const auto write = [&](int label, const Value& value) {
        const auto line = [&](const std::string& text, Colour colour, const char* align) {
            _heroPage->put(make<QuadText>(text, FigureSize, colour, FigureWidth, 40, align), FigureX, y);
        };
        line(getText(label) + ":", Cream, "left");
        line(value.text(), White, "right");
        y += FigurePitch;
    };
    write(Level, _hero->level);
    write(HitPoints, _hero->getHp());
    write(Power, scoreText(_hero->getFightScorce()));
}

void HeroBookInfoPanel::addStory()
{
    const auto write = [this](const std::string& text, double y, double height, Colour colour = White) {
        _heroPage->put(make<QuadText>(text, TextSize, colour, TextWidth, height, "left", "top"), TextX, y);
    };
    const Value skill = DataModel::skillList[_hero->skill()];
    write(getText(Skill) + ":  " + skill["name"].text(), SkillY, HeadingHeight, Cream);
    write(getText(SkillText) + ":  " + skill["info"].text(), SkillTextY, SkillTextHeight);
    write(_about["info"].text(), InfoY, InfoHeight);
    write(getText(Story) + ":", StoryY, HeadingHeight, Cream);
    write(_about["cardInfo"].text(), StoryTextY, StoryHeight);
    write(getText(_about["isEvo"].truthy() ? CanEvolve : LastForm), EvolutionY, HeadingHeight, Cream);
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

void HeroBookInfoPanel::addBondPage()
{
    _bondPage->putImage("title_d", BondTitle.x, BondTitle.y);
    _bondPage->putImage("hero_cooperate_title", BondTitle.x, BondTitle.y);
    _bondPage->putImage("title_bottom_new", 0, LowerEdge + 20);
    _bondPage->put(make<QuadText>(_hero->name, TitleSize, Gold, 500, 56), -250, BondNameY - 28);
    const auto list = make<BaseChooser>(rowsOf<CoopView>(), 0, RowHeight);
    const auto window = _bondPage->put(make<ScrollTargetListContainer>(list, ListSide, ListSide), 0, ListTop);
    window->lockX = true;
    list->setData(bondsOf(_hero->card_id));
    _bondPage->setPngBtn(0, ButtonY, "btn_close_a", [this] { turnTo(*_heroPage, 0); });
}
