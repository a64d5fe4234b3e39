#pragma once

#include "platform/display/DisplayObject.hpp"

#include <vector>

// An object that holds others, drawn in their order. It ends them when it ends.
class Container : public DisplayObject {
public:
    // On top, or at an index; an object that has a parent leaves it first.
    template <class T> const Ref<T>& addChild(const Ref<T>& child, int index = -1) {
        add(child, index);
        return child;
    }
    void addChild(DisplayObject* child, int index = -1) { add(Ref<DisplayObject>(child), index); }
    void takeOver(Ref<DisplayObject> child); // on top; it doesn't leave the stage, so its movies go on
    void removeChild(DisplayObject* child);
    void destroyChildren();
    void swapChildren(DisplayObject* a, DisplayObject* b);
    void setChildIndex(DisplayObject* child, int index);

    int numChildren() const { return int(_children.size()); }
    DisplayObject* childAt(int index) const { return _children[index].get(); }
    int childIndex(const DisplayObject* child) const; // -1 when it is none
    DisplayObject* childByName(std::string_view name) const;
    bool contains(const DisplayObject* object) const; // itself and everything below

    // Only what lies inside is seen and touched; own coordinates, without rotation.
    void setClip(std::optional<Rect> clip) { _clip = clip; }
    const std::optional<Rect>& clip() const { return _clip; }

    Rect boundsAfter(const Matrix& m) const override;
    DisplayObject* hitTest(Point local) override;
    void draw(Painter&, const DrawState& parent) override;
    std::string kind() const override { return "container"; }

protected:
    ~Container() override;
    void onDestroy() override;
    void setStage(Stage* stage) override;

private:
    void add(Ref<DisplayObject> child, int index);
    PoolVector<Ref<DisplayObject>> _children;
    std::optional<Rect> _clip;
};
