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
    _current = current;
    PngBtn(-TabPitch, TabLine, "btn_familylook", [this] {
        if (_current != Tab::Members)
            make<FamilyController>()->getFamilyMenbers();
    });
    PngBtn(0, TabLine, "btn_familyinfo", [this] { showFamilyInfo(); });
    PngBtn(TabPitch, TabLine, "btn_familylist", [this] {
        if (_current != Tab::Ranking)
            make<FamilyController>()->getRankFamily();
    });
}

// It counts as open from the tap on, whatever comes of the request.
void FamilyScreen::showFamilyInfo()
{
    if (std::exchange(_current, Tab::Info) != Tab::Info)
        make<FamilyController>()->initFamily();
}
