#include "social/familyDonationPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"
#include "toolkit/TouchArea.h"

#include <random>

namespace {

enum Text { GiveGems = 19018, GiveOre = 19019 };

// From the panel's origin, in design units.
constexpr Point GroundPlace{0, 457}, ExitPlace{265, 148};
constexpr Rectangle InfoBox{-300, 180, 600, 600};
constexpr double BeamLine = 330;
constexpr double Cords[] = {-284, -110, 0, 110, 308}; // the middle one hangs behind a tablet
constexpr int Tiers = 3;
constexpr double TierPitch = 205, TabletWidth = 170, TabletTop = 340, OreLine = 700;

// How far a picture swings, in hundredths of a radian. It is drawn anew each time.
struct Swing {
    double least, most;
};
constexpr Swing CordSwing{-20, 20}, TabletSwing{-10, 20};
constexpr double SwingTime = 1; // seconds

void swingTo(DisplayObject& picture, double angle)
{
    scheduler().tween(&picture, SwingTime, "easeIn").rotateTo(angle).onComplete([&picture, angle] {
        swingTo(picture, -angle);
    });
}

void letSwing(DisplayObject& picture, Swing swing)
{
    static std::mt19937 chance{std::random_device()()};
    swingTo(picture, std::uniform_real_distribution(swing.least, swing.most)(chance) / 100);
}

}

void familyDonationPanel::init()
{
    putImage("Donation_bg", GroundPlace.x, GroundPlace.y);
    put(make<QuadText>(
            DataModel::setting("family_devote_info").text(), 28, White, InfoBox.width, InfoBox.height, "left", "top"),
        InfoBox.x, InfoBox.y);
    addCords();
    addGifts();
    putImage("Donation_line", 0, BeamLine);
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addFamilyPanel"); });
}

// Each turns about its upper right corner.
void familyDonationPanel::addCords()
{
    for (const double x : Cords) {
        const auto cord = putImage("Donation_line2", x, BeamLine);
        cord->setPivot(cord->bounds().width, 0);
        letSwing(*cord, CordSwing);
    }
}

// The tablets for gems turn about their upper left corner.
void familyDonationPanel::addGifts()
{
    using Gift = FamilyController::Gift;
    for (int tier = 0; tier < Tiers; ++tier) {
        const double x = (tier - 1) * TierPitch;
        const std::string number = std::to_string(tier + 1);
        const auto tablet = putImage("Donation_" + number, x - TabletWidth / 2, TabletTop);
        tablet->setPivot(0, 0);
        letSwing(*tablet, TabletSwing);
        onTap(*tablet, [this, tier] { sendDevote(Gift::Gems, tier); });
        PngBtn(x, OreLine, "familyOre_" + number, [this, tier] { sendDevote(Gift::Ore, tier); });
    }
}

void familyDonationPanel::sendDevote(FamilyController::Gift gift, int tier)
{
    const bool isOre = gift == FamilyController::Gift::Ore;
    const Value tiers = DataModel::parsedSetting(isOre ? "family_devote_ore" : "family_devote");
    const Value amount = Value::object({{"num", tiers[tier][0].toInt()}});
    stage().addNewMsgBoxPanel(getText(isOre ? GiveOre : GiveGems, amount), FamilyBox::YesNo,
        [gift, tier] { make<FamilyController>()->Devote(gift, tier); });
}
