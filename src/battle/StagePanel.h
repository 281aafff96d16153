#pragma once

#include "battle/StageChain.h"
#include "toolkit/BaseView.h"
#include "toolkit/ListPanel.h"

class QuadText;
class StageView;
class SweepDialog;
class TabStrip;

// A screen on which the player picks a stage of a chain. A strip of tabs with two arrows leads through
// the areas; below it stand the open stages of one area, the newest on top. A tap on a stage opens an
// information block under it, which tells what it costs and gives.
class StagePanel : public ListPanel {
public:
    const StageChain& chain;

    void refresh(int area); // an unknown area shows the one before it
    void IndexArean(int area) { refresh(area); }
    void refreshScrollPannel(int index); // by the place of its tab
    void showNextArea() { refreshScrollPannel(_curArean + 1); }

    double rowHeight() const { return _rowHeight; }
    void toggleInfo(StageView& row); // a tap on a stage
    void createSweepPanel(const Value& stage);

    void hideNotify() override;
    void dataChanged(std::string_view what) override;
    Value shownNow(const Value&) const override { return chain.firstArea + _curArean; }

protected:
    explicit StagePanel(const StageChain& chain) : ListPanel(0, 488), chain(chain) { }

    void build() override;

    // --- What the screens of the chains do in their own ways.
    virtual Ref<BaseView> makeRow(int slot, const Value& record) = 0;
    // The rows of an area: its stages, and one that leads on when a later area is open.
    virtual std::vector<Value> getPvePoint(int area) const;
    // The two lines above the drops.
    virtual std::string firstInfoLine(const Value& stage) const = 0;
    virtual std::string secondInfoLine(const Value& stage) const = 0;
    virtual void showRows() { } // runs after the rows have been made
    virtual Ref<SweepDialog> makeSweepDialog(const Value&) { return nullptr; }

    static std::string gainAndCost(const Value& stage);
    std::string triesLine(const Value& stage) const;
    void openInfoOf(int stage);

    std::string _title;
    bool _hasRedBand = false; // behind the title
    std::string _infoPicture = "com_info_block";
    std::string _tabDigits = "beastTop_";
    double _rowHeight = 113; // design units
    bool _arrowBlinks = true; // while there are newer stages in later areas

private:
    void buildInfo();
    void refreshPveArea();
    void refreshInfoBlock(int stage); // -1: none
    void closeInfo();

    int _curArean = 0; // from the first area on
    int _pointId = -1; // the stage whose information is open
    Ref<TabStrip> _areas;
    Ref<BaseSprite> _infoBlock, _drops;
    Ref<QuadText> _firstLine, _secondLine;
    Ref<SweepDialog> _sweepDialog;
};

// A row of such a screen: a stage with its picture, name, number and a drawn blade that starts the fight.
class StageView : public BaseView {
public:
    StageView(StagePanel& panel, int slot, const Value& record);

    const int id; // of the stage
    void showMark(bool isInfoOpen);

protected:
    void build() override;

    // --- Steps that rows add or change.
    virtual void buildStage();
    virtual std::string ground() const = 0; // name of the plate
    virtual void fight() = 0;

    // A row with one line that a tap follows.
    void buildLink(const std::string& plate, const std::string& text, Action action);
    // A stage that is won shows its stars, and a broom to who has won all of them and is far enough; the
    // newest one calls for the player.
    void addProgress(bool canSweep);

    StagePanel& _panel;
    const Value _stage; // its static row; null for a link
    Ref<BaseSprite> _tile; // all that opens the information; blade and broom lie above it

private:
    int tries() const; // without any the row is grey
    void addNewestMarks();
    void addStars();
    void addSweep();

    Ref<Image> _mark;
};

// A tab of the strip: the title of an area, or its number; the last one is still locked.
class PointAreaView : public BaseView {
public:
    PointAreaView(const StageChain& chain, std::string digits, int slot, const Value& record)
        : BaseView(slot, record), _chain(chain), _digits(std::move(digits))
    {
    }

protected:
    void build() override;

private:
    const StageChain& _chain;
    std::string _digits;
};
