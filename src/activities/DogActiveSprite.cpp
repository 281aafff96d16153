#include "activities/DogActiveSprite.h"

#include "activities/ExpActiveController.h"
#include "activities/ExpenseActivePanel.h"
#include "activities/OpenBoxActiveController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/Scheduler.h"
#include "engine/display/MovieClip.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameJuggler.h"

namespace {

constexpr double TrotRate = 10, SitRate = 5; // frames a second
constexpr double BadgeScale = 0.8, BadgePulse = 0.5, ButtonsTime = 0.3, ButtonsAlpha = 0.1;

// From the middle of the dog, in design units.
constexpr Point BadgePlace{22, 35};

void openGifts()
{
    if (DataModel::userObject->vip() < 1)
        hub().open("addRechargePanel");
    else
        hub().open("addShopPanel", "box");
}

struct WayOut {
    const char* picture;
    Point place;
    void (*open)();
};
constexpr WayOut waysOut[] = {
    {"dog_btn_libao", {-50, -160}, openGifts},
    {"dog_btn_gift", {-170, -50}, [] { make<OpenBoxActiveController>()->getData(); }},
    {"dog_btn_active", {-130, -120}, [] { make<ExpActiveController>()->getActiveBtn(); }},
    {"dog_btn_cardbook", {-180, 30}, [] { hub().open("cardbookInit"); }},
};

}

void DogActiveSprite::build()
{
    BaseSprite::build();
    const auto events = make<ExpActiveController>();
    events->callback = whileAlive(this, [this](const Value&) { walk(); });
    events->getActiveInfo();
}

void DogActiveSprite::walk()
{
    showClip("dogM", TrotRate, [this] { sit(); });
    if (!ExpenseActivePanel::hasReward())
        return;
    const auto badge = putImage("round_N", BadgePlace.x, BadgePlace.y);
    badge->setTouchable(false);
    GameJuggler::zoomAimation(badge.get(), BadgeScale, BadgeScale, BadgePulse);
}

void DogActiveSprite::sit()
{
    const auto clip = showClip("dogP", SitRate, [this] { walk(); });
    clip->setLoop(false);
    clip->on(DisplayEvent::Complete, [this] { showButtons(); });
}

void DogActiveSprite::showButtons()
{
    for (const auto& [picture, place, open] : waysOut) {
        const auto button = PngBtn(place.x, place.y, picture, open);
        button->setAlpha(ButtonsAlpha);
        scheduler().tween(button.get(), ButtonsTime).fadeTo(1);
    }
}

// In place of all that was there.
Ref<MovieClip> DogActiveSprite::showClip(const std::string& name, double framesPerSecond, Action touched)
{
    disposeChildren();
    const auto clip = put(GameAssetManager::getMC(name, framesPerSecond));
    clip->onTouch([touched = std::move(touched)](const Touch& touch) {
        if (touch.began())
            touched();
    });
    scheduler().add(clip.get());
    return clip;
}
