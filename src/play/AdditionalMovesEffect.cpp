#include "play/AdditionalMovesEffect.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "ui/CounterElement.hpp"

void AdditionalMovesEffect::onMake() {
    constexpr double EXTRA_SCALE = 0.81;
    createContent();
    content()->setTouchable(false);
    addChild(ImageUtil::createStaticMovie("icon_ulock_moves_bg", app().uiLib()))->setScale(EXTRA_SCALE);
    addChild(make<CounterElement>(std::to_string(_moves)))->setPosition(Point{128, -80} * DeviceAdapt::multiply());
}
