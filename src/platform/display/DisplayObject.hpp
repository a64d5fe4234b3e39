#pragma once

// Everything that is seen or touched: a tree of objects, each placed within its parent.
// Transparent objects take touches, invisible ones don't.

#include "base/EventSender.hpp"
#include "base/Geometry.hpp"
#include "platform/display/Painter.hpp"
#include "platform/display/Touch.hpp"
#include "platform/time/Tween.hpp"

#include <string>

class Container;
class Stage;

// What a parent hands down while it draws its children.
struct DrawState {
    Matrix world;
    float alpha = 1;
    bool moved = false; // the parent stands elsewhere than in the last frame
    bool grey = false;
};

class DisplayObject : public Object {
public:
    // Placement. The pivot is the local point that lies at (x, y). Angles are radians, clockwise; equal skews are a
    // rotation: skewY turns the object's x axis, skewX its y axis.
    double x() const { return _x; }
    double y() const { return _y; }
    double scaleX() const { return _scaleX; }
    double scaleY() const { return _scaleY; }
    double rotation() const { return _rotation; }
    double skewX() const { return _skewX; }
    double skewY() const { return _skewY; }
    double pivotX() const { return _pivotX; }
    double pivotY() const { return _pivotY; }
    Point position() const { return {_x, _y}; }

    virtual void setX(double v) { change(_x, v); }
    virtual void setY(double v) { change(_y, v); }
    void setPosition(Point p) { setX(p.x), setY(p.y); }
    void setPosition(double x, double y) { setX(x), setY(y); }
    void setScaleX(double v) { change(_scaleX, v); }
    void setScaleY(double v) { change(_scaleY, v); }
    void setScale(double v) { change(_scaleX, v), change(_scaleY, v); }
    void setRotation(double v) { change(_rotation, v); }
    void setSkew(double x, double y) { change(_skewX, x), change(_skewY, y); }
    virtual void setPivotX(double v) { change(_pivotX, v); }
    virtual void setPivotY(double v) { change(_pivotY, v); }
    void setPivot(double x, double y) { setPivotX(x), setPivotY(y); }
    // "left", "center" or "right" and "top", "center" or "bottom" of the bounds.
    virtual void alignPivot(std::string_view horizontal = "center", std::string_view vertical = "center");

    // Size of the bounds within the parent; writing it changes the scale.
    virtual double width() const;
    virtual double height() const;
    virtual void setWidth(double v);
    virtual void setHeight(double v);

    double get(Property) const;
    void set(Property, double);

    // Look.
    float alpha() const { return _alpha; }
    void setAlpha(double v) { _alpha = float(std::clamp(v, 0.0, 1.0)); }
    bool isVisible() const { return _visible; }
    void setVisible(bool v) { _visible = v; }
    bool isTouchable() const { return _touchable; }
    virtual void setTouchable(bool v) { _touchable = v; }
    // The look of what can't be used: pale and without colour. Holds for all children.
    void setGrey(bool v) { _grey = v; }
    bool isGrey() const { return _grey; }

    const std::string& name() const { return _name; }
    void setName(std::string name) { _name = std::move(name); }

    // Place in the tree.
    Container* parent() const { return _parent; }
    Stage* stage() const { return _stage; } // null while it isn't on the stage
    void removeFromParent();

    const Matrix& matrix() const;                      // from own to the parent's coordinates
    Matrix matrixTo(const DisplayObject* other) const; // to those of any object of the tree; null: to the topmost
    Point localToGlobal(Point p) const { return matrixTo(nullptr) * p; }
    Point globalToLocal(Point p) const { return matrixTo(nullptr).inverted() * p; }

    Rect bounds() const { return boundsAfter(matrix()); } // in the parent's coordinates
    Rect bounds(const DisplayObject* space) const { return boundsAfter(matrixTo(space)); }
    virtual Rect boundsAfter(const Matrix& m) const = 0; // the smallest upright rectangle around it after m
    // The touched object among this and its children, for a point in own coordinates.
    virtual DisplayObject* hitTest(Point local);

    // Made on first use. A touch is told to the touched object, then to its parents.
    EventSender<DisplayObject, Touch>& touchEvent() {
        if (!_touchEvent) _touchEvent = std::make_unique<EventSender<DisplayObject, Touch>>(this);
        return *_touchEvent;
    }

    virtual void draw(Painter&, const DrawState& parent) = 0;
    virtual std::string kind() const = 0; // for the eyes of tests: "image", "text" …
    virtual std::string text() const { return {}; }

protected:
    void onDestroy() override;
    virtual void onStageChanged() {} // after stage() has changed

    // This frame's matrix and whether it differs from the last frame's.
    bool updateWorld(const DrawState& parent) {
        const bool moved = parent.moved || _moved;
        if (moved) {
            const bool isTurned = _rotation != 0 || _skewX != 0 || _skewY != 0;
            _world = isTurned ? parent.world * matrix()
                              : parent.world.scaled(_scaleX, _scaleY, {_x - _scaleX * _pivotX, _y - _scaleY * _pivotY});
            _moved = false;
        }
        return moved;
    }
    void change(double& field, double value) {
        if (field == value) return;
        field = value;
        _moved = _stale = true;
    }
    virtual void setStage(Stage* stage);

    Matrix _world; // to pixels of the screen, as it was last drawn

private:
    friend class Container;
    friend class Stage;
    mutable Matrix _local;
    double _x = 0, _y = 0, _scaleX = 1, _scaleY = 1, _pivotX = 0, _pivotY = 0;
    double _rotation = 0, _skewX = 0, _skewY = 0;
    float _alpha = 1;
    mutable bool _stale = true; // _local has to be made again
    bool _moved = true;         // _world has to be made again
    bool _visible = true;
    bool _touchable = true;
    bool _grey = false;
    Container* _parent = nullptr;
    Stage* _stage = nullptr;
    std::unique_ptr<EventSender<DisplayObject, Touch>> _touchEvent;
    std::string _name;
};
