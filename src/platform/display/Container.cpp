/*
 * Keeps children in drawing order, with each child's parent pointer and stage in step with the
 * list. A change of stage runs down the tree from parent to child, and handlers called on the way
 * may alter the list, so the loops that call them hold no iterators. Drawing goes from first to
 * last and touching from last to first, so the uppermost object gets the touch.
 */
#include "platform/display/Container.hpp"

#include <stdexcept>

void Container::add(Ref<DisplayObject> child, int index) {
    if (!child || child->isDestroyed()) throw std::logic_error("Container: no living child to add to " + name());
    for (Container* c = this; c; c = c->parent())
        if (c == child.get()) throw std::logic_error("Container: " + name() + " can't contain itself");
    // Leaving comes before the index is clamped, since the old parent may be this one: of three
    // children, one added again at 3 finds two left and lands at 2.
    child->removeFromParent();
    index = index < 0 ? numChildren() : std::min(index, numChildren());
    _children.insert(_children.begin() + index, child);
    child->_parent = this;
    child->_moved = true;
    child->setStage(stage());
}

void Container::takeOver(Ref<DisplayObject> child) {
    Container* old = child->parent();
    // Within one stage the child changes lists directly; removeChild would set its stage to null,
    // and onStageChanged would run on leaving and again on joining.
    if (!old || old->stage() != stage()) return add(child, -1);
    std::erase_if(old->_children, [&](auto& other) { return other.get() == child.get(); });
    _children.push_back(child);
    child->_parent = this;
    child->_moved = true;
}

Container::~Container() { // somebody may have added to it after its end
    for (auto& child : _children) child->_parent = nullptr;
}

void Container::removeChild(DisplayObject* child) {
    const int index = childIndex(child);
    if (index < 0) return;
    const Ref<DisplayObject> kept = _children[index]; // until it has heard of it
    _children.erase(_children.begin() + index);
    child->_parent = nullptr;
    child->setStage(nullptr);
}

void Container::destroyChildren() {
    // destroy() may take the child out of the list by removeFromParent, so the loop asks for the
    // last one anew each time.
    while (!_children.empty()) {
        const Ref<DisplayObject> last = _children.back();
        last->destroy();
        removeChild(last.get()); // one that was dead already is still here
    }
}

void Container::swapChildren(DisplayObject* a, DisplayObject* b) {
    const int i = childIndex(a), j = childIndex(b);
    if (i >= 0 && j >= 0) std::swap(_children[i], _children[j]);
}

void Container::setChildIndex(DisplayObject* child, int index) {
    const int old = childIndex(child);
    if (old < 0) return;
    const Ref<DisplayObject> kept = _children[old];
    _children.erase(_children.begin() + old);
    // The index counts without the child: in A, B, C, moving A to 1 gives B, A, C.
    _children.insert(_children.begin() + std::clamp(index, 0, numChildren()), kept);
}

int Container::childIndex(const DisplayObject* child) const {
    for (int i = numChildren(); i-- > 0;) // what leaves is mostly what came last
        if (_children[i].get() == child) return i;
    return -1;
}

DisplayObject* Container::childByName(std::string_view name) const {
    for (auto& child : _children)
        if (child->name() == name) return child.get();
    return nullptr;
}

bool Container::contains(const DisplayObject* object) const {
    for (; object; object = object->parent())
        if (object == this) return true;
    return false;
}

Rect Container::boundsAfter(const Matrix& m) const {
    if (_children.empty()) return {m.tx, m.ty, 0, 0};
    Rect all = _children[0]->boundsAfter(m * _children[0]->matrix());
    for (size_t i = 1; i < _children.size(); ++i)
        all = all.united(_children[i]->boundsAfter(m * _children[i]->matrix()));
    return _clip ? all.intersected(m.bounds(*_clip)) : all;
}

DisplayObject* Container::hitTest(Point local) {
    if (!isVisible() || !isTouchable() || (_clip && !_clip->contains(local))) return nullptr;
    for (int i = numChildren(); i-- > 0;) {
        DisplayObject& child = *_children[i];
        // A child squeezed to a line or a point has no inverse matrix, so the touch can't be
        // brought into its coordinates.
        if (!child.isVisible() || !child.isTouchable() || child.matrix().determinant() == 0) continue;
        if (DisplayObject* hit = child.hitTest(child.matrix().inverted() * local)) return hit;
    }
    return nullptr;
}

void Container::draw(Painter& painter, const DrawState& parent) {
    const bool moved = updateWorld(parent);
    const DrawState state{_world, parent.alpha * alpha(), moved, parent.grey || isGrey()};
    const std::optional<Rect> outer = painter.clip();
    if (_clip) {
        const Rect clip = _world.bounds(*_clip);
        painter.setClip(outer ? outer->intersected(clip) : clip);
    }
    // moved tells only of this frame. If the container moves while a child is hidden, the child
    // shown a frame later would otherwise still use its old _world.
    for (auto& child : _children) {
        if (child->_visible && child->_alpha > 0)
            child->draw(painter, state);
        else if (moved)
            child->_moved = true; // it will have to look when it is seen again
    }
    if (_clip) painter.setClip(outer);
}

void Container::setStage(Stage* stage) {
    if (this->stage() == stage) return;
    DisplayObject::setStage(stage);
    for (size_t i = 0; i < _children.size(); ++i) { // a child may leave when it hears of it
        const Ref<DisplayObject> child = _children[i];
        // Asks stage() again, as a handler may have moved this container meanwhile.
        child->setStage(this->stage());
    }
}

void Container::onDestroy() {
    destroyChildren();
    DisplayObject::onDestroy();
}
