#include "toolkit/BasePanel.h"

#include "engine/display/Image.h"
#include "engine/display/QuadBatch.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

// On the screen, in design units: x from its middle, y from its top, wherever the panel has its origin.
constexpr Point TitlePlace{-180, 158};
constexpr Point StripPlace{0, 193};         // of title bars across the whole screen
constexpr Point FramePlace{0, 476};         // fills the room between the bars

constexpr std::string_view ContentFrame = "frame_a";

// A plate that is just large enough for the title.
bool isTitlePlate(std::string_view picture)
{
    return picture == "title_c" || picture == "title_d";
}

} // namespace

BasePanel::BasePanel(double x, double y, bool vAlign) : _posX(x), _posY(y), _vAlign(vAlign) {}

void BasePanel::build()
{
    BaseSprite::build();
    relocate(*this, _posX, _posY, _vAlign);
    initBG();
}

void BasePanel::initBG()
{
    const auto add = [this](const std::string& picture, Point place) {
        if (!picture.empty())
            putImage(picture, place.x, place.y - _posY);
    };
    const bool isFramed = _background == ContentFrame;
    if (isFramed)
        add(_background, FramePlace);
    add(_titleBackGround, isTitlePlate(_titleBackGround) ? TitlePlace : StripPlace);
    if (_hasRedBand)
        add(_title_redBground, {0, TitlePlace.y});
    if (!isFramed)
        add(_background, StripPlace);
    add(_title, TitlePlace);
}

void BasePanel::hideNotify()
{
    const Ref<BasePanel> alive(this);       // a listener may drop the panel
    disposeChildren();
    send(DisplayEvent::Complete);
    removeFromParent();
    dispose();
}

void BasePanel::showNotify()
{
    send(DisplayEvent::Complete);
}

void BasePanel::dataChanged(std::string_view) {}

void BasePanel::showWith(std::vector<std::string> sets, Action show)
{
    ++_setsToCome;
    auto shown = whileAlive(this, [this, show = std::move(show)] {
        show();
        if (--_setsToCome == 0)
            for (const std::string& what : std::exchange(_news, {}))
                dataChanged(what);
    });
    _sets.push_back(std::make_shared<AssetHold>(assets().hold(std::move(sets), std::move(shown))));
}

void BasePanel::hearNews(std::string_view what)
{
    if (disposed())
        return;
    if (_setsToCome == 0)
        dataChanged(what);
    else if (std::ranges::find(_news, what) == _news.end())
        _news.emplace_back(what);
}

void BasePanel::helpMask(const std::string& helpKey, double x, double y, double panelX, double panelY, Action pressed,
                         const std::string& picture)
{
    helpImage = putImage(picture, x, y);
    helpImage->onTouch([=, this](const Touch& touch) {
        if (!touch.began())
            return;
        if (makeHelpPanel)
            put(makeHelpPanel(helpKey), panelX, panelY);
        if (pressed)
            pressed();
    });
}

void BasePanel::resetText()
{
    textListQuad->reset();
    for (const auto& text : textList)
        textListQuad->add(*text);
}
