#include "drive/Monkey.h"

#include "engine/Clock.h"
#include "engine/platform/NativeText.h"

#include <algorithm>

namespace {

constexpr int Thumb = 1, Forefinger = 2;
constexpr int DragSteps = 5;
constexpr double Pause = 0.16; // seconds between two actions
constexpr double LongestStandstill = 70; // longer than a request may take, and the one that asks how things stand
constexpr double LongestSleep = 90;
constexpr double Patience = 900; // to see the end of a battle, and to find the way out of the rest
constexpr double LookAround = 1; // until a screen that was opened stands

// How often it does what, of a hundred actions. The rest are taps on what it sees.
constexpr int BlindTaps = 10, Drags = 16, TwoFingers = 6, BackKeys = 4, Sleeps = 2;
constexpr int LeavingTaps = 20; // one of so many taps may lead to another screen

constexpr const char* Exits[] = {"btn_close_a", "btn_exit_a", "btn_close", "btn_goBack", "guanbi", "com_exit",
    "btn_return", "btn_cancle", "btn_back"};
constexpr const char* BarButtons = "icon_"; // how the pictures of the bottom bar begin

constexpr const char* Account = "advanced";
constexpr const char* Password = "practice";

const Eyes::Seen* find(const std::vector<Eyes::Seen>& things, const std::string& name)
{
    const auto found = std::ranges::find_if(things, [&](const auto& thing) { return thing.name == name; });
    return found == things.end() ? nullptr : &*found;
}

bool leadsAway(const std::string& name)
{
    return name.starts_with(BarButtons) || std::ranges::count(Exits, name) > 0;
}

const Eyes::Seen* findExit(const std::vector<Eyes::Seen>& things)
{
    for (const char* name : Exits)
        if (const auto* exit = find(things, name))
            return exit;
    return nullptr;
}

} // namespace

Monkey::Monkey(Application& application, const Eyes& eyes, std::function<void()> step, unsigned seed)
    : _application(application), _eyes(eyes), _step(std::move(step)), _random(seed)
{
}

std::string Monkey::play(double seconds)
{
    double lastAnswer = now();
    for (const double end = now() + seconds; now() < end;) {
        const Things things = touchableThings();
        if (_sawUnknownPicture)
            return "a picture is unknown";
        if (answers(placeOn(things)) || answers(anywhere()))
            lastAnswer = now();
        if (now() - lastAnswer > LongestStandstill)
            return "nothing on the screen takes a touch any more";
        act(things);
        wait(Pause);
    }
    return "";
}

std::string Monkey::returnToStages()
{
    for (const double end = now() + Patience; now() < end; wait(LookAround)) {
        const Things things = touchableThings();
        if (find(things, "title_point"))
            return "";
        if (const auto* stages = find(things, "icon_point_2"))
            tap(stages->middle());
        else if (find(things, "btn_signIn"))
            signIn(things);
        else if (const auto* exit = findExit(things); exit && dice(2) == 0)
            tap(exit->middle()); // without the bottom bar there may be several screens to leave
        else
            tap(dice(2) == 0 ? anywhere() : placeOn(things)); // the guide may leave only the edge of a thing free
        type("m"); // a new player needs a name
    }
    return "there is no way back to the stages";
}

Monkey::Things Monkey::touchableThings()
{
    Things things = _eyes.look(_application.screen());
    _sawUnknownPicture |= find(things, "unknown") != nullptr;
    std::erase_if(things, [](const auto& thing) { return !thing.touchable; });
    return things;
}

Point Monkey::anywhere()
{
    const Screen& screen = _application.screen();
    return {double(dice(screen.stageWidth())), double(dice(screen.stageHeight()))};
}

Point Monkey::placeOn(const Things& things)
{
    return things.empty() ? anywhere() : things[dice(static_cast<int>(things.size()))].middle();
}

// Mostly without the ways to other screens: else the monkey would leave each one before it has tried anything there.
Point Monkey::toyAmong(const Things& things)
{
    Things toys = things;
    if (dice(LeavingTaps) != 0)
        std::erase_if(toys, [](const auto& thing) { return leadsAway(thing.name); });
    return placeOn(toys);
}

// A page or a field above the game takes every touch, but leads nowhere.
bool Monkey::answers(Point place) const
{
    const DisplayObject* object = _application.screen().hitTest(place);
    if (!object || object->isWithin(NativeText::layer()))
        return false;
    while (object && !object->hearsTouches())
        object = object->parent();
    return object != nullptr;
}

void Monkey::act(const Things& things)
{
    int choice = dice(100);
    const auto chosen = [&](int share) { return (choice -= share) < 0; };
    if (chosen(BlindTaps))
        tap(anywhere());
    else if (chosen(Drags))
        drag(placeOn(things), anywhere(), Thumb);
    else if (chosen(TwoFingers))
        useTwoFingers(things);
    else if (chosen(BackKeys))
        _application.send("back");
    else if (chosen(Sleeps))
        sleep();
    else
        tap(toyAmong(things));
    type(std::string(1, static_cast<char>('0' + dice(60))));
}

void Monkey::tap(Point place)
{
    _application.fingerDown(Thumb, place);
    _step();
    _application.fingerUp(Thumb, place);
    _step();
}

void Monkey::drag(Point from, Point to, int finger)
{
    _application.fingerDown(finger, from);
    for (int i = 1; i <= DragSteps; ++i) {
        _step();
        _application.fingerMoved(
            finger, {from.x + (to.x - from.x) * i / DragSteps, from.y + (to.y - from.y) * i / DragSteps});
    }
    _application.fingerUp(finger, to);
    _step();
}

void Monkey::useTwoFingers(const Things& things)
{
    const Point held = placeOn(things);
    _application.fingerDown(Forefinger, held);
    dice(2) == 0 ? tap(placeOn(things)) : drag(placeOn(things), anywhere(), Thumb);
    _application.fingerUp(Forefinger, held);
    _step();
}

void Monkey::sleep()
{
    _application.goToBackground();
    wait(LongestSleep * dice(100) / 100);
    _application.returnFromBackground();
}

// The child may have signed out.
void Monkey::signIn(const Things& things)
{
    const char* const texts[] = {Password, Account}; // the topmost field is the last one
    int field = 0;
    for (const auto& thing : things)
        if (thing.name == "field" && field < 2) {
            tap(thing.middle());
            if (NativeText::focused())
                NativeText::focused()->setText("");
            type(texts[field++]);
        }
    tap(find(things, "btn_signIn")->middle());
}

void Monkey::type(const std::string& text)
{
    if (NativeText* field = NativeText::focused())
        field->type(text);
}

void Monkey::wait(double seconds)
{
    for (double left = seconds; left > 0; left -= StepTime)
        _step();
}
