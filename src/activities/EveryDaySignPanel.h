#pragma once

#include "activities/ActivityScreen.h"
#include "core/BaseController.h"

class GameProgressBar;
class QuadText;

// The player signs each day, and after three days in a row he gets something.
class EveryDaySignPanel : public ActivityScreen {
public:
    EveryDaySignPanel();

protected:
    void show() override;
    void dataChanged(std::string_view what) override;

private:
    void ask();
    void sign();
    void update(const Value& state);

    Ref<Image> _stamp;
    Ref<QuadText> _progress;
    Ref<GameProgressBar> _bar;
};

class EveryDaySginController : public BaseController {
public:
    void initData();
    void commitEveryDaySgin();
};
