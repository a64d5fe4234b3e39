#pragma once

// Buttons made of art that somebody else supplies, or that answer a press with a short squash in place of the grey.
// Only what is touchable in the art takes touches.

#include "platform/display/TextField.hpp"
#include "ui/TouchButton.hpp"

class StaticMovie;

// Squashes its art under the finger. Centred, all of it squashes around its middle.
class DisplayContainerButton : public TouchButton {
public:
    DisplayContainerButton(Ref<DisplayObject> backContainer, std::optional<Point> pos, Action<> touchFunction,
                           bool isCentered = false);

protected:
    void onMake() override;
    void createButtonBack() override;
    void onButtonTouch() override;
    void onButtonUnTouch() override;

private:
    Ref<DisplayObject> _backDisplay;
    bool _isCentered;
};

// A back and something in front of it, either of them may be missing. Coloured, the back turns grey under the finger;
// else both squash.
class TwoDisplaysButton : public TouchButton {
public:
    TwoDisplaysButton(Ref<DisplayObject> backDisplay, Ref<DisplayObject> frontDisplay, std::optional<Point> pos,
                      Action<> touchFunction, bool needColored = true);

protected:
    void createButtonBack() override;
    void createInButtonContent() override;
    void onButtonTouch() override;
    void onButtonUnTouch() override;

private:
    Ref<DisplayObject> _backDisplay, _frontDisplay;
    double _frontScaleX = 1, _frontScaleY = 1;
    bool _needColored;
};

// A still movie of the interface with a caption in its middle; the place in design units.
class StaticTextButton : public DisplayContainerButton {
public:
    StaticTextButton(std::optional<Point> pos, const std::string& staticName, std::string text, Action<> touchFunction);

    std::string text() const override { return _text; }
    void setText(const std::string& text);

protected:
    void createInButtonContent() override;

private:
    std::string _text;
    Ref<TextField> _buttonText;
    double _maxTextWidth; // design units
};
