#pragma once

// A text over a copy of itself: titles, counters, badges. Made by TextUtil.

#include "platform/display/Container.hpp"
#include "platform/display/TextField.hpp"

class TextFieldWithShadow : public Container {
public:
    TextFieldWithShadow(Ref<TextField> shadow, Ref<TextField> front)
        : backTextField(std::move(shadow)), frontTextField(std::move(front)) {}

    std::string text() const override { return frontTextField->text(); }
    void setText(const std::string& text);

    TextFieldWithShadow& setShadowStyle(std::uint32_t color, double alpha, double offsetX = 0, double offsetY = 6);
    TextFieldWithShadow& setMaxWidth(double maxWidth); // design units

    const Ref<TextField> backTextField;
    const Ref<TextField> frontTextField;

private:
    void onMake() override;
};
