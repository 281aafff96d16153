#pragma once

#include "toolkit/BaseView.h"

class BaseChooser;

// A board over the map of the country war: what each country has, and who has the most points.
class PointsBoard : public BaseSprite {
protected:
    struct Look {
        std::string picture;
        double height, listHeight; // in design units
        const char* players; // the key of their list
        std::vector<std::pair<double, std::string (*)(const Value& player)>> columns; // behind the place
    };
    PointsBoard(Look look, Value reply) : _look(std::move(look)), _reply(std::move(reply)) { }

    void build() override;

private:
    void showCountries();

    const Look _look;
    const Value _reply;
};

// Everybody's points.
class JifenInfoPanel : public PointsBoard {
public:
    explicit JifenInfoPanel(const Value& reply);
};

// Those who fight for Tarquell, and how strong they are.
class fightInfoPanel : public PointsBoard {
public:
    explicit fightInfoPanel(const Value& reply);
};

// The last fights of the war, each of which can be watched again.
class FightReportPanel : public BaseSprite {
public:
    explicit FightReportPanel(Value reports) : _reports(std::move(reports)) { }

protected:
    void build() override;

private:
    const Value _reports; // {info, result, time}
};

class NationalwarReportView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;
};
