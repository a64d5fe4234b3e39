#pragma once

// A text that wraps in a box or keeps within a width, stands by its visible letters, and can count a number up.

#include "platform/display/Container.hpp"
#include "platform/display/TextField.hpp"
#include "platform/time/Clock.hpp"

class SmartTextField : public Container {
public:
    SmartTextField(std::string text, TextFormat format) : _front(make<TextField>(std::move(text), std::move(format))) {}

    std::string text() const override { return _front->text(); }
    void setText(const std::string& text);
    const Ref<TextField>& front() const { return _front; }

    SmartTextField& applyShadow(std::uint32_t color = 0, double alpha = 0.3, double offsetX = 0, double offsetY = 6);
    // Stage units. Letters thinner than minProportions (0.4 to 1) of their height become smaller as a whole instead.
    SmartTextField& applyMaxWidth(double width, double minProportions = 0);
    SmartTextField& applyWordWrap(double width, double height, TextField::Fit fit = TextField::Fit::shrink);

    // The origin comes to an edge or the middle of the box, and by height to the letters that are seen, whatever room the
    // font leaves above and below them.
    void alignPrecisely(const std::string& horizontal, const std::string& vertical);

    // Counts on the global clock, between the prefix and the suffix. Throws while it counts already.
    void tweenNumber(int finalValue, int initialValue = 0, double seconds = 0.7);
    std::string tweenNumberPrefix, tweenNumberSuffix;

private:
    void onMake() override;
    void fit();

    Ref<TextField> _front;
    Ref<TextField> _shadow;
    Point _shadowOffset;
    double _maxWidth = 0;
    double _minProportions = 0;
    double _shrunk = 1; // its height, for the proportions
    bool _isCounting = false;
};
