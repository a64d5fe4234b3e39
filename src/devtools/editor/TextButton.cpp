/*
 * Draws a button from a Look: a stretched picture with a centred caption. For holding, an owner
 * calls repeat() each frame, and every new touch starts the count again.
 */
#include "devtools/editor/TextButton.hpp"

#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"

TextButton::TextButton(std::string txt, Point pos, const Look& look, Action<> onTouched)
    : TouchButton("", "", inStageUnits(pos), std::move(onTouched), nullptr, false), _txt(std::move(txt)), _look(look) {}

void TextButton::createButtonBack() {
    backImage = addTinted(ImageUtil::createSquare(uiAtlas(), _look.back, 0, 0, _look.size.x, _look.size.y, true, true));
}

void TextButton::createInButtonContent() {
    const auto caption =
        addChild(TextUtil::createTxt(_txt, _look.size * 0.5, {.size = _look.textSize, .color = _look.textColor}));
    caption->alignPivot();
}

void TextButton::repeat() {
    constexpr int TAP = 24; // steps
    // The first 24 calls during a press do nothing; from the 25th on each runs step(). While the
    // button is up the count stands still.
    if (isPressed() && ++_heldSteps > TAP) step();
}

void TextButton::onButtonTouch() {
    _heldSteps = 0;
    TouchButton::onButtonTouch();
}

void LevelsTextButton::createInButtonContent() {
    TextButton::createInButtonContent();
    addChild(createFrame({0, 0, SIZE, SIZE}));
}
