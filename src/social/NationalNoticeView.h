#pragma once

#include "toolkit/BaseSprite.h"

#include <optional>
#include <string>

class Countdown;
class QuadText;

// What a player meets first on the map of the country war: a notice board, and once he has put it away the panel of
// the phase that the war is in. One panel follows the other:
//
//     sign-up -> Tarquell calls -> with Tarquell -> the battle comes -> the map is free
//
// When the sign-up ends, each of the first three gives way to the battle's countdown.
class NationalNoticeView : public BaseSprite {
public:
    // `entry` is what the server has told when the map opened: `registration` (1: signed up) and
    // `tarquell_registration` (1: may join, 2: has joined).
    explicit NationalNoticeView(Value entry) : _entry(std::move(entry)) { }

protected:
    void build() override;

private:
    void exit();
    void refush(const Value& dates); // shows the phase that these dates mean

    const Value _entry;
};

// When the phases end, by the server's time, and which days it names.
struct WarDates {
    explicit WarDates(const Value& reply);

    double signUpEnds, battleBegins;
    std::string startDay, endDay;
};

// One phase: its picture, the time that is left, and a button. It lies on the map without holding back any touch
// beside it.
class WarPhasePanel : public BaseSprite {
public:
    explicit WarPhasePanel(WarDates dates) : _dates(std::move(dates)) { }

protected:
    // Most pictures have a field for the time alone, some one for a day above it.
    void show(const std::string& picture, double until, const std::optional<std::string>& day = {});
    virtual void end(); // the time is over

    bool isOver() const; // the countdown has come to 0
    void giveWayTo(Ref<WarPhasePanel> next);

    const WarDates _dates;

private:
    Ref<Countdown> _countdown;
    Ref<QuadText> _time;
};

// The player can sign up.
class NationalwarEnterPanel : public WarPhasePanel {
public:
    using WarPhasePanel::WarPhasePanel;

protected:
    void build() override;

private:
    void press();
};

// Who has signed up may be called by Tarquell, the sixth side.
class NationalwarTarquellPanel : public WarPhasePanel {
public:
    NationalwarTarquellPanel(bool isCalled, WarDates dates) : WarPhasePanel(std::move(dates)), _isCalled(isCalled) { }

protected:
    void build() override;

private:
    void press();

    const bool _isCalled;
};

// He has joined Tarquell, and waits for the end of the sign-up.
class NationalwarfenpeiPanel : public WarPhasePanel {
public:
    using WarPhasePanel::WarPhasePanel;

protected:
    void build() override;
};

// The sign-up is over; the battle comes. This panel can be put away.
class NationalwarfightPanel : public WarPhasePanel {
public:
    using WarPhasePanel::WarPhasePanel;

protected:
    void build() override;
    void end() override { dispose(); }

private:
    void press();
};
