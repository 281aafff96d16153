#pragma once

#include "toolkit/BasePanel.h"

#include <string>

class BeastObject;

// Seals a beast into a hero, who then alone gets what it adds, and more of it; some heroes also gain
// bloodlines. The cheap way may fail, the best one never does. The player sees beforehand what either
// would bring.
class BeastSealNinjaPanel : public BasePanel {
public:
    BeastSealNinjaPanel() : BasePanel(0, 488) { }

    // What the player has picked; it outlives the trips to the pickers.
    static inline std::string ninjaContainer; // owned card id, or empty
    static inline int beastSeal = 0; // 0: none

protected:
    void build() override;

private:
    void show();
    void addPlaces();
    void addMethod(int index);
    void addPreview(const BeastObject& beast, int index);
    void addBloodlines(const Value& bloodlines, double x);
    void seal(int method);
};
