#include "engine/display/Container.h"

#include "engine/display/Painter.h"
#include "engine/display/Screen.h"

void Container::addChild(Ref<DisplayObject> child)
{
    addChildAt(std::move(child), childCount());
}

void Container::addChildAt(Ref<DisplayObject> child, int index)
{
    if (!child || disposed() || child->disposed() || isWithin(*child))
        return;

    if (child->_parent && child->_parent != this) {
        const Ref<Container> alive(this);
        child->removeFromParent();
        if (!child->_parent) // else a handler has put it elsewhere
            addChildAt(std::move(child), index);
        return;
    }

    const bool arrives = !child->_parent; // else it only changes its place in the order
    if (!arrives)
        _children.erase(_children.begin() + indexOf(child.get()));
    _children.insert(_children.begin() + std::clamp(index, 0, childCount()), child);
    child->_parent = this;
    if (arrives && onStage())
        child->tellStage();
}

Ref<DisplayObject> Container::removeChild(DisplayObject* child)
{
    return removeChildAt(indexOf(child));
}

Ref<DisplayObject> Container::removeChildAt(int index)
{
    if (index < 0 || index >= childCount())
        return nullptr;
    const Ref<Screen> left = screen();
    const Ref<DisplayObject> child = std::move(_children[index]);
    _children.erase(_children.begin() + index);
    child->_parent = nullptr;
    if (left) {
        left->releaseRemoved();
        child->tellStage();
    }
    return child;
}

void Container::removeChildren(int first)
{
    const Ref<Container> alive(this);
    const auto leaving = childrenFrom(first);
    for (const Ref<DisplayObject>& child : leaving)
        removeChild(child.get());
}

void Container::disposeChildren(int first)
{
    const Ref<Container> alive(this);
    const auto leaving = childrenFrom(first);
    for (const Ref<DisplayObject>& child : leaving) {
        if (removeChild(child.get()))
            child->dispose();
    }
}

// A copy: handlers may add children meanwhile, and those stay.
std::vector<Ref<DisplayObject>> Container::childrenFrom(int first) const
{
    return {_children.begin() + std::clamp(first, 0, childCount()), _children.end()};
}

DisplayObject* Container::childAt(int index) const
{
    return index >= 0 && index < childCount() ? _children[index].get() : nullptr;
}

int Container::indexOf(const DisplayObject* child) const
{
    if (!child || child->_parent != this)
        return -1;
    const auto found = std::ranges::find(_children, child, &Ref<DisplayObject>::get);
    return found == _children.end() ? -1 : static_cast<int>(found - _children.begin());
}

Rectangle Container::bounds() const
{
    if (_children.empty())
        return {};
    Rectangle all = _children.front()->boundsInParent();
    for (const Ref<DisplayObject>& child : _children)
        all = all.united(child->boundsInParent());
    return all;
}

DisplayObject* Container::hitTest(Point local)
{
    if (!visible() || !touchable() || (_clip && !_clip->contains(local)))
        return nullptr;
    for (int i = childCount() - 1; i >= 0; --i) {
        DisplayObject& child = *_children[i];
        const Matrix place = child.matrix();
        if (place.determinant() == 0) // shrunk to nothing
            continue;
        if (DisplayObject* hit = child.hitTest(place.inverse().map(local)))
            return hit;
    }
    return nullptr;
}

void Container::draw(Painter& painter, const Matrix& matrix, double alpha)
{
    if (_clip)
        painter.pushClip(matrix.mapBounds(*_clip));
    for (const Ref<DisplayObject>& child : _children) {
        if (child->visible() && child->alpha() > 0)
            child->draw(painter, child->matrix().then(matrix), alpha * child->alpha());
    }
    if (_clip)
        painter.popClip();
}

void Container::gather(std::vector<Ref<DisplayObject>>& family)
{
    DisplayObject::gather(family);
    for (const Ref<DisplayObject>& child : _children)
        child->gather(family);
}

void Container::disposing()
{
    const auto children = std::exchange(_children, {});
    for (const Ref<DisplayObject>& child : children) {
        child->_parent = nullptr;
        child->dispose();
    }
    DisplayObject::disposing();
}
