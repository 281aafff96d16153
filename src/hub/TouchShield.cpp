#include "hub/TouchShield.h"

#include "core/Stage.h"
#include "engine/display/Screen.h"

// A clear surface without an end. It goes by itself when its owner is disposed, who may stay in memory
// for longer.
class TouchShield::Surface : public Container {
public:
    explicit Surface(Object& owner) : _owner(&owner) { }

    std::function<void()> tapped;

    DisplayObject* hitTest(Point) override { return this; }

protected:
    void build() override
    {
        Container::build();
        on(DisplayEvent::EnterFrame, [this] {
            if (!_owner)
                dispose();
        });
        onTouch([this](const Touch& touch) {
            if (const auto act = tapped; touch.ended() && _owner && act)
                act();
        });
    }

private:
    Weak<Object> _owner;
};

void TouchShield::lay(Object& owner, std::function<void()> tapped)
{
    Screen* screen = stage().stageLayer().screen();
    if (!isLaid() && screen) {
        screen->cancelTouches();
        _surface = make<Surface>(owner);
        screen->addChild(_surface);
    }
    if (_surface)
        _surface->tapped = std::move(tapped);
}

bool TouchShield::isLaid() const
{
    return _surface && !_surface->disposed();
}

void TouchShield::lift()
{
    if (const auto surface = std::exchange(_surface, nullptr))
        surface->dispose();
}
