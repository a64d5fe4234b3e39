#include "ui/AnimatedButtons.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"

namespace {

// An object shrinks, swells slightly past its size and settles; one that moves goes down to the right and comes back.
constexpr struct {
    double seconds, delay;
    double scale;      // times its own
    double frontSwing; // what is in front adds this to its scale instead
    Point place;       // design units
} SQUASH[] = {
    {0.0825, 0, 0.887, -0.157, {11, 12}},
    {0.1485, 0.0825, 1.02, 0.157, {-2, -2}},
    {0.099, 0.231, 1, 0, {0, 0}},
};

void squash(DisplayObject& object, double scaleX, double scaleY, bool moves) {
    for (const auto& phase : SQUASH) {
        Tween& tween = Main::instance().clock().tween(&object, phase.seconds).delay(phase.delay);
        tween.to(Property::scaleX, scaleX * phase.scale).to(Property::scaleY, scaleY * phase.scale);
        if (moves) tween.moveTo(adaptSize(phase.place.x), adaptSize(phase.place.y));
    }
}

void squashFront(DisplayObject& object, double scaleX, double scaleY) {
    for (const auto& phase : SQUASH) {
        Tween& tween = Main::instance().clock().tween(&object, phase.seconds).delay(phase.delay);
        tween.to(Property::scaleX, scaleX + phase.frontSwing).to(Property::scaleY, scaleY + phase.frontSwing);
    }
}

Ref<StaticMovie> centeredMovie(const std::string& name) {
    const auto movie = ImageUtil::createStaticMovie(name, app().uiLib(), {}, true);
    movie->alignPivot();
    return movie;
}

} // namespace

DisplayContainerButton::DisplayContainerButton(Ref<DisplayObject> backContainer, std::optional<Point> pos,
                                               Action<> touchFunction, bool isCentered)
    : TouchButton("", "", pos, std::move(touchFunction)),
      _backDisplay(std::move(backContainer)),
      _isCentered(isCentered) {}

void DisplayContainerButton::onMake() {
    TouchButton::onMake();
    if (_isCentered) alignPivot();
}

void DisplayContainerButton::createButtonBack() {
    if (_backDisplay) addChild(_backDisplay);
}

void DisplayContainerButton::onButtonTouch() {
    if (_isCentered)
        squash(*this, primaryScaleX, primaryScaleY, false);
    else if (_backDisplay)
        squash(*_backDisplay, primaryScaleX, primaryScaleY, true);
}

void DisplayContainerButton::onButtonUnTouch() {
    setScale(primaryScaleX);
}

TwoDisplaysButton::TwoDisplaysButton(Ref<DisplayObject> backDisplay, Ref<DisplayObject> frontDisplay,
                                     std::optional<Point> pos, Action<> touchFunction, bool needColored)
    : TouchButton("", "", pos, std::move(touchFunction)),
      _backDisplay(std::move(backDisplay)),
      _frontDisplay(std::move(frontDisplay)),
      _needColored(needColored) {
    if (!_frontDisplay) return;
    _frontScaleX = _frontDisplay->scaleX();
    _frontScaleY = _frontDisplay->scaleY();
}

void TwoDisplaysButton::createButtonBack() {
    if (_backDisplay) addTinted(_backDisplay);
}

void TwoDisplaysButton::createInButtonContent() {
    if (_frontDisplay) addChild(_frontDisplay);
}

void TwoDisplaysButton::onButtonTouch() {
    if (_needColored) return TouchButton::onButtonTouch();
    if (_backDisplay) squash(*_backDisplay, 1, 1, true);
    if (_frontDisplay) squashFront(*_frontDisplay, _frontScaleX, _frontScaleY);
}

void TwoDisplaysButton::onButtonUnTouch() {
    if (_needColored) return TouchButton::onButtonUnTouch();
    setScale(1);
}

StaticTextButton::StaticTextButton(std::optional<Point> pos, const std::string& staticName, std::string text,
                                   Action<> touchFunction)
    : DisplayContainerButton(centeredMovie(staticName), inStageUnits(pos), std::move(touchFunction), true),
      _text(std::move(text)) {}

void StaticTextButton::createInButtonContent() {
    constexpr double MARGIN = 40; // stage units
    _maxTextWidth = DeviceAdapt::deAdaptSize(width() - MARGIN);
    _buttonText = addChild(TextUtil::createTxt("", {}));
    setText(_text);
}

void StaticTextButton::setText(const std::string& text) {
    _text = text;
    _buttonText->setText(text);
    TextUtil::scaleXByMaxWidth(*_buttonText, _maxTextWidth);
    _buttonText->alignPivot();
}
