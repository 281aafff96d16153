#pragma once

#include "toolkit/BasePanel.h"

class QuadText;

// The storeroom with gold, silver and bronze chests, and the keys to them. A chest opens alone or with nine
// others; what is missing for that can be bought on the way.
class BoxPanel : public BasePanel {
public:
    BoxPanel() : BasePanel(0, 488) { }

protected:
    void build() override;

private:
    void show();
    void refreshPanel();
    void open(int box, int count);
    void send(int box, int count, bool buysMissing);
    void reveal(int box, const Value& awards);

    static constexpr int Kinds = 3;
    Ref<QuadText> _boxes[Kinds], _keys[Kinds];
};
