#include "ui/CounterElement.hpp"

#include "app/Application.hpp"
#include "framework/DeviceAdapt.hpp"
#include "framework/TextUtil.hpp"
#include "platform/display/Image.hpp"

namespace {

// Design units
constexpr double TEXT_OVERLAP = 40; // the text reaches that far into the ends
constexpr double MIN_TEXT = 48, MIN_MIDDLE = 4;

} // namespace

CounterElement::CounterElement(const std::string& text, double textSize, std::uint32_t textColor)
    : _pill(make<Container>()), _text(TextUtil::createTxt(text, {}, {.size = textSize, .color = textColor})) {
    addChild(_pill);
    addChild(_text);
}

void CounterElement::updateText(const std::string& text) {
    _text->setText(text);
    _text->alignPivot();

    _pill->destroyChildren();
    const auto part = [this](const char* name, double x) {
        const auto image = _pill->addChild(make<Image>(app().commonAtlas()->texture(name)));
        image->setTouchable(false);
        image->setX(x);
        return image;
    };
    const double width = _text->textBounds().width;
    const auto left = part("boosters_counter_e2", 0);
    const auto middle = part("boosters_counter_e2_e1", left->width());
    middle->setWidth(width > adaptSize(MIN_TEXT) ? width - adaptSize(TEXT_OVERLAP) : adaptSize(MIN_MIDDLE));
    const auto right = part("boosters_counter_e2", middle->x() + middle->width() + left->width());
    right->setScaleX(-1);
    _pill->alignPivot();
}
