#pragma once

#include "engine/platform/NativeText.h"
#include "toolkit/BaseSprite.h"

#include <string>
#include <vector>

// The base of all dialogs in which the player types. It lays its text fields over the screen while
// it is on the stage, and takes them away whichever way it leaves.
class InputDialog : public BaseSprite {
protected:
    // Places are design units from the top left corner of the design area.
    struct Field {
        double x, y;
        double width;               // part of the design area's width
        int maxChars = 9;
        bool isMasked = false;
        double fontSize = 30;
        Colour colour = Black;
        std::string restrict = {};      // "0-9"
        std::string align = "left";
    };

    void build() override;
    // Takes the touches beside the dialog, which stands in a panel.
    void coverScreen();
    Ref<NativeText> addField(const Field& field);
    static bool isEmpty(const NativeText& field) { return field.text().empty(); }

private:
    void showFields();
    void hideFields();

    std::vector<Ref<NativeText>> _fields;
};
