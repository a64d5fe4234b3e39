#include "devtools/CheatButtons.hpp"

#include "framework/DeviceAdapt.hpp"
#include "ui/ButtonUtil.hpp"

void CheatButtons::createNewButton(const std::string& caption, CheatColor color, std::function<void()> onTouched) {
    const auto button = buttonsPlace().addChild(
        ButtonUtil::createCheatButton(caption, Action<>(buttonsOwner(), std::move(onTouched)), color));
    button->setScale(_grid.scale);
    button->setPosition(getButtonPosition() * DeviceAdapt::multiply());
    ++iteratorY;
}

Point CheatButtons::getButtonPosition() const {
    return _grid.first + Point{_grid.pitch.x * iteratorX, _grid.pitch.y * iteratorY};
}
