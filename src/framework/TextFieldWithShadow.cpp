/*
 * Keeps two text fields in step, the back one serving as the shadow of the front one. Text and
 * maximum width go to both, colour and offset to the back one alone.
 */
#include "framework/TextFieldWithShadow.hpp"

#include "framework/DeviceAdapt.hpp"
#include "framework/TextUtil.hpp"

void TextFieldWithShadow::onMake() {
    // The shadow is added first, so that it is drawn behind.
    addChild(backTextField);
    addChild(frontTextField);
}

void TextFieldWithShadow::setText(const std::string& text) {
    backTextField->setText(text);
    frontTextField->setText(text);
}

TextFieldWithShadow& TextFieldWithShadow::setShadowStyle(std::uint32_t color, double alpha, double offsetX,
                                                         double offsetY) {
    backTextField->setColor(color);
    backTextField->setAlpha(alpha);
    // Measured from where the front text stands now; after moving that field, call this again.
    backTextField->setPosition(frontTextField->position() + Point{adaptSize(offsetX), adaptSize(offsetY)});
    return *this;
}

TextFieldWithShadow& TextFieldWithShadow::setMaxWidth(double maxWidth) {
    TextUtil::applyMaxWidth(*backTextField, maxWidth);
    TextUtil::applyMaxWidth(*frontTextField, maxWidth);
    return *this;
}
