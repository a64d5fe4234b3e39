#include "ui/RowButton.hpp"

#include "framework/DeviceAdapt.hpp"

double RowButton::getMiddleWidth() const {
    if (_style.width >= 0) return TexturedButton::getMiddleWidth();
    double width = adaptSize(_row.roomAtRight);
    for (auto& part : parts()) width += part->width() + adaptSize(_row.gap);
    return std::floor(width);
}

void RowButton::createInButtonContent() {
    const auto row = addChild(make<Container>());
    double x = 0;
    for (auto& part : parts()) {
        row->addChild(part);
        part->alignPivot("left", "center");
        part->setPosition(x, 0);
        x += part->width() + adaptSize(_row.gap);
    }
    row->setTouchable(false);
    row->alignPivot("center", "center");
    row->setPosition((_buttonCont->width() - adaptSize(_row.roomAtRight)) / 2, _buttonCont->height() / 2);
}

void RowButton::setBWFilter(bool isGrey) {
    TexturedButton::setBWFilter(isGrey);
    for (const auto& signs : {_row.before, _row.after})
        for (auto& sign : signs) sign->setGrey(isGrey);
}

std::vector<Ref<DisplayObject>> RowButton::parts() const {
    std::vector<Ref<DisplayObject>> parts = _row.before;
    if (!_txt.empty()) parts.push_back(createCaption());
    parts.insert(parts.end(), _row.after.begin(), _row.after.end());
    return parts;
}
