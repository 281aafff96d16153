#include "heroes/HeroLevelUpPanel.h"

#include "core/DataModel.h"
#include "core/FusionCard.h"
#include "core/Hub.h"
#include "core/records/CardObject.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

// From the panel's origin, in design units.
constexpr Point FramePlace{132, -78}, NamesPlace{132, -78};
constexpr double FrameStretch = 1.1; // ten lines need more room than a skill
constexpr Point FeedPlace{0, 165};

// A value beside each name.
constexpr double ValueX = 165, FirstValue = -192, LinePitch = 25, ValueWidth = 112, LineHeight = 26, FontSize = 20;

} // namespace

void HeroLevelUpPanel::build()
{
    BaseHeroPanel::build();
    addHeader({.title = "title_LvUp", .help = "levelup", .leadsTo = "addMainPanel"});
    initHeroBlock();
    putImage("com_skill_frame", FramePlace.x, FramePlace.y)->setScaleY(FrameStretch);
    putImage("ninja_status_frame", NamesPlace.x, NamesPlace.y);
    _figures = put(make<BaseSprite>());
    setPngBtn(FeedPlace.x, FeedPlace.y, "btn_upgrade_a",
        [] { hub().open("addSkillCombinePanel", DataModel::roleCardList[ScrollPanel::curHeroId]["role_skill_id"]); });
    addAllHeroes([this] { refresh(); });
}

void HeroLevelUpPanel::dataChanged(std::string_view what)
{
    if (what == "roleCardList") {
        _scrollPanel->refreshChooser();
        refresh();
    }
}

void HeroLevelUpPanel::refresh()
{
    setHeroCard(ScrollPanel::curHeroId);
    showFigures();
}

void HeroLevelUpPanel::showFigures()
{
    _figures->disposeChildren();
    const auto hero = ScrollPanel::curHero();
    if (!hero)
        return;
    double y = FirstValue;
    const auto write = [&](const std::string& text) {
        _figures->put(
            make<QuadText>(text, FontSize, White, ValueWidth, LineHeight, "left"), ValueX, y - LineHeight / 2);
        y += LinePitch;
    };
    write(std::to_string(hero->level));
    for (const char* attribute : {"hp", "atk", "def", "skill_atk", "skill_def", "magic_atk", "magic_def"})
        write(std::to_string(shownAttribute(hero, attribute)));
    const Value skill = DataModel::roleSkillList[hero->role_skill_id];
    write(DataModel::skillList[skill["skill_id"]]["name"].text());
    write(skill["level"].text() + "/" + std::to_string(hero->level));
}
