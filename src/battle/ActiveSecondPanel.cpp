#include "battle/ActiveSecondPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ServerTime.h"
#include "core/TextTransformUtils.h"
#include "engine/Clock.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

constexpr int Hour = 3600;
constexpr int SoonHours = 20; // activities further off are not listed
constexpr int LongHours = 24; // more than that is not counted
constexpr double WhenOver = 48 * Hour; // an activity without a window to come

// In design units from the middle of the panel, and of a row.
constexpr Point TitlePlace{-170, -320}, ExitPlace{270, -320};
constexpr double ListTop = -245, ListWidth = 640, ListHeight = 540, RowPitch = 175;
constexpr Point TimePlace{80, 32};

constexpr Colour OpenColour = 0x00FF00, ClosedColour = 0xFF0000;

enum Texts { EndsIn = 17027, StartsIn = 17028, Hours = 17029, Minutes = 17030, Long = 17031 };

}

ActivityTime activityTime(const Value& windows, double now)
{
    for (const Value& window : windows.items()) {
        const double start = window[0].toNumber(), end = window[1].toNumber();
        if (now < start)
            return {false, start};
        if (now < end)
            return {true, end};
    }
    return {false, now + WhenOver};
}

std::string countdownText(const ActivityTime& time, double now)
{
    const int seconds = secondsLeft(time.until - now);
    const int hours = seconds / Hour;
    if (hours > LongHours)
        return getText(Long);
    const std::string left
        = hours > 0 ? std::to_string(hours) + getText(Hours) : std::to_string(seconds % Hour / 60) + getText(Minutes);
    return getText(time.isOpen ? EndsIn : StartsIn) + left;
}

void ActiveSecondPanel::build()
{
    BasePanel::build();
    putImage("title_c", TitlePlace.x, TitlePlace.y);
    putImage("title_activePoint", TitlePlace.x, TitlePlace.y);
    showWith({"activeViewBG"}, [this] { showList(); });
}

void ActiveSecondPanel::showList()
{
    const double now = serverTime();
    std::vector<Value> rows;
    const auto add = [&](const Value& timetable, bool isOpen) {
        timetable.each([&](std::string_view id, const Value& windows) {
            const int hoursAway = secondsLeft(windows[0][0].toNumber() - now) / Hour;
            if (isOpen || (!windows.empty() && hoursAway < SoonHours))
                rows.push_back(Value::object({{"bg", DataModel::activePoint[id]["className"]}, {"time", windows}}));
        });
    };
    add(openPoint, true);
    add(nextPoint, false);

    putList(rowsOf<ActiveSecondView>(), RowPitch, ListTop, ListWidth, ListHeight);
    _list->setData(std::move(rows));
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addPointPanel"); });
}

void ActiveSecondView::build()
{
    BaseView::build();
    const auto picture = putImage("active_" + config["bg"].text());
    onTap(*picture, [this] {
        if (_time.isOpen)
            hub().open("addActivePointPanel", config["bg"]);
    });

    _time = activityTime(config["time"], serverTime());
    const auto text = [this](double depth, Colour colour) {
        return put(make<QuadText>("", 26, colour, 230, 40, "left"), TimePlace.x + depth, TimePlace.y + depth);
    };
    _shadow = text(2, Black);
    _text = text(0, _time.isOpen ? OpenColour : ClosedColour);
    _ticks = startTimer(this, 1000, [this] { showTime(); });
    showTime();
}

// Who has come to the end of his time stays closed until the list is opened again.
void ActiveSecondView::showTime()
{
    const double now = serverTime();
    const std::string text = countdownText(_time, now);
    if (now >= _time.until) {
        stopTimer(_ticks);
        _time.isOpen = false;
        _text->setColor(ClosedColour);
    }
    _shadow->setText(text);
    _text->setText(text);
}
