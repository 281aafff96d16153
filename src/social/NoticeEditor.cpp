#include "social/NoticeEditor.h"

#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "hub/InputDialog.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

// In design units; the field counts from the corner of the design area.
constexpr double TextWidth = 400, TextHeight = 200, TextSize = 26;
constexpr Point FieldPlace{140, 315};
constexpr double FieldWidth = 0.5;
constexpr int MaxLetters = 30;
constexpr double BorderWidth = 2;

void addBorder(Container& ground, const Rectangle& area, Colour colour)
{
    const double line = BorderWidth * design().scale;
    for (const Rectangle& side : {Rectangle{area.x - line, area.y - line, area.width + 2 * line, line},
             Rectangle{area.x - line, area.y + area.height, area.width + 2 * line, line},
             Rectangle{area.x - line, area.y, line, area.height},
             Rectangle{area.x + area.width, area.y, line, area.height}}) {
        const auto quad = make<Quad>(side.width, side.height, colour);
        quad->moveTo(side.x, side.y);
        ground.addChild(quad);
    }
}

}

void NoticeEditor::build()
{
    BaseSprite::build();
    _text = put(make<QuadText>("", TextSize, White, TextWidth, TextHeight, "left", "top"));
}

void NoticeEditor::show(const std::string& notice)
{
    _notice = notice;
    _text->setText(notice);
    if (!_dialog)
        return;
    std::exchange(_dialog, nullptr)->dispose();
    _save->setVisible(false);
    _edit->setVisible(true);
}

void NoticeEditor::allowEditing()
{
    _edit = PngBtn(_look.button.x, _look.button.y, _look.edit, [this] { edit(); });
    _save = PngBtn(_look.button.x, _look.button.y, _look.save, [this] { send(); });
    _save->setVisible(false);
}

void NoticeEditor::edit()
{
    _edit->setVisible(false);
    _save->setVisible(true);
    _text->setText("");
    _dialog = put(make<InputDialog>());
    _field = _dialog->addField({.x = FieldPlace.x,
        .y = FieldPlace.y,
        .width = FieldWidth,
        .maxChars = MaxLetters,
        .fontSize = TextSize,
        .colour = White});
    _field->setText(_notice);
    addGround();
}

void NoticeEditor::addGround()
{
    Rectangle area = _field->boundsInParent();
    const Point corner = _dialog->toLocal({area.x, area.y});
    area.x = corner.x;
    area.y = corner.y;
    _dialog->putImage(_look.ground)->moveTo(area.x + area.width / 2, area.y + area.height / 2);
    if (_look.border)
        addBorder(*_dialog, area, *_look.border);
}

void NoticeEditor::send()
{
    submitText(*_field, "", whileAlive(this, [this](const std::string& notice) {
        const Action putBack = whileAlive(_field.get(), [field = _field.get(), notice] { field->setText(notice); });
        const auto request = submit(notice);
        request->failed = putBack;
        request->callback = whileAlive(this, [this, putBack](const Value& reply) {
            const Value record = reply[_look.record];
            record.isSet() ? show(record["notice"].text()) : putBack();
        });
    }));
}

void NoticeEditor::hideUnder(DisplayObject& cover)
{
    if (_dialog)
        _dialog->hideUnder(cover);
}
