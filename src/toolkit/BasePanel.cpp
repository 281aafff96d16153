#include "toolkit/BasePanel.h"

#include "core/Hub.h"
#include "engine/display/Image.h"
#include "engine/display/QuadBatch.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

// On the screen, in design units: x from its middle, y from its top, wherever the panel has its origin.
constexpr Point TitlePlace{-180, 158}, ExitPlace{250, 158};
constexpr Point BarPlace{0, 193};
constexpr Point FramePlace{0, 476};

} // namespace

BasePanel::BasePanel(double x, double y, bool vAlign) : _posX(x), _posY(y), _vAlign(vAlign) { }

void BasePanel::build()
{
    BaseSprite::build();
    relocate(*this, _posX, _posY, _vAlign);
}

void BasePanel::addToScreen(const std::string& picture, Point place)
{
    if (!picture.empty())
        putImage(picture, place.x, place.y - _posY);
}

Ref<GameButton> BasePanel::addHeader(const Header& header)
{
    addToScreen(header.frame, FramePlace);
    addToScreen(header.plate, TitlePlace);
    addToScreen(header.title, TitlePlace);
    if (!header.help.empty())
        helpMask(header.help, header.helpX, TitlePlace.y - _posY);
    if (header.leadsTo.empty() && !header.leave)
        return nullptr;
    const Action open = [entryPoint = header.leadsTo] { hub().open(entryPoint); };
    return PngBtn(ExitPlace.x, ExitPlace.y - _posY, "com_exit", header.leave ? header.leave : open);
}

void BasePanel::addTitleBar(const std::string& title, const std::string& strip, bool hasRedBand)
{
    addToScreen("title_b", BarPlace);
    if (hasRedBand)
        addToScreen("title_png_red_b", {0, TitlePlace.y});
    addToScreen(strip, BarPlace);
    addToScreen(title, TitlePlace);
}

void BasePanel::addArrows(double x, double y, double scale)
{
    for (const int side : {-1, 1}) {
        const auto arrow = putImage("pveArrow_c", side * x, y);
        arrow->setScaleX(side * scale);
        arrow->setScaleY(scale);
    }
}

void BasePanel::hideNotify()
{
    const Ref<BasePanel> alive(this); // a listener may drop the panel
    disposeChildren();
    send(DisplayEvent::Complete);
    removeFromParent();
    dispose();
}

void BasePanel::showNotify()
{
    send(DisplayEvent::Complete);
}

void BasePanel::dataChanged(std::string_view) { }

void BasePanel::showWith(std::vector<std::string> sets, Action show)
{
    _sets.push_back(std::make_shared<AssetHold>(assets().hold(std::move(sets), beforeNews(std::move(show)))));
}

Action BasePanel::beforeNews(Action show)
{
    ++_partsToCome;
    return whileAlive(this, [this, show = std::move(show)] {
        show();
        if (--_partsToCome == 0)
            for (const std::string& what : std::exchange(_news, {}))
                hearNews(what);
    });
}

void BasePanel::hearNews(std::string_view what)
{
    if (disposed())
        return;
    if (_partsToCome == 0)
        dataChanged(what);
    else if (std::ranges::find(_news, what) == _news.end())
        _news.emplace_back(what);
}

void BasePanel::helpMask(const std::string& helpKey, double x, double y, double panelX, double panelY, Action pressed,
    const std::string& picture)
{
    helpImage = putImage(picture, x, y);
    helpImage->onTouch([=, this, help = Weak<BasePanel>()](const Touch& touch) mutable {
        if (!touch.began() || (help && help->parent()))
            return;
        if (makeHelpPanel)
            help = put(makeHelpPanel(helpKey), panelX, panelY).get();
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
