#include "toolkit/BasePanel.h"

#include "engine/display/Image.h"
#include "engine/display/QuadBatch.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

// From the panel's origin, in design units.
constexpr Point BackgroundPlace{0, -295};
constexpr Point TitlePlace{-180, -330};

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
    if (!_titleBackGround.empty())
        putImage(_titleBackGround, BackgroundPlace.x, BackgroundPlace.y);
    if (!_background.empty())
        putImage(_background, BackgroundPlace.x, BackgroundPlace.y);
    if (!_title.empty())
        putImage(_title, TitlePlace.x, TitlePlace.y);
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
