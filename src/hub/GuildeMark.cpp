#include "hub/GuildeMark.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "engine/display/Quad.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameText.h"
#include "toolkit/ScrollContainer.h"

namespace {

constexpr double Darkness = 0.5;

// In design units from the speaker's corner.
constexpr Point DialogPlace{180, 160};
constexpr Rectangle WordsPlace{218, 168, 244, 110};

// At this step a hand shows how to drag a hero into the team.
constexpr int DragStep = 9;
constexpr Point HandFrom{150, 750}, HandTo{300, 500};
constexpr double HandTime = 1;

constexpr int PointerRate = 18;

} // namespace

void GuildeMark::build()
{
    BaseSprite::build();
    on(DisplayEvent::AddedToStage, [this] { holdLists(); });
    on(DisplayEvent::RemovedFromStage, [this] { holdLists(); });
    _step = DataModel::guideList[stage().guideStep];
    if (_step["talk"][0].isNull()) {
        showHole();
        return;
    }
    auto cover = make<Quad>(design().correctWidth, design().correctHeight, Black);
    cover->setAlpha(Darkness);
    cover->onTouch([this](const Touch& touch) {
        if (!touch.began())
            return;
        ++_sentence;
        talk();
    });
    _cover = put(cover);
    if (stage().guideStep == DragStep)
        showHand();
    talk();
}

void GuildeMark::talk()
{
    if (_bubble)
        std::exchange(_bubble, nullptr)->dispose();
    const Value sentence = _step["talk"][_sentence];
    if (sentence.isNull()) {
        _cover->dispose();
        if (_hand) {
            _hand->dispose();
            hub().dataChanged("guidePutOnHero"); // the hero who was drawn takes his place
        }
        showHole();
        return;
    }

    auto bubble = make<BaseSprite>();
    bubble->setTouchable(false);
    bubble->moveTo(_step["position"][0].toNumber() * design().scale, _step["position"][1].toNumber() * design().scale);
    bubble->put(GameAssetManager::getIMG(sentence["id"].text(), false, false));
    bubble->put(GameAssetManager::getIMG("dialog", false, false), DialogPlace.x, DialogPlace.y);
    bubble->put(make<GameText>(WordsPlace.width, WordsPlace.height, sentence["talk"].text(), Black, true, 20, "none"),
        WordsPlace.x, WordsPlace.y);
    addChild(bubble);
    _bubble = bubble;
}

void GuildeMark::showHand()
{
    const double scale = design().scale;
    _hand = putImage("guide_hand", HandFrom.x, HandFrom.y);
    scheduler().tween(_hand.get(), HandTime, "easeOut").moveTo(HandTo.x * scale, HandTo.y * scale).repeat(0);
}

void GuildeMark::showHole()
{
    const auto side = [this](int i) { return std::trunc(_step["clickRect"][i].toNumber() * design().scale); };
    const double x = side(0), y = side(1), width = side(2), height = side(3);
    const double right = design().correctWidth, bottom = design().correctHeight;
    darken(0, 0, x, bottom);
    darken(x, 0, width, y);
    darken(x + width, 0, right - x - width, bottom);
    darken(x, y + height, width, bottom - y - height);
    _holeHeight = height;
    holdLists();

    auto pointer = GameAssetManager::getMC("gclick", PointerRate, false);
    pointer->moveTo(std::trunc(x + width / 2 - pointer->width() / 2),
        std::trunc(y - height / 2 - pointer->height() / 2)); // out of sight where the hole is wide
    pointer->setTouchable(false);
    pointer->on(DisplayEvent::EnterFrame, [pointer = pointer.get()] { pointer->setVisible(!stage().hasBox); });
    scheduler().add(pointer.get());
    addChild(pointer);
}

void GuildeMark::holdLists() const
{
    ScrollContainer::onlyFreeHeight = onStage() ? _holeHeight : 0;
}

void GuildeMark::darken(double x, double y, double width, double height)
{
    if (width <= 0 || height <= 0)
        return;
    auto side = make<Quad>(width, height, Black);
    side->setAlpha(Darkness);
    side->moveTo(x, y);
    addChild(side);
}
