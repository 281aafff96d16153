#pragma once

#include "toolkit/Frames.h"

#include <vector>

// A thing that a change uses up: its frame, how many the player has, and how many it takes.
struct Material {
    Ref<GameFrame> frame;
    int held = 0, needed = 0;

    bool isEnough() const { return held >= needed; }
    Colour colour() const; // of the texts about it: green, or red when it is short
};

// The items in a list of costs, {id: count}. What is none, such as a currency, has no place here.
std::vector<Material> itemMaterials(const Value& costs);

// The materials of a change, in a row of six cells. Those that are short are red.
//
//     _materials = put(make<MaterialRow>(itemMaterials(row["summonStarItem"][level])), 0, 120);
//     ...
//     if (!_materials->isComplete())
//         stage().addMsgboxPanel(getText(10061), Box::Ok);
//
// Heroes and equipment go in by hand:
//
//     materials.push_back({heroFrame(form), copies, 2});
class MaterialRow : public BaseSprite {
public:
    explicit MaterialRow(std::vector<Material> materials, int cells = 6)
        : _materials(std::move(materials)), _cells(cells)
    {
    }

    bool isComplete() const;
    void useUp() { _shown->disposeChildren(); } // the cells stay

protected:
    void build() override;

private:
    std::vector<Material> _materials;
    int _cells;
    Ref<BaseSprite> _shown;
};
