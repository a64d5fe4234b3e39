#include "ui/BoosterSlot.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "ui/FlyingBonusParticle.hpp"

namespace {
constexpr Point MIDDLE{108, 112}; // of a slot, design units
}

BonusButton::BonusButton(std::string iconStr, bool isAvailable, Action<> touchFunction)
    : TouchButton("", "", {}, std::move(touchFunction)), _iconStr(std::move(iconStr)), _isAvailable(isAvailable) {}

void BonusButton::createButtonBack() {
    const LibraryKinora& library = app().gameLib();
    _backStatic = addChild(
        ImageUtil::createStaticMovie(_isAvailable ? "icon2" : "boosterIconNotAvailable_Static", library, {}, true));
    if (!_isAvailable) return;
    const auto picture = addChild(ImageUtil::createStaticMovie(_iconStr, library, MIDDLE));
    if (_iconStr == "booster_rabbit_hand_static") picture->setScale(0.78);
    _plusBackImage = addTinted(ImageUtil::createSquare(uiAtlas(), "btn_g_b", 136, -4, 72, 72, true, true));
    _plusImage = addTinted(ImageUtil::createNewImage(uiAtlas(), "icon_close_plus", 154, 14, 0.51, 0.51));
}

void BonusButton::setPlusShown(bool isShown) {
    _plusBackImage->setVisible(isShown);
    _plusImage->setVisible(isShown);
}

void BonusButton::startBackAnimation() {
    removeBackAnimation();
    _backStatic->setVisible(false);
    _backAnimated = ImageUtil::createLoopPlayMovie("icon2Anim", app().gameLib(), {}, true);
    addChild(_backAnimated, 0);
    Main::instance().clock().add(_backAnimated.get());
}

void BonusButton::removeBackAnimation() {
    _backStatic->setVisible(true);
    if (_backAnimated) std::exchange(_backAnimated, nullptr)->destroy();
}

void BonusButton::rattle() {
    removeBackAnimation();
    _backStatic->setVisible(false);
    _backAnimated = ImageUtil::createOnePlayMovie("icon_locked_anim", app().gameLib(), {}, true,
                                                  Action<>::of<&BonusButton::removeBackAnimation>(this));
    addChild(_backAnimated, 0);
    Main::instance().clock().add(_backAnimated.get());
}

void BoosterSlot::onMake() {
    createContent();
    _slots.push_back(this);
    const char* picture = Goods::of(_booster).picture;
    _button = addChild(make<BonusButton>(picture, _isAvailable, Action<>(this, [this] { onTouched(); })));
    if (_isAvailable) {
        _counter = addChild(make<CounterElement>("+"));
        _counter->setPosition(adaptSize(178), adaptSize(32));
        _counter->setScale(0.8);
        updateTextField();
    }
    app().bonusesBank().EventBombsChanged.addListener(this, [this](BonusesBank*, int booster) {
        if (booster == _booster) updateTextField();
    });
}

void BoosterSlot::onDestroy() {
    std::erase(_slots, this);
    View::onDestroy();
}

std::optional<Point> BoosterSlot::landingPlace(int booster) {
    std::optional<Point> place;
    for (const BoosterSlot* slot : _slots)
        if (slot->booster() == booster) place = slot->_button->localToGlobal(MIDDLE * DeviceAdapt::multiply());
    return place;
}

int BoosterSlot::shownCount() const {
    return app().bonusesBank().count(_booster) - FlyingBonusParticle::flyingCount(_booster);
}

void BoosterSlot::updateTextField() {
    if (!_isAvailable) return;
    const int count = shownCount();
    _counter->updateText(count ? std::to_string(count) : "+");
    _counter->setVisible(count > 0);
    _button->setPlusShown(count == 0);
}
