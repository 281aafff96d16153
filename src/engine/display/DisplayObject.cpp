#include "engine/display/DisplayObject.h"

#include "engine/display/Screen.h"

#include <cmath>
#include <numbers>

void DisplayObject::setRotation(double radians)
{
    _rotation = std::remainder(radians, 2 * std::numbers::pi);
}

void DisplayObject::setWidth(double width)
{
    _scaleX = 1;
    if (const double natural = boundsInParent().width; natural > 0)
        _scaleX = width / natural;
}

void DisplayObject::setHeight(double height)
{
    _scaleY = 1;
    if (const double natural = boundsInParent().height; natural > 0)
        _scaleY = height / natural;
}

Matrix DisplayObject::matrix() const
{
    Matrix m{_scaleX, 0, 0, _scaleY, 0, 0};
    if (_rotation != 0) {
        const double cosine = std::cos(_rotation), sine = std::sin(_rotation);
        m = {cosine * _scaleX, sine * _scaleX, -sine * _scaleY, cosine * _scaleY, 0, 0};
    }
    m.tx = _x - _pivotX * m.a - _pivotY * m.c;
    m.ty = _y - _pivotX * m.b - _pivotY * m.d;
    return m;
}

Matrix DisplayObject::matrixToStage() const
{
    Matrix m = matrix();
    for (const DisplayObject* outer = _parent; outer; outer = outer->_parent)
        m = m.then(outer->matrix());
    return m;
}

Point DisplayObject::toLocal(Point stagePosition) const
{
    return matrixToStage().inverse().map(stagePosition);
}

Point DisplayObject::toStage(Point localPosition) const
{
    return matrixToStage().map(localPosition);
}

Screen* DisplayObject::screen() const
{
    const DisplayObject* top = this;
    while (top->_parent)
        top = top->_parent;
    return dynamic_cast<Screen*>(const_cast<DisplayObject*>(top));
}

bool DisplayObject::isWithin(const DisplayObject& ancestor) const
{
    const DisplayObject* object = this;
    while (object && object != &ancestor)
        object = object->_parent;
    return object != nullptr;
}

void DisplayObject::removeFromParent()
{
    if (_parent)
        _parent->removeChild(this);
}

DisplayObject* DisplayObject::hitTest(Point local)
{
    return _visible && _touchable && bounds().contains(local) ? this : nullptr;
}

void DisplayObject::onTouch(TouchHandler handler)
{
    if (!disposed())
        _touchHandlers.push_back(std::make_shared<TouchHandler>(std::move(handler)));
}

void DisplayObject::touched(const Touch& touch)
{
    const Ref<DisplayObject> alive(this);
    const auto handlers = _touchHandlers;
    for (const auto& handler : handlers) {
        if (disposed())
            return;
        (*handler)(touch);
    }
}

void DisplayObject::listenerAdded(std::string_view type)
{
    if (type == DisplayEvent::EnterFrame && !_hearsFrames) {
        _hearsFrames = true;
        Screen::hearFrames(*this);
    }
}

void DisplayObject::gather(std::vector<Ref<DisplayObject>>& family)
{
    family.emplace_back(this);
}

// A handler may change the tree, which tells those that it moves at once. So each object is told
// only when what it heard last is no longer true: nobody hears a thing twice, and nobody misses it.
void DisplayObject::tellStage()
{
    std::vector<Ref<DisplayObject>> family;
    gather(family);
    for (const Ref<DisplayObject>& object : family) {
        const bool there = object->onStage();
        if (there == object->_toldOnStage)
            continue;
        object->_toldOnStage = there;
        object->send(there ? DisplayEvent::AddedToStage : DisplayEvent::RemovedFromStage);
    }
}

void DisplayObject::beforeDisposing()
{
    removeFromParent();
}

void DisplayObject::disposing()
{
    removeFromParent(); // a handler may have put it back
    const auto ended = std::exchange(_touchHandlers, {});
    EventDispatcher::disposing();
}
