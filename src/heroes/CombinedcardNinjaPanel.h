#pragma once

#include "hub/TouchShield.h"
#include "toolkit/BasePanel.h"

#include <map>
#include <string>

class CustomizeChooser;

// The player puts his heroes around a fusion card, whose members they become when he saves them all
// together. A tap on a place opens the list of those who fit there.
class CombinedcardNinjaPanel : public BasePanel {
public:
    CombinedcardNinjaPanel() : BasePanel(0, 410) { }

    // The screen gives way to the list of heroes and is built anew afterwards, so these two outlive it.
    static inline std::string _curHeroId; // owned id of the fusion card
    static inline std::map<int, int> list; // place to owned id: chosen, not saved yet

    static void getchooser(int index, int heroId) { list[index] = heroId; }

protected:
    void build() override;

private:
    void show();
    void refresh();
    void save();
    void celebrate();

    Ref<CustomizeChooser> _ring;
    TouchShield _shield; // while the members melt
};
