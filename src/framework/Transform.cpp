#include "framework/Transform.hpp"

#include "framework/DeviceAdapt.hpp"
#include "framework/TextUtil.hpp"

void Transform::set(DisplayObject& object, const Transform& look) {
    const auto give = [&](double value, auto setter) {
        if (!std::isnan(value)) (object.*setter)(value);
    };
    const double unit = look.adaptPosition ? DeviceAdapt::multiply() : 1;
    give(look.x * unit, &DisplayObject::setX);
    give(look.y * unit, &DisplayObject::setY);
    give(look.rotation, &DisplayObject::setRotation);
    give(look.scale, &DisplayObject::setScale);
    give(look.scaleX, &DisplayObject::setScaleX);
    give(look.scaleY, &DisplayObject::setScaleY);
    give(look.width, &DisplayObject::setWidth);
    give(look.height, &DisplayObject::setHeight);
    give(look.alpha, &DisplayObject::setAlpha);

    auto* shadowed = dynamic_cast<TextFieldWithShadow*>(&object);
    auto* text = shadowed ? shadowed->frontTextField.get() : dynamic_cast<TextField*>(&object);
    if (!text) return;
    if (look.color != DEFAULT_COLOR) text->setColor(look.color);
    if (look.textMaxWidth < 0) return;
    if (shadowed)
        shadowed->setMaxWidth(look.textMaxWidth);
    else
        TextUtil::applyMaxWidth(*text, look.textMaxWidth);
}

void Transform::moveToAnotherParent(const Ref<DisplayObject>& object, Container& target) {
    const Point place = object->matrixTo(&target) * Point{0, 0};
    target.takeOver(object);
    object->setPosition(place);
}
