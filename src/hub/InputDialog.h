#pragma once

#include "engine/platform/NativeText.h"
#include "toolkit/BaseSprite.h"

#include <functional>
#include <string>
#include <vector>

// The base of all dialogs in which the player types. It lays its text fields over the screen while
// it is on the stage, and takes them away whichever way it leaves.
//
// A panel or a row that needs a field puts a plain one into itself:
//
//     const auto fields = put(make<InputDialog>());
//     _letter = fields->addField({.x = 70, .y = 300, .width = 0.8, .maxChars = 200, .lines = 5});
class InputDialog : public BaseSprite {
public:
    // Places are design units from the top left corner of the design area.
    struct Field {
        double x, y;
        double width; // part of the design area's width
        int maxChars = 9;
        bool isMasked = false;
        double fontSize = 30;
        Colour colour = Black;
        std::string restrict = {}; // "0-9"
        std::string align = "left";
        int lines = 1; // the height follows from them
    };

    Ref<NativeText> addField(const Field& field);
    // Fields lie above all that the game draws: they go while this lies over the dialog.
    void hideUnder(DisplayObject& cover);
    static bool isEmpty(const NativeText& field) { return field.text().empty(); }

protected:
    void build() override;

private:
    void showFields();
    void hideFields();

    std::vector<Ref<NativeText>> _fields;
};

// Hands on what was typed as a name or a notice: without blanks and line breaks. The field is empty from
// then on. A text with a word that players may not use is refused, and comes back into the field to be
// mended. Whatever `submit` asks the server for puts it back as well when that fails:
//
//     submitText(*_name, "11", whileAlive(this, [this](const std::string& name) {
//         const auto found = make<FamilyController>();
//         found->failed = whileAlive(this, [this, name] { _name->setText(name); });
//         found->createFamily(name);
//     }));
void submitText(NativeText& field, const std::string& ofEmptyField, std::function<void(const std::string&)> submit);
