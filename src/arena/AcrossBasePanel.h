#pragma once

#include "toolkit/BasePanel.h"

#include <array>

class Backdrop;
class Countdown;

// What both phases of the tournament between the servers show: who won the last one, and how long the phase lasts.
class AcrossBasePanel : public BasePanel {
public:
    explicit AcrossBasePanel(const Value& remainingTime)
        : BasePanel(0, 56), _remainingTime(remainingTime.toNumber()) { }

protected:
    void build() override;
    virtual void show(); // when the pictures are there

    // From the panel's origin, in design units.
    static constexpr double FrameHeight = 420; // the middle of the frame
    Rectangle _championBox{-280, 108, 560, 36};

private:
    void showTime(int left);

    const double _remainingTime; // seconds
    Ref<Backdrop> _ground;
    Ref<Countdown> _countdown;
    Ref<BaseSprite> _time;
};

// The first phase: the player reads the rules and signs up.
class AcrossRegistratePanel : public AcrossBasePanel {
public:
    using AcrossBasePanel::AcrossBasePanel;

    void registrate();
    void registrateState(bool isSignedUp);

protected:
    void show() override;

private:
    Ref<GameButton> _signUp;
};

// The second phase: the best eight in their bracket, and in its middle the champion, once he is known. The player
// looks at their teams, guesses who will win, and reads how he has fared himself.
class AcrossFinalsPanel : public AcrossBasePanel {
public:
    using AcrossBasePanel::AcrossBasePanel;

    void showTeam(const Value& finalist);

    // A lit line of the bracket: its middle, from the panel's origin.
    struct Line {
        const char* picture;
        double x, y;
        bool isUpsideDown, isMirrored;
    };
    // From the cell of this place to the middle.
    static std::array<Line, 3> pathFrom(int place);

protected:
    void build() override;
    void show() override;

private:
    void addChampion(const Value& champion);
    void addPath(const Value& champion);
    void addFinalists();
};
