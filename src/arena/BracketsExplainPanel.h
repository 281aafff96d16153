#pragma once

#include "toolkit/BasePanel.h"

// Which servers fight each other in the mines, and in which league the player's own one is.
class BracketsExplainPanel : public BasePanel {
public:
    // `leagues` holds `raresInfo`, lists of server numbers named "r1", "r2" ..., and `rare`, the player's own.
    explicit BracketsExplainPanel(const Value& leagues) : BasePanel(0, 488), _leagues(leagues) { }

    static std::string text(const Value& leagues);

protected:
    void build() override;

private:
    const Value _leagues;
};
