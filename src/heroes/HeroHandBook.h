#pragma once

#include "toolkit/BasePanel.h"

#include <vector>

class BaseChooser;

// An album of all heroes, sixteen on a page, each followed by his later forms. A tap opens the sheet about one.
class HeroHandBook : public BasePanel {
public:
    HeroHandBook() : BasePanel(0, 425) { }

    static std::vector<Value> heroes(); // rows, in the order of the album

protected:
    void build() override;

private:
    Ref<BaseChooser> _book;
};
