#pragma once

#include "social/PlayerRow.h"

class BaseChooser;

// A fortress or a city, over the dimmed map: who holds it, who defends it, and what the player can do there.
class NormalCityView : public BaseSprite {
public:
    explicit NormalCityView(Value city) : _city(std::move(city)) { } // as the server has just told it

    void ask(); // the server, how things stand
    void refresh(); // takes what is known of the city and the player by now

protected:
    void build() override;

private:
    void addTexts();
    void addButtons();
    void show(const Value& city);

    const Value _city;
    Ref<QuadText> _steps, _defences, _owner;
    Ref<BaseChooser> _garrison;
};

// One of its defenders. The player can withdraw himself.
class GarrisonView : public PlayerRow {
public:
    GarrisonView(int dataIndex, Value config) : PlayerRow(dataIndex, std::move(config), NationLook) { }

protected:
    void build() override;

private:
    bool isPlayer() const;
};
