#pragma once

#include "activities/ActivityScreen.h"

// A free meal, when there is one: it gives energy.
class NoodlePannle : public ActivityScreen {
public:
    NoodlePannle();

protected:
    void show() override;
    void dataChanged(std::string_view what) override;

private:
    void ask(Action ifNotReady = [] {}); // whether there is a meal now
    void update(bool isReady);
    void eat();

    Ref<GameButton> _meal;
    bool _isReady = false; // as far as the server has told
};
