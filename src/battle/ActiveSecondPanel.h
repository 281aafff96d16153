#pragma once

#include "toolkit/BaseView.h"
#include "toolkit/ListPanel.h"

class QuadText;

// When an activity is open, or opens next, as its list of windows tells. Times are seconds since 1970.
struct ActivityTime {
    bool isOpen = false;
    double until = 0; // its end, or its beginning
};
ActivityTime activityTime(const Value& windows, double now);

// "Ends in 2 h"
std::string countdownText(const ActivityTime& time, double now);

// The special activities: those that are open, and below them those that open soon. Each counts down.
class ActiveSecondPanel : public ListPanel {
public:
    ActiveSecondPanel() : ListPanel(0, 488) { }

    // The timetable that came last: windows by activity id.
    static inline Value openPoint = Value::object();
    static inline Value nextPoint = Value::object();

protected:
    void build() override;

private:
    void showList();
};

class ActiveSecondView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;

private:
    void showTime();

    ActivityTime _time;
    unsigned _ticks = 0; // timer
    Ref<QuadText> _text, _shadow;
};
