#include "hub/TouchShield.h"

#include "core/Stage.h"
#include "engine/display/Screen.h"
#include "toolkit/TouchArea.h"

// A clear surface without an end. It goes by itself when its owner is disposed, who may stay in memory
// for longer.
class TouchShield::Surface : public Container {
public:
    explicit Surface(Object& owner) : _owner(&owner) { }

    std::function<void()> tapped;

    DisplayObject* hitTest(Point) override { return this; }

    void tap()
    {
        if (const auto act = tapped; _owner && act)
            act();
    }

protected:
    void build() override
    {
        Container::build();
        on(DisplayEvent::EnterFrame, [this] {
            if (!_owner)
                dispose();
        });
        onTap(*this, [this] { tap(); });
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

bool TouchShield::tapTheTopmost()
{
    Screen* screen = stage().stageLayer().screen();
    const Ref<Surface> top(screen ? dynamic_cast<Surface*>(screen->hitTest({})) : nullptr);
    if (!top)
        return false;
    top->tap();
    return true;
}

void TouchShield::lift()
{
    if (const auto surface = std::exchange(_surface, nullptr))
        surface->dispose();
}
