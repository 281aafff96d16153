#pragma once

#include "hub/TouchShield.h"
#include "toolkit/BasePanel.h"

#include <vector>

class BaseChooser;
class GameProgressBar;
class PressTracker;
class SigilObject;
struct SigilGrowth;

// A sigil on a hero grows by swallowing others. The player marks them one by one, or all of a quality,
// and sees beforehand how far his sigil would come.
class LvUpSigilPanel : public BasePanel {
public:
    explicit LvUpSigilPanel(int sigil) : BasePanel(0, 488), _id(sigil) { }

protected:
    void build() override;

private:
    void addButtons();
    void addSigil();
    void fillGrid();
    void refresh(); // after every change of the choice
    void showValues(int level);
    void showExp(const SigilGrowth& present, const SigilGrowth& coming);

    void toggle(int sigil);
    void chooseQuality(int quality);
    void choose(std::vector<int> sigils);
    void feed();
    void playFeeding();

    Ref<SigilObject> fed() const;

    const int _id; // SigilObject
    std::vector<int> _swallowed; // the marked ones, in the order of marking
    Ref<BaseSprite> _values;
    Ref<GameProgressBar> _gain, _present; // the coming experience shows behind the present one
    Ref<QuadText> _exp;
    Ref<BaseChooser> _grid;
    Ref<PressTracker> _exit, _giveUp;
    TouchShield _shield; // while the sigils are swallowed
};
