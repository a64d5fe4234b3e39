/*
 * Shows a front text field and, on request, a shadow behind it that gets the same text, box and
 * moves. Each new text is fitted again to the maximum width by scaling the whole container, not
 * the letters' format. Counting goes through setText() on each step, so the numbers keep their
 * shadow and their width limit.
 */
#include "framework/SmartTextField.hpp"

#include "app/Main.hpp"
#include "framework/DeviceAdapt.hpp"

#include <stdexcept>

void SmartTextField::onMake() {
    _front->setTouchable(false);
    addChild(_front);
}

void SmartTextField::setText(const std::string& text) {
    _front->setText(text);
    if (_shadow) _shadow->setText(text);
    fit();
}

SmartTextField& SmartTextField::applyShadow(std::uint32_t color, double alpha, double offsetX, double offsetY) {
    if (!_shadow) {
        // Index 0 puts the shadow behind the front text. It is made once; later calls only restyle
        // and move it.
        _shadow = addChild(make<TextField>(text(), _front->format()), 0);
        _shadow->setTouchable(false);
        _shadow->setBox(_front->boxWidth(), _front->boxHeight(), _front->fit());
    }
    _shadow->setColor(color);
    _shadow->setAlpha(alpha);
    _shadowOffset = {adaptSize(offsetX), adaptSize(offsetY)};
    _shadow->setPosition(_front->position() + _shadowOffset);
    return *this;
}

SmartTextField& SmartTextField::applyMaxWidth(double width, double minProportions) {
    _maxWidth = width;
    _minProportions = minProportions;
    fit();
    return *this;
}

SmartTextField& SmartTextField::applyWordWrap(double width, double height, TextField::Fit fit) {
    _front->setBox(width, height, fit);
    if (_shadow) _shadow->setBox(width, height, fit);
    return *this;
}

void SmartTextField::fit() {
    // A field that fits its text to a box is left alone, and so is a maximum width below 1, which
    // means no limit.
    if (_front->fit() != TextField::Fit::none || _maxWidth < 1) return;
    // Takes back the previous shrinking first, or it would add up with each new text. The
    // horizontal scale then starts from the vertical one again, so a shorter text regains its full
    // width.
    setScaleY(scaleY() / std::exchange(_shrunk, 1));
    setScaleX(scaleY());
    if (width() > _maxWidth) setScaleX(scaleX() * _maxWidth / width());
    const double proportions = scaleX() / scaleY();
    if (_minProportions > 0.4 && _minProportions <= 1 && proportions < _minProportions) {
        // A text 400 wide with a limit of 200 and minProportions 0.8 gets scaleX 0.5. The height
        // is then multiplied by 0.5 / 0.8 = 0.625, and 0.5 / 0.625 is 0.8 again, with the width
        // unchanged.
        _shrunk = proportions / _minProportions;
        setScaleY(scaleY() * _shrunk);
    }
}

void SmartTextField::alignPrecisely(const std::string& horizontal, const std::string& vertical) {
    const Rect box = _front->boundsAfter({}), letters = _front->textBounds();
    const auto part = [](const std::string& side) {
        return side == "left" || side == "top" ? 0 : side == "right" || side == "bottom" ? 1 : 0.5;
    };
    setPivot(0, 0);
    // Across, the box counts; down, the visible letters. Letters that begin at 10 and are 30 high
    // go to -40 for "bottom", so that their lower edge lies on the origin, and to -25 for the
    // middle.
    _front->setPosition(-box.width * part(horizontal), -letters.y - letters.height * part(vertical));
    if (_shadow) _shadow->setPosition(_front->position() + _shadowOffset);
}

void SmartTextField::tweenNumber(int finalValue, int initialValue, double seconds) {
    // With equal values nothing is counted and the text stays as it was.
    if (finalValue == initialValue) return;
    if (_isCounting) throw std::logic_error("SmartTextField number is already in tween");
    _isCounting = true;
    const auto show = [this](double number) {
        setText(tweenNumberPrefix + std::to_string(std::lround(number)) + tweenNumberSuffix);
    };
    // Shows the first number at once, before the clock's first step.
    show(initialValue);
    Main::instance()
        .clock()
        .tween(this, seconds)
        .run([=](double t) { show(initialValue + (finalValue - initialValue) * t); })
        .onComplete(this, [this] { _isCounting = false; });
}
