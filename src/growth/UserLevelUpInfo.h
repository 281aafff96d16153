#pragma once

#include "toolkit/InfoSheet.h"

class CardObject;

// What new levels have brought to a hero.
class UserLevelUpInfo : public InfoSheet {
public:
    UserLevelUpInfo(Ref<CardObject> hero, int before); // the level that he had

protected:
    void build() override;

private:
    void addValue(double x, double y, int label, std::string_view attribute, double gainX);

    Ref<CardObject> _hero;
    int _before;
};
