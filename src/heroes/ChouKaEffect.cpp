#include "heroes/ChouKaEffect.h"

#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "heroes/ExtractController.h"
#include "toolkit/GameAssetManager.h"

namespace {

constexpr const char* IsOver = "isOver";

constexpr Point Middle{320, 500}; // of the door, in design units

// Seconds from the beginning: the door opens, the last burst has faded.
constexpr double Opening = 2.6, Duration = 5.55;
constexpr double Moment = 0;

constexpr int LineGroups = 3, LinesInGroup = 4;
constexpr double LineShift = 6; // pixels; each group stands further from the middle

struct Pose {
    double alpha, scaleX, scaleY;
};

// One movement of a picture, from where the one before has left it.
struct Move {
    double delay, seconds;
    Pose end;
    double shift = 0; // pixels from the middle, on both axes
};

// A picture in the middle of the screen, with all its movements to come.
Ref<Image> moving(const std::string& name, Pose pose, std::initializer_list<Move> moves)
{
    const auto picture = GameAssetManager::getIMG(name);
    const double x = Middle.x * design().scale, y = Middle.y * design().scale;
    picture->moveTo(x, y);
    picture->setAlpha(pose.alpha);
    picture->setScaleX(pose.scaleX);
    picture->setScaleY(pose.scaleY);
    double begin = 0;
    for (const Move& move : moves) {
        begin += move.delay;
        scheduler()
            .tween(picture.get(), move.seconds)
            .delay(begin)
            .moveTo(x + move.shift, y + move.shift)
            .fadeTo(move.end.alpha)
            .scaleTo(move.end.scaleX, move.end.scaleY);
        begin += move.seconds;
    }
    return picture;
}

// The lines of a group come one after the other, to alternate sides.
Ref<Image> speedLine(int group, int line)
{
    const double delay = 0.5 + (line + 3 * group) * 0.1;
    const double shift = (line % 2 == 0 ? LineShift : -LineShift) * group;
    return moving("chouKaSuDuXian", {0, 1, 1},
        {{Opening + delay, 0.05 + line * group * 0.03, {1, 1, 1}, shift}, {0, 0.3, {1, 3, 3}, shift},
            {0, 0.1, {0, 3, 3}, shift}});
}

} // namespace

void ChouKaEffect::build()
{
    QuadBatchManager::build();
    const std::string kind = _type == ExtractController::Gems ? "_gold" : "";
    items = {
        // The door, its echo, and the same door open.
        moving("chouKaDoor" + kind, {0, 0.2, 0.2},
            {{0, 0.4, {0.99, 1.5, 1.5}}, {0, 0.2, {0.99, 1, 1}}, {2, 0.5, {1, 1.2, 1.2}}, {0, Moment, {0, 1.2, 1.2}}}),
        moving("chouKaDoor" + kind, {0.9, 0.2, 0.2}, {{0, 0.4, {0, 2, 2}}}),
        moving("chouKaDoorOpen" + kind, {0, 1, 1}, {{Opening + 0.5, Moment, {0.99, 1, 1}}, {0, 2, {0, 3, 3}}}),
        // Light in the doorway, and the first burst.
        moving("chouKaDoorGuang", {0, 0.1, 1}, {{Opening, 0.5, {0.99, 1.2, 1.2}}, {0, 0.1, {0, 1.2, 1.2}}}),
        moving("chouKaGuang", {0, 1, 1},
            {{Opening + 0.5, 0.05, {0.99, 1, 1}}, {0, 0.4, {0.7, 7, 7}}, {0, 0.2, {0, 7, 7}}}),
    };
    for (int group = 0; group < LineGroups; ++group)
        for (int line = 0; line < LinesInGroup; ++line)
            items.push_back(speedLine(group, line));
    items.push_back(
        moving("chouKaGuang", {0, 1, 1}, {{Opening + 1.7, 0.05, {1, 1, 1}}, {0, 1, {0.8, 7, 7}}, {0, 0.2, {0, 7, 7}}}));
    scheduler().callLater(this, Duration, [this] { send(IsOver); });
}

void ChouKaEffect::disposing()
{
    release();
    QuadBatchManager::disposing();
}

void ChouKaContainer::build()
{
    BaseSprite::build();
    const auto effect = make<ChouKaEffect>(_type);
    addChild(effect);
    effect->once(IsOver, [this, effect = effect.get()] {
        effect->dispose();
        if (const Action callBack = std::exchange(_callBack, {}))
            callBack();
    });
}
