#include "toolkit/TransformPanel.h"

#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "engine/text/Utf8.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/ParticleEffect.h"
#include "toolkit/QuadText.h"
#include "toolkit/TouchArea.h"

#include <algorithm>

namespace {

constexpr int MaterialsShort = 10061; // text

// From the panel's origin, in design units.
constexpr Point BoardPlace{0, -15};
constexpr double LeftX = -160, RightX = 160, PictureHeight = -85;
// Three lines stand in the fields of the board; a fourth one goes before them.
constexpr double LineTop = 39, LinePitch = 42, LineWidth = 240, LineHeight = 32;
constexpr int Fields = 3;
constexpr double LabelSize = 24;
constexpr double MaterialsHeight = 230, ButtonHeight = 340;
constexpr Colour Green = 0x00ff00, Red = 0xff0000;

constexpr double FadeTime = 2;
constexpr double BurstScale = 1.5, BurstTime = 0.5, BurstSpeed = 60;

int lengthOf(const std::string& text)
{
    return static_cast<int>(characters(text).size());
}

} // namespace

void TransformPanel::build()
{
    BasePanel::build();
    addHeader({.title = _look.title, .help = _look.help, .leave = [this] { leave(); }});
    _content = put(make<BaseSprite>());
    show();
}

void TransformPanel::show()
{
    _content->disposeChildren();
    _left = _right = _lock = nullptr;
    _isSent = false;
    _content->putImage("evo_bg", BoardPlace.x, BoardPlace.y);
    _place = _look.emptyPlace.empty() ? nullptr : _content->putImage(_look.emptyPlace, LeftX, PictureHeight);
    if (_place)
        onTap(*_place, [this] { choose(); });
    if (_look.isWholeButton)
        _button = _content->PngBtn(0, ButtonHeight, _look.button, [this] { press(); });
    else
        _button = _content->setPngBtn(0, ButtonHeight, _look.button, [this] { press(); });

    const Side left = subject().empty() ? Side() : before();
    const Side right = left.picture ? after() : Side();
    if (left.picture) {
        if (_place)
            _place->setAlpha(0);
        left.picture->setTouchable(false); // a tap reaches the place beneath
        _left = _content->put(left.picture, LeftX, PictureHeight);
    }
    _leftTexts = _content->put(make<BaseSprite>());
    if (right.picture) {
        _right = _content->put(right.picture, RightX, PictureHeight);
        if (_look.isLocked)
            _lock = _content->putImage("evo_lock", RightX, PictureHeight);
        showLines(left.lines, LeftX, *_leftTexts);
        showLines(right.lines, RightX, *_content);
    }
    _materials
        = _content->put(make<MaterialRow>(right.picture ? materials() : std::vector<Material>()), 0, MaterialsHeight);
}

void TransformPanel::showLines(const std::vector<Line>& lines, double x, BaseSprite& layer)
{
    double y = LineTop - LinePitch * std::max(0, static_cast<int>(lines.size()) - Fields);
    for (const Line& line : lines) {
        const auto text = make<QuadText>(line.label + line.value, LabelSize, Green, LineWidth, LineHeight);
        const int labelLength = lengthOf(line.label);
        if (labelLength > 0)
            text->setTextColor(0, labelLength - 1, White);
        if (line.tooLowFrom >= 0)
            text->setTextColor(labelLength + line.tooLowFrom, lengthOf(line.label + line.value) - 1, Red);
        layer.put(text, x - LineWidth / 2, y);
        y += LinePitch;
    }
}

void TransformPanel::press()
{
    if (!_left)
        return;
    if (!_materials->isComplete()) {
        tell(getText(MaterialsShort));
        return;
    }
    if (const std::string reason = refusal(); !reason.empty()) {
        tell(reason);
        return;
    }
    if (_isSent || !_right)
        return;
    const std::string who = subject();
    const auto controller = send();
    controller->failed = whileAlive(this, [this, who] { showAgain(who); });
    costItemAndFlushPanel();
}

void TransformPanel::tell(const std::string& reason)
{
    stage().addMsgboxPanel(reason, Box::Ok);
    refused();
}

void TransformPanel::showAgain(const std::string& who)
{
    subject() = who;
    show();
    refused();
}

void TransformPanel::costItemAndFlushPanel()
{
    if (!std::exchange(_isSent, true)) {
        GameJuggler::changeAlpha(_left.get(), FadeTime, 0);
        if (_place)
            GameJuggler::changeAlpha(_place.get(), FadeTime, 1);
        if (_lock)
            GameJuggler::changeAlpha(_lock.get(), FadeTime, 0);
        _leftTexts->disposeChildren();
        _materials->useUp();
        subject().clear();
    }
    ParticleEffect(*_content,
        Value::object({{"pex", "swallow"}, {"png", "swallow"}, {"posx", RightX}, {"posy", PictureHeight},
            {"scaleX", BurstScale}, {"scaleY", BurstScale}, {"duration", BurstTime}, {"speed", BurstSpeed}}))
        .addEffect();
}
