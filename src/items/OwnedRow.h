#pragma once

#include "toolkit/BaseView.h"

#include <functional>
#include <string>
#include <vector>

class EquipObject;
class JewelObject;

// What a thing gives, a line for each attribute: "Attack:+146". Rows have room for three. Of more, a jewel shows
// the first ones, and equipment the last one in the third line.
std::vector<std::string> attributeLines(const JewelObject& jewel, int levels = 0); // so many levels later
std::vector<std::string> attributeLines(const EquipObject& piece);
std::vector<std::string> attributeLines(const EquipObject& piece, const Value& attributes); // only these

// A row about a piece of equipment or a jewel of the player, with what it gives. Most have a button:
//
//     void EquipJewelView::build()
//     {
//         OwnedRow::build();
//         addButton("gem_big_btn", [id = config["id"]] { hub().open("addSetJewelPanel", id); });
//     }
class OwnedRow : public BaseView {
public:
    static constexpr double Height = 110; // the pitch of such rows

    using BaseView::BaseView;

protected:
    using Action = std::function<void()>;

    void build() override;
    virtual std::vector<std::string> values() const; // three lines at most
    void addButton(const std::string& picture, Action tapped);
};
