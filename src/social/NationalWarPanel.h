#pragma once

#include "toolkit/BasePanel.h"

class MainCityView;
class NationalWarController;
class NormalCityView;

// The map of the country war, which the player drags with a finger. Each city shows who holds it, and an arrow where
// he stands. A tap on a capital opens its country, one on another city that city; the buttons around the map lead to
// the boards of points, the last fights, the country's chat and out.
//
// It lies over both bars of the main screen. Whatever opens from it lies on top of it, and goes with it.
class NationalWarPanel : public BasePanel {
public:
    // `entry` is what the server has told when the player came.
    explicit NationalWarPanel(Value entry) : _entry(std::move(entry)) { }

    void dataChanged(std::string_view what) override;

    // What a player is in his country. Each screen has a text of its own for those of Tarquell.
    static std::string titleText(const Value& title, int inTarquell);

protected:
    void build() override;

private:
    void show();
    void addButtons();
    void refreshCityState();
    void addArrow(GameButton& city, int cityType);

    void cityHandler(const Value& city);
    void enterMainCity(const Value& country);
    void enterNormalCity(const Value& city);
    void getWarfightinfo();
    void getWarjifeninfo();
    template <class Board>
    void showBoard(void (NationalWarController::*ask)());
    void fightReportHandler();
    void chatHandler();

    const Value _entry;
    Ref<BaseSprite> _cities;
    Weak<NormalCityView> _city; // while one is open
    Weak<MainCityView> _country; // the same
};
