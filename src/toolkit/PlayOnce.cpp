#include "toolkit/PlayOnce.h"

#include "engine/Scheduler.h"
#include "engine/display/Container.h"
#include "engine/display/MovieClip.h"
#include "toolkit/GameAssetManager.h"

void playOnce(Container& parent, const std::string& name, double framesPerSecond, Point place,
    std::function<void()> then, double scale)
{
    const auto clip = GameAssetManager::getMC(name, framesPerSecond);
    clip->setLoop(false);
    clip->setScale(scale);
    clip->moveTo(place.x, place.y);
    clip->once(DisplayEvent::Complete, [clip = clip.get(), then = std::move(then)] {
        clip->dispose();
        then();
    });
    scheduler().add(clip.get());
    parent.addChild(clip);
}
