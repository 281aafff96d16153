#pragma once

#include "toolkit/BaseHeroPanel.h"

class SigilObject;

// The eight places for sigils of a hero, around his card and his values. A free place leads to the
// sigils that nobody wears; a tap on a sigil tells what it gives, and changes, levels or takes it off.
class PersonSigilPanel : public BaseHeroPanel {
public:
    PersonSigilPanel() : BaseHeroPanel(0, 410) { }

    void dataChanged(std::string_view what) override;

protected:
    void build() override;

private:
    void refresh(); // for another hero
    void showSigils(); // and his values, which they change
    void sigilViewClick(int place);
    void showSigil(const SigilObject& sigil, int place);
    void levelUp(int sigil);
    void takeOff(int sigil);

    Ref<BaseSprite> _places;
};
