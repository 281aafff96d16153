#pragma once

#include "engine/Event.h"
#include "engine/Geometry.h"
#include "engine/display/Touch.h"

#include <functional>
#include <string>

class Container;
class Painter;
class Screen;

// Events that every display object sends. Those of the stage reach every descendant, at once and
// each time; their handlers may change the tree. Disposing an object takes it off the stage first.
namespace DisplayEvent {
inline constexpr std::string_view AddedToStage = "addedToStage";
inline constexpr std::string_view RemovedFromStage = "removedFromStage";
inline constexpr std::string_view EnterFrame = "enterFrame"; // each step of 1/60 s, on the stage only
inline constexpr std::string_view Complete = "complete";
}

// A picture or a text that can be seen, and where, in the object's own coordinates. A picture goes
// by the name of its texture.
struct Shown {
    std::string name;
    bool isText = false;
    Rectangle area;
};

// Anything that can be seen: it has a place, a size and a parent. Places and sizes are in the
// parent's pixels; there is no scaled root.
class DisplayObject : public EventDispatcher {
public:
    double x() const { return _x; }
    double y() const { return _y; }
    double pivotX() const { return _pivotX; }
    double pivotY() const { return _pivotY; }
    double scaleX() const { return _scaleX; }
    double scaleY() const { return _scaleY; }
    double rotation() const { return _rotation; } // radians, within a half turn
    double alpha() const { return _alpha; }
    bool visible() const { return _visible; }
    bool touchable() const { return _touchable; }
    const std::string& name() const { return _name; }

    void setX(double x) { _x = x; }
    void setY(double y) { _y = y; }
    void moveTo(double x, double y) { _x = x, _y = y; }
    void setPivot(double x, double y) { _pivotX = x, _pivotY = y; }
    void setPivotX(double x) { _pivotX = x; }
    void setPivotY(double y) { _pivotY = y; }
    void setScaleX(double scale) { _scaleX = scale; }
    void setScaleY(double scale) { _scaleY = scale; }
    void setScale(double scale) { _scaleX = _scaleY = scale; }
    void setRotation(double radians);
    void setAlpha(double alpha) { _alpha = std::clamp(alpha, 0.0, 1.0); }
    void setVisible(bool visible) { _visible = visible; }
    void setTouchable(bool touchable) { _touchable = touchable; }
    void setName(std::string name) { _name = std::move(name); }

    // The size as the parent sees it: with the object's own scale and all its children, also the
    // hidden ones. Setting it works from the natural size, so a width of 0 can grow again.
    double width() const { return boundsInParent().width; }
    double height() const { return boundsInParent().height; }
    virtual void setWidth(double width);
    virtual void setHeight(double height);

    // What the object covers in its own coordinates.
    virtual Rectangle bounds() const = 0;
    Rectangle boundsInParent() const { return matrix().mapBounds(bounds()); }

    Matrix matrix() const; // from own coordinates to the parent's
    Matrix matrixToStage() const;
    Point toLocal(Point stagePosition) const;
    Point toStage(Point localPosition) const;

    Container* parent() const { return _parent; }
    Screen* screen() const; // null while the object is on no stage
    bool onStage() const { return screen() != nullptr; }
    bool isWithin(const DisplayObject& ancestor) const; // also true for the object itself
    void removeFromParent();

    // The topmost object under a point of its own coordinates that takes touches.
    virtual DisplayObject* hitTest(Point local);

    // Hears each phase of each finger that began on this object or on one of its descendants,
    // descendants first. Several handlers run in the order in which they were added.
    using TouchHandler = std::function<void(const Touch&)>;
    void onTouch(TouchHandler handler);
    virtual bool hearsTouches() const { return !_touchHandlers.empty(); }

    // Draws the object; matrix and alpha hold all that its ancestors add, its own included.
    virtual void draw(Painter& painter, const Matrix& matrix, double alpha) = 0;

    // What the object itself shows, by which plays find it; children speak for themselves.
    virtual std::vector<Shown> shown() const { return {}; }

protected:
    virtual void touched(const Touch& touch); // the default tells the handlers of onTouch
    void listenerAdded(std::string_view type) override;
    void beforeDisposing() override;
    void disposing() override;

private:
    friend class Container;
    friend class Screen;

    // This object, then all its descendants, each before its own children.
    virtual void gather(std::vector<Ref<DisplayObject>>& family);
    // Tells the object and its descendants that they have reached or left the stage.
    void tellStage();

    double _x = 0, _y = 0, _pivotX = 0, _pivotY = 0, _scaleX = 1, _scaleY = 1, _rotation = 0, _alpha = 1;
    bool _visible = true, _touchable = true;
    bool _toldOnStage = false; // what the last event of the stage said
    bool _hearsFrames = false; // stands in the list of those that each step asks
    Container* _parent = nullptr;
    std::string _name;
    std::vector<std::shared_ptr<TouchHandler>> _touchHandlers;
};
