#include "ui/DiamondCounter.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "app/Offered.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "player/BonusesBank.hpp"
#include "screens/AppLayers.hpp"
#include "screens/ScreenManager.hpp"
#include "shop/DiamondsDialog.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/FlyingBonusParticle.hpp"
#include "ui/PopUpDialog.hpp"

namespace {
constexpr double DiamondsMaxWidth = 304; // design units
constexpr Point TOP{1064, 18};
constexpr double ROOM_FOR_PLUS = 64, MIDDLE = 244; // of the plate beside the diamond
constexpr double SLIDE = 0.5;                      // seconds
constexpr double SWELL = 0.1, SETTLE = 7.0 / 30;   // seconds
constexpr double PAY = 0.4;
constexpr double SWOLLEN = 1.19, SETTLED = 1.04;
} // namespace

void DiamondCounter::onMake() {
    if (!Offered::purchases()) _pos.x += adaptSize(ROOM_FOR_PLUS); // there is never one
    createContent(nullptr, _pos);
    _count = app().bonusesBank().diamondCount();
    const auto back = addChild(ImageUtil::createStaticMovie("topPanelBgMc", app().uiLib()));
    _diamondIcon = addChild(ImageUtil::createNewImage(app().commonAtlas(), "diamond", -16, -5));
    _diamondIcon->setPosition(_diamondIcon->position() + Point{_diamondIcon->width() / 2, _diamondIcon->height() / 2});
    _diamondIcon->alignPivot();
    _diamondsCountText = addChild(
        TextUtil::createTxt(std::to_string(_count), {124, 0},
                            {.size = 68, .color = 0x8f4501, .maxWidth = DiamondsMaxWidth, .horizontal = "left"}));
    const Rect digits = _diamondsCountText->textBounds();
    _diamondsCountText->setPivotY(digits.y + digits.height / 2);
    _diamondsCountText->setY(back->bounds().y + back->height() / 2);
    write(_count);
    if (_withButton && Offered::purchases()) {
        const auto onTouch = Action<>::of<&DiamondCounter::onTouched>(this);
        _backButton = addChild(ButtonUtil::createInvisibleButton({0, 0, 378, 100}, onTouch));
        _plusButton = addChild(ButtonUtil::createButton("btn_g_b", "icon_close_plus", Point{390, 52}, onTouch));
        _plusButton->setName("plus");
        ImageUtil::scaleImage(*_plusButton->backImage, 114);
        ImageUtil::scaleImage(*_plusButton->innerImage, 74);
    }
    BonusesBank& bank = app().bonusesBank();
    bank.diamondChanged.addListener(
        this, [this, &bank] { show(bank.diamondCount() - FlyingBonusParticle::flyingCount(DiamondId)); });
    _shown.push_back(this);
}

void DiamondCounter::onDestroy() {
    std::erase(_shown, this);
    View::onDestroy();
}

Point DiamondCounter::topPlace() {
    return TOP * DeviceAdapt::multiply() + Point{0, DeviceInfo::safeZoneTop()};
}

void DiamondCounter::slideTo(Point place, Easing easing) {
    Clock& clock = Main::instance().clock();
    clock.removeTweens(content().get());
    clock.tween(content().get(), SLIDE, easing).moveTo(place.x, place.y);
}

void DiamondCounter::slideIn() {
    app().layers().diamonds->addChild(content());
    content()->setY(-content()->height());
    slideTo(_pos, Ease::outBack);
}

void DiamondCounter::slideOut() {
    content()->setTouchable(false);
    slideTo({_pos.x, -content()->height()}, Ease::inBack);
}

void DiamondCounter::onTouched() {
    app().snd().playSound("ClickS");
    openShop();
}

void DiamondCounter::openShop() {
    if (!Offered::purchases()) return PopUpDialog::tell(getText("diamonds_not_enough"));
    Screen& screen = *app().screens().currentScreen();
    if (screen.isHaveDialogByClass<DiamondsDialog>()) return; // this counter has come after it
    showPlusButtons(false);
    slideTo(topPlace(), Ease::inOut);
    Dialog* shop = screen.addDialog(make<DiamondsDialog>());
    shop->removeEvent.addListener(this, [this] {
        showPlusButtons(true);
        slideTo(_pos, Ease::inOut);
        shopEvent.dispatch(false);
    });
    shopEvent.dispatch(true);
}

std::optional<Point> DiamondCounter::landingPlace() {
    if (_shown.empty()) return {};
    return _shown.back()->content()->localToGlobal(_shown.back()->_diamondIcon->position());
}

void DiamondCounter::showLanded(int count) {
    for (DiamondCounter* counter : _shown) counter->show(count);
}

// A price runs off; what arrives counts at once.
void DiamondCounter::show(int count) {
    Clock& clock = Main::instance().clock();
    clock.removeTweens(_diamondsCountText.get());
    if (count < _count)
        clock.tween(_diamondsCountText.get(), PAY, Ease::out).run([this, from = _count, count](double t) {
            write(int(std::lround(std::lerp(from, count, t))));
        });
    else
        write(count);
    clock.removeTweens(_diamondIcon.get());
    clock.tween(_diamondIcon.get(), SWELL).scaleTo(SWOLLEN).onComplete(this, [this, &clock] {
        clock.tween(_diamondIcon.get(), SETTLE).scaleTo(SETTLED);
    });
}

void DiamondCounter::write(int count) {
    _count = count;
    _diamondsCountText->setText(std::to_string(count));
    TextUtil::scaleXByMaxWidth(*_diamondsCountText, DiamondsMaxWidth);
    if (!Offered::purchases()) _diamondsCountText->setX(adaptSize(MIDDLE) - _diamondsCountText->width() / 2);
}

void DiamondCounter::showPlusButtons(bool isShown) {
    for (DiamondCounter* counter : _shown) counter->setPlusShown(isShown);
}

void DiamondCounter::setPlusShown(bool isShown) {
    if (!_backButton) return;
    _backButton->setVisible(isShown);
    _plusButton->setVisible(isShown);
}
