#include "social/FamilyScreen.h"

#include "hub/Backdrop.h"
#include "social/FamilyController.h"

namespace {

constexpr double TabLine = 143, TabPitch = 196; // from the panel's origin, in design units

}

void FamilyScreen::build()
{
    ListPanel::build();
    _ground = make<Backdrop>(
        *this, Backdrop::Style{.sets = {"family", "family_bg"}, .picture = "family_bg", .shown = [this] { init(); }});
}

void FamilyScreen::addTitle()
{
    addHeader({.title = "title_family", .frame = ""});
}

void FamilyScreen::initTopButton(Tab current)
{
    const auto add = [&](double x, const char* picture, Tab tab, void (FamilyController::*ask)()) {
        PngBtn(x, TabLine, picture, [isOpen = tab == current, ask] {
            if (!isOpen)
                (*make<FamilyController>().*ask)();
        });
    };
    add(-TabPitch, "btn_familylook", Tab::Members, &FamilyController::getFamilyMenbers);
    add(0, "btn_familyinfo", Tab::Info, &FamilyController::initFamily);
    add(TabPitch, "btn_familylist", Tab::Ranking, &FamilyController::getRankFamily);
}
