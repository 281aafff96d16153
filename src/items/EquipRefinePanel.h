#pragma once

#include "toolkit/BasePanel.h"

class EquipObject;
class GameProgressBar;
class QuadText;

// Refines one piece of equipment with stones, once or as far as they reach. A bar fills with the points that
// the next level takes.
class EquipRefinePanel : public BasePanel {
public:
    explicit EquipRefinePanel(int piece) : BasePanel(0, 488), _curEquipId(piece) { }

protected:
    void build() override;

private:
    void addTexts();
    void refresh();
    void showLevels(const EquipObject& piece);
    void showValues(const EquipObject& piece);
    void fillBar();
    void refine(int type);
    void leave();

    const int _curEquipId; // owned id
    Value _refineExp; // the points that each level takes
    int _maxLv = 0;
    int _shownLevel = 0; // of the bar, which fills once for each level won
    bool _isFilling = false;
    Ref<GameProgressBar> _bar;
    Ref<QuadText> _barText, _level, _nextLevel, _stock;
    Ref<BaseSprite> _values;
};
