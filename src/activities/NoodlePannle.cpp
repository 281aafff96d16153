#include "activities/NoodlePannle.h"

#include "activities/NoodleController.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"

namespace {

constexpr int NoMeal = 10067; // text

// On the ground, in design units.
constexpr Point TitlePlace{140, 46}, MealPlace{320, 610};

}

NoodlePannle::NoodlePannle() : ActivityScreen({.originY = 488, .set = "noodelBG", .picture = "noodle_bg"}) { }

void NoodlePannle::show()
{
    const Point title = onGround(TitlePlace.x, TitlePlace.y), meal = onGround(MealPlace.x, MealPlace.y);
    putImage("title_d", title.x, title.y);
    putImage("title_noodle", title.x, title.y);
    _meal = setBtn(meal.x, meal.y, "btn_noodle", [this] { eat(); });
    ask();
}

void NoodlePannle::dataChanged(std::string_view what)
{
    if (what != "day")
        return;
    _meal->setVisible(true); // where the answer gets lost, a tap asks again
    ask();
}

void NoodlePannle::ask(Action ifNotReady)
{
    const auto state = make<NoodleController>();
    state->callback = whileAlive(this, [this, ifNotReady = std::move(ifNotReady)](const Value& reply) {
        update(reply["noodle"].isSet());
        if (!_isReady)
            ifNotReady();
    });
    state->initNoodle();
}

void NoodlePannle::update(bool isReady)
{
    _isReady = isReady;
    _meal->setVisible(isReady);
}

void NoodlePannle::eat()
{
    if (!_isReady) { // the first answer got lost
        ask([] { stage().addMsgboxPanel(getText(NoMeal), Box::Ok); });
        return;
    }
    const auto meal = make<NoodleController>();
    meal->callback = whileAlive(this, [this](const Value&) { update(false); });
    meal->failed = whileAlive(this, [this] { ask(); }); // he may have eaten, and the reply got lost
    meal->commitNoodle();
}
