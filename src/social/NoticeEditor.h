#pragma once

#include "core/BaseController.h"
#include "toolkit/BaseSprite.h"

#include <functional>
#include <optional>
#include <string>

class InputDialog;
class NativeText;
class QuadText;

// A notice for many players to read. Those who may write it have a button that puts a text field in its
// place, and one that sends what they have typed:
//
//     _notice = put(make<NoticeEditor>(NoticeEditor::Look{.edit = "btn_award", ...}), -180, 318);
//     _notice->submit = [](const std::string& text) {
//         const auto war = make<NationalWarController>();
//         war->getText(text);          // keeps the new record
//         return war;
//     };
//     _notice->show(country["notice"].text());
//     if (isLeader)
//         _notice->allowEditing();
//
// Its origin is the upper left corner of the notice. The field lies at one place of the screen for all of
// them, so the notice should begin there as well.
class NoticeEditor : public BaseSprite {
public:
    struct Look {
        std::string edit, save; // the buttons, one in place of the other
        std::string ground; // of the field
        Point button; // their middle, from the origin
        std::string record; // the key under which the reply carries the record with its `notice`
        std::optional<Colour> border = {}; // of the field
    };
    explicit NoticeEditor(Look look) : _look(std::move(look)) { }

    std::function<Ref<BaseController>(const std::string& notice)> submit;

    void show(const std::string& notice); // also ends the editing
    void allowEditing();
    void hideUnder(DisplayObject& cover); // the field, as InputDialog does

protected:
    void build() override;

private:
    void edit();
    void addGround();
    void send();

    const Look _look;
    std::string _notice;
    Ref<QuadText> _text;
    Ref<GameButton> _edit, _save;
    Ref<InputDialog> _dialog; // while the notice is being edited
    Ref<NativeText> _field;
};
