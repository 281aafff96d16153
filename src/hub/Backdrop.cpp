#include "hub/Backdrop.h"

#include "engine/display/DisplayObject.h"
#include "hub/BottomPanel.h"
#include "hub/GameMain.h"
#include "toolkit/BasePanel.h"

namespace {

constexpr const char* UsualGround = "mainBG";

void setGround(const std::string& picture, Backdrop::Bars hidden)
{
    GameMain* main = GameMain::instance();
    if (!main)
        return;
    main->changeMainBG(picture);
    hidden == Backdrop::NoBar ? main->addTitlePanel() : main->removeTitlePanel();
    main->bottomPanel()->setVisible(hidden != Backdrop::BothBars);
}

} // namespace

void Backdrop::build()
{
    Object::build();
    // No panel waits for the ground of a mere view on it, which may never show.
    if (auto* panel = dynamic_cast<BasePanel*>(_owner.get()); panel && _style.shown)
        _style.shown = panel->beforeNews(std::move(_style.shown));
    _owner->on(DisplayEvent::AddedToStage, whileAlive(this, [this] { show(); }));
    _owner->on(DisplayEvent::RemovedFromStage, whileAlive(this, [this] { leave(); }));
    _art = assets().hold(_style.sets, whileAlive(this, [this] {
        _isLoaded = true;
        show();
    }));
}

void Backdrop::disposing()
{
    leave();
    Object::disposing();
}

void Backdrop::show()
{
    if (!_isLoaded || !_owner || !_owner->screen())
        return;
    _current = this;
    setGround(_style.picture, _style.hides);
    if (const auto shown = std::exchange(_style.shown, {}))
        shown();
}

// Another backdrop may have come already: it stays.
void Backdrop::leave()
{
    if (_current != this)
        return;
    _current = nullptr;
    setGround(UsualGround, NoBar);
}
