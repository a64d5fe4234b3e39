/*
 * Builds a badge with a number and swells it briefly when the number changes. onMake() creates the
 * text, so update() may only be called after it.
 */
#include "board/ElementCounter.hpp"

#include "board/Stock.hpp"
#include "framework/DeviceAdapt.hpp"
#include "framework/TextUtil.hpp"
#include "platform/time/Clock.hpp"

void ElementCounter::onMake() {
    setTouchable(false);
    _extraScale = 1.3 * _size * _stock.scale();
    const auto back = addChild(_stock.image("bg_counter"));
    back->setScale(1.05);
    _txt = addChild(TextUtil::createTxt("", {}, {.size = 38, .color = 0xc4122f}));
    setScale(_extraScale);
}

void ElementCounter::update(int count, Clock* pulseOn) {
    _txt->setText(std::to_string(count));
    const Rect letters = _txt->textBounds();
    // Centred by the letters as drawn, so one digit sits in the middle as well as two.
    _txt->setPivot(letters.x + letters.width / 2, letters.y + letters.height / 2);
    _txt->setPosition(0, 0);
    if (!pulseOn) return;
    pulseOn->removeTweens(this);
    // Back to the scale at rest first, so quick updates don't start from a swollen badge.
    setScale(_extraScale);
    pulseOn->tween(this, 0.12, Ease::out).scaleTo(1.35 * _extraScale);
    pulseOn->tween(this, 0.25, Ease::outBack).delay(0.12).scaleTo(_extraScale);
}
