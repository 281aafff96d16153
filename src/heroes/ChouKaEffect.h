#pragma once

#include "toolkit/BaseSprite.h"
#include "toolkit/QuadBatchManager.h"

// A door flies in, waits, and bursts open with light and speed lines. It is golden for a draw paid in
// gems. No touch makes it quicker; at its end it sends "isOver".
class ChouKaEffect : public QuadBatchManager {
public:
    explicit ChouKaEffect(int type) : _type(type) { }

protected:
    void build() override;
    void disposing() override;

private:
    int _type; // ExtractController::Currency
};

// Plays the effect once, then calls back. Its origin is the upper left corner of the design area.
class ChouKaContainer : public BaseSprite {
public:
    explicit ChouKaContainer(Action callBack, int type = 1) : _callBack(std::move(callBack)), _type(type) { }

protected:
    void build() override;

private:
    Action _callBack;
    int _type;
};
