#include "ui/CheckBox.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "ui/AnimatedButtons.hpp"

CheckBox2::CheckBox2() {
    addChild(make<StaticTextButton>(Point{}, "counter", "", Action<>(this, [this] {
                                        setSelected(!_isSelected);
                                        onValueChanged.dispatch();
                                    })));
    _tick = addChild(ImageUtil::createNewImage(app().commonAtlas(), "icon_ok", -48, -44));
    setSelected(false);
}

void CheckBox2::setSelected(bool isSelected) {
    _isSelected = isSelected;
    _tick->setVisible(isSelected);
}

CheckBoxElement::CheckBoxElement(const std::string& text, bool isSelected)
    : _checkBox(make<CheckBox2>()),
      _label(TextUtil::createTxt("", {116, 44}, {.size = 58, .color = 0x904502, .horizontal = "left"})) {
    _checkBox->setPosition(adaptSize(48), adaptSize(44));
    _checkBox->setSelected(isSelected);
    addChild(_checkBox);
    addChild(_label);
    updateText(text);
}

void CheckBoxElement::updateText(const std::string& text) {
    _label->setText(text);
    TextUtil::scaleXByMaxWidth(*_label, 620);
    _label->alignPivot("left", "center");
    alignPivot();
}
