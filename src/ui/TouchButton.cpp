/*
 * Shows a button's pictures and turns touches into its action. onMake() builds the back, starts
 * listening and then adds the content, through virtual methods that subclasses replace. onTouch()
 * remembers where a press began and, at its end, decides whether it was a tap; makeTouch() then
 * runs the action. step() runs the same action repeatedly while _isPressed holds.
 */
#include "ui/TouchButton.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceAdapt.hpp"
#include "platform/display/Image.hpp"
#include "platform/display/MeshBatch.hpp"

namespace {
constexpr std::uint32_t PRESSED = 0x969696;
constexpr std::uint32_t RELEASED = 0xffffff;
} // namespace

TouchButton::TouchButton(std::string backTextureName, std::string innerTextureName, std::optional<Point> pos,
                         Action<> touchFunction, AtlasRef atlas, bool alignCenter)
    : _touchFunction(std::move(touchFunction)),
      _backTextureName(std::move(backTextureName)),
      _innerTextureName(std::move(innerTextureName)),
      _pos(pos),
      _atlas(std::move(atlas)),
      _alignCenter(alignCenter) {}

std::optional<Point> TouchButton::inStageUnits(std::optional<Point> designUnits) {
    return designUnits ? std::optional(*designUnits * DeviceAdapt::multiply()) : designUnits;
}

void TouchButton::onMake() {
    // The methods below read _atlas, so it is settled first; one given to the constructor wins
    // over uiAtlas().
    if (!_atlas) _atlas = uiAtlas();
    createButtonBack();
    addListener();
    createInButtonContent();
    if (_pos) setPosition(*_pos);
}

AtlasRef TouchButton::uiAtlas() const {
    return app().uiAtlas();
}

void TouchButton::createButtonBack() {
    if (_backTextureName.empty()) return;
    backImage = addTinted(make<Image>(_atlas->texture(_backTextureName)));
    if (_alignCenter) backImage->alignPivot();
}

void TouchButton::createInButtonContent() {
    if (_innerTextureName.empty()) return;
    innerImage = addTinted(make<Image>(_atlas->texture(_innerTextureName)));
    // isReachable() starts at the button itself, so this picture's being untouchable doesn't stop
    // a tap.
    innerImage->setTouchable(false);
    if (_alignCenter) innerImage->alignPivot();
}

void TouchButton::addListener() {
    touchEvent().addListener<&TouchButton::onTouch>(this);
}

void TouchButton::removeListener() {
    touchEvent().removeListener<&TouchButton::onTouch>(this);
}

void TouchButton::onTouch(DisplayObject*, const Touch& touch) {
    if (touch.phase == TouchPhase::moved) return;
    if (touch.phase == TouchPhase::began) {
        _startPoint = touch.point;
        _isPressed = true;
        onButtonTouch();
        return;
    }
    // Whatever is neither a move nor a beginning ends the press, a cancelled touch too, so the
    // button can't stay grey or go on repeating.
    const bool wasPressed = std::exchange(_isPressed, false);
    _heldFrames = 0;
    onButtonUnTouch();
    // An end without a beginning runs nothing, as when the listener was added with the finger
    // already down.
    if (!wasPressed || touch.phase != TouchPhase::ended || !isReachable()) return;
    const double distance = (touch.point - _startPoint).length() / Main::instance().scale();
    // Stays the last step, since the action may end this button.
    if (distance < adaptSize(MIN_DISTANCE)) makeTouch();
}

// A dialog that began to close under the finger takes no more touches.
bool TouchButton::isReachable() const {
    for (const DisplayObject* o = this; o; o = o->parent())
        if (!o->isTouchable()) return false;
    // Having touchable parents isn't enough: a button already taken off the stage runs nothing.
    return stage();
}

void TouchButton::makeTouch() {
    const Action<> action = _touchFunction; // it may end this button
    action();
}

void TouchButton::step() {
    if (!_isPressed) return;
    ++_heldFrames;
    if ((_heldFrames < 24 && _heldFrames % 5 == 0) || _heldFrames % 3 == 0) makeTouch();
}

void TouchButton::tint(std::uint32_t color) {
    // Parts of other kinds keep their colour. A release sets white, not the colour from before, so
    // a tinted part can't keep one of its own.
    for (auto& part : _images)
        if (auto* image = dynamic_cast<Image*>(part.get()))
            image->setColor(color);
        else if (auto* mesh = dynamic_cast<MeshBatch*>(part.get()))
            mesh->setColor(color);
}

void TouchButton::onButtonTouch() {
    tint(PRESSED);
    onButtonTouched.dispatch();
}

void TouchButton::onButtonUnTouch() {
    tint(RELEASED);
    onButtonUnTouched.dispatch();
}
