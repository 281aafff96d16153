#include "hub/InputDialog.h"

#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/text/Utf8.h"
#include "toolkit/RareHandler.h"

namespace {

constexpr int ForbiddenWord = 10057; // text

}

void InputDialog::build()
{
    BaseSprite::build();
    on(DisplayEvent::AddedToStage, [this] { showFields(); });
    on(DisplayEvent::RemovedFromStage, [this] { hideFields(); });
}

Ref<NativeText> InputDialog::addField(const Field& field)
{
    const double scale = design().scale;
    auto text = make<NativeText>(field.lines);
    text->moveTo(field.x * scale + design().deltaWidth(), field.y * scale + design().deltaHeight());
    text->setFieldWidth(field.width * design().correctWidth);
    text->setFontSize(static_cast<int>(field.fontSize * scale));
    text->setColor(field.colour);
    text->setMaxChars(field.maxChars);
    text->setDisplayAsPassword(field.isMasked);
    text->setRestrict(field.restrict);
    text->setTextAlign(field.align);
    _fields.push_back(text);
    if (onStage())
        showFields();
    return text;
}

void InputDialog::hideUnder(DisplayObject& cover)
{
    hideFields();
    cover.once(DisplayEvent::RemovedFromStage, whileAlive(this, [this] {
        if (onStage())
            showFields();
    }));
}

void InputDialog::showFields()
{
    for (const auto& field : _fields)
        NativeText::layer().addChild(field);
}

void InputDialog::hideFields()
{
    for (const auto& field : _fields)
        field->removeFromParent();
}

void submitText(NativeText& field, const std::string& ofEmptyField, std::function<void(const std::string&)> submit)
{
    constexpr char32_t wideBlank = 0x3000;

    const std::string typed = field.text().empty() ? ofEmptyField : field.text();
    std::u32string letters = characters(RareHandler::checkInputText(typed));
    std::erase_if(letters, [](char32_t c) { return c == ' ' || c == wideBlank || c == '\n' || c == '\r'; });
    const std::string text = toUtf8(letters);
    field.setText("");
    if (text.find('*') == std::string::npos)
        submit(text);
    else
        stage().addMsgboxPanel(
            getText(ForbiddenWord), Box::Ok, whileAlive(&field, [&field, text] { field.setText(text); }));
}
