#pragma once

#include "core/records/EquipObject.h"
#include "toolkit/TransformPanel.h"

// A piece of equipment that a hero wears becomes a better one: it awakens or is smelted. Both cost it a few
// levels. Without a piece the screen stays empty.
class PieceChangePanel : public TransformPanel {
protected:
    PieceChangePanel(Look look, int piece);

    std::string& subject() override { return _curequip; }
    std::string refusal() override; // for a piece of which nothing better can be made
    Ref<EquipObject> piece() const;
    Value wearer() const { return _hero; } // null: nobody

    // A side of the comparison: level and first two of these attributes.
    Side side(Ref<GameFrame> frame, const std::string& name, int level, const Value& attributes,
        const EquipObject::Given& values) const;
    int levelAfter() const;

    // Equipment among the costs takes copies that nobody wears.
    std::vector<Material> materialsFrom(const Value& costs) const;
    virtual bool isFreeCopy(const EquipObject& copy) const { return copy.role_card_id == 0; }

private:
    std::string _curequip; // owned id
    Value _hero; // still known when the piece has become another one
};
