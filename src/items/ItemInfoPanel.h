#pragma once

#include "toolkit/BasePanel.h"

// Tells about an item, a piece of equipment or a jewel: what it is called, sells for and gives, and where it is
// found. A tap on any frame opens it, over everything else.
class ItemInfoPanel : public BasePanel {
public:
    // `id` is that of the row. With the owned id of a piece or a jewel it shows the player's own.
    ItemInfoPanel(Value id, Value equip, Value jewel)
        : BasePanel(0, 480), _curid(std::move(id)), _equip(std::move(equip)), _jewel(std::move(jewel))
    {
    }

protected:
    void build() override;

private:
    void addPlates();
    void addFacts(const Value& row);
    std::string bloodlines(const Value& row) const;
    void addAttributes(const Value& row);
    void write(const Rectangle& box, const std::string& text);

    const Value _curid, _equip, _jewel;
};
