#pragma once

#include "engine/display/DisplayObject.h"

#include <optional>
#include <vector>

// Holds children and draws them bottom to top. Child indexes are contract: child 0 of a layer is
// its tint. Adding a child again moves it to the top.
class Container : public DisplayObject {
public:
    void addChild(Ref<DisplayObject> child);
    void addChildAt(Ref<DisplayObject> child, int index); // the index is kept within the range
    Ref<DisplayObject> removeChild(DisplayObject* child); // not disposed; nothing when it is not here
    Ref<DisplayObject> removeChildAt(int index);
    // Removes and disposes the children from `first` on; an index beyond the last one does nothing.
    void disposeChildren(int first = 0);
    void removeChildren(int first = 0);

    int childCount() const { return static_cast<int>(_children.size()); }
    DisplayObject* childAt(int index) const; // null outside the range
    int indexOf(const DisplayObject* child) const; // -1 when it is not here
    bool holds(const DisplayObject* child) const { return indexOf(child) >= 0; }

    // Cuts what is drawn, and what can be touched, to a rectangle in own coordinates.
    const std::optional<Rectangle>& clip() const { return _clip; }
    void setClip(std::optional<Rectangle> clip) { _clip = clip; }

    Rectangle bounds() const override;
    DisplayObject* hitTest(Point local) override;
    void draw(Painter& painter, const Matrix& matrix, double alpha) override;

protected:
    void disposing() override; // disposes the children too

private:
    void gather(std::vector<Ref<DisplayObject>>& family) override;
    std::vector<Ref<DisplayObject>> childrenFrom(int first) const;

    std::vector<Ref<DisplayObject>> _children;
    std::optional<Rectangle> _clip;
};

// The nearest T in which the object lies, however deep. Null: in none.
template <class T>
T* enclosing(const DisplayObject& object)
{
    for (Container* outer = object.parent(); outer; outer = outer->parent())
        if (auto* found = dynamic_cast<T*>(outer))
            return found;
    return nullptr;
}
