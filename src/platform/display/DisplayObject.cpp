/*
 * Works out where an object stands from its position, scale, pivot and angles. Setters only mark
 * the matrix as stale, and matrix() makes it again when it is next asked for; bounds, sizes and
 * conversions between coordinates rest on it. Leaving a parent goes through Container, which also
 * passes on the stage.
 */
#include "platform/display/DisplayObject.hpp"

#include "platform/display/Container.hpp"

const Matrix& DisplayObject::matrix() const {
    if (!_stale) return _local;
    _stale = false;
    const double turnX = _rotation + _skewY, turnY = _rotation + _skewX;
    if (turnX == 0 && turnY == 0)
        _local = {_scaleX, 0, 0, _scaleY, 0, 0};
    else
        _local = {_scaleX * std::cos(turnX),
                  _scaleX * std::sin(turnX),
                  -_scaleY * std::sin(turnY),
                  _scaleY * std::cos(turnY),
                  0,
                  0};
    // Puts the pivot at (x, y): with x 100, scale 2 and pivot 10, tx is 80, and local 10 lands at
    // 2 * 10 + 80 = 100.
    _local.tx = _x - _local.a * _pivotX - _local.c * _pivotY;
    _local.ty = _y - _local.b * _pivotX - _local.d * _pivotY;
    return _local;
}

Matrix DisplayObject::matrixTo(const DisplayObject* other) const {
    Matrix m;
    for (const DisplayObject* o = this; o; o = o->_parent) {
        if (o == other) return m;
        m = o->matrix() * m;
    }
    // Here other wasn't met on the way up, so m leads to the topmost object, and the inverse of
    // other's own way up leads down to it. Both must be in one tree.
    return other ? other->matrixTo(nullptr).inverted() * m : m;
}

void DisplayObject::alignPivot(std::string_view horizontal, std::string_view vertical) {
    // Bounds in own coordinates, since the pivot is a local point. A word that isn't tested for
    // below centres.
    const Rect b = boundsAfter({});
    setPivotX(b.x + (horizontal == "left" ? 0 : horizontal == "right" ? b.width : b.width / 2));
    setPivotY(b.y + (vertical == "top" ? 0 : vertical == "bottom" ? b.height : b.height / 2));
}

double DisplayObject::width() const {
    return bounds().width;
}
double DisplayObject::height() const {
    return bounds().height;
}

// An object squeezed to nothing gets its natural size back first.
void DisplayObject::setWidth(double v) {
    if (_scaleX == 0) setScaleX(1);
    // A width of 200 at scale 2 is 100 by nature, so asking for 50 gives scale 0.5. An object
    // without extent keeps its scale.
    if (const double natural = width() / std::abs(_scaleX); natural > 0) setScaleX(v / natural);
}

void DisplayObject::setHeight(double v) {
    if (_scaleY == 0) setScaleY(1);
    if (const double natural = height() / std::abs(_scaleY); natural > 0) setScaleY(v / natural);
}

double DisplayObject::get(Property p) const {
    switch (p) {
    case Property::x: return _x;
    case Property::y: return _y;
    case Property::scaleX: return _scaleX;
    case Property::scaleY: return _scaleY;
    case Property::rotation: return _rotation;
    case Property::skewX: return _skewX;
    case Property::skewY: return _skewY;
    case Property::alpha: return _alpha;
    case Property::width: return width();
    case Property::height: return height();
    }
    return 0;
}

void DisplayObject::set(Property p, double v) {
    switch (p) {
    case Property::x: setX(v); break;
    case Property::y: setY(v); break;
    case Property::scaleX: setScaleX(v); break;
    case Property::scaleY: setScaleY(v); break;
    case Property::rotation: setRotation(v); break;
    case Property::skewX: setSkew(v, _skewY); break;
    case Property::skewY: setSkew(_skewX, v); break;
    case Property::alpha: setAlpha(v); break;
    case Property::width: setWidth(v); break;
    case Property::height: setHeight(v); break;
    }
}

void DisplayObject::removeFromParent() {
    if (_parent) _parent->removeChild(this);
}

DisplayObject* DisplayObject::hitTest(Point local) {
    return _visible && _touchable && boundsAfter({}).contains(local) ? this : nullptr;
}

void DisplayObject::setStage(Stage* stage) {
    if (_stage == stage) return;
    _stage = stage;
    onStageChanged();
}

void DisplayObject::onDestroy() {
    // removeChild also sets the stage to null, so onStageChanged runs for an object destroyed on
    // the stage.
    removeFromParent();
}
