#include "ui/DiamondCounter.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "player/BonusesBank.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"

namespace {
constexpr double DiamondsMaxWidth = 304;         // design units
constexpr double SWELL = 0.1, SETTLE = 7.0 / 30; // seconds
constexpr double SWOLLEN = 1.19, SETTLED = 1.04;
} // namespace

void DiamondCounter::onMake() {
    createContent(nullptr, _pos);
    const auto back = addChild(ImageUtil::createStaticMovie("topPanelBgMc", app().uiLib()));
    _diamondIcon = addChild(ImageUtil::createNewImage(app().commonAtlas(), "diamond", -16, -5));
    _diamondIcon->setPosition(_diamondIcon->position() + Point{_diamondIcon->width() / 2, _diamondIcon->height() / 2});
    _diamondIcon->alignPivot();
    _diamondsCountText = addChild(
        TextUtil::createTxt(std::to_string(app().bonusesBank().diamondCount()), {124, 0},
                            {.size = 68, .color = 0x8f4501, .maxWidth = DiamondsMaxWidth, .horizontal = "left"}));
    const Rect digits = _diamondsCountText->textBounds();
    _diamondsCountText->setPivotY(digits.y + digits.height / 2);
    _diamondsCountText->setY(back->bounds().y + back->height() / 2);
    if (_withButton) {
        const auto onTouch = Action<>::of<&DiamondCounter::onTouched>(this);
        _backButton = addChild(ButtonUtil::createInvisibleButton({0, 0, 378, 100}, onTouch));
        _plusButton = addChild(ButtonUtil::createButton("btn_g_b", "icon_close_plus", Point{390, 52}, onTouch));
        _plusButton->setName("plus");
        ImageUtil::scaleImage(*_plusButton->backImage, 114);
        ImageUtil::scaleImage(*_plusButton->innerImage, 74);
    }
    app().bonusesBank().diamondChanged.addListener<&DiamondCounter::onDiamondsChanged>(this);
    _shown.push_back(this);
}

void DiamondCounter::onDestroy() {
    std::erase(_shown, this);
    View::onDestroy();
}

void DiamondCounter::showPlusButtons(bool isShown) {
    for (DiamondCounter* counter : _shown) counter->setPlusShown(isShown);
}

void DiamondCounter::onTouched() {
    app().snd().playSound("ClickS");
    showDiamondDialogEvent.dispatch();
}

void DiamondCounter::onDiamondsChanged() {
    _diamondsCountText->setText(std::to_string(app().bonusesBank().diamondCount()));
    TextUtil::scaleXByMaxWidth(*_diamondsCountText, DiamondsMaxWidth);
    Clock& clock = Main::instance().clock();
    clock.removeTweens(_diamondIcon.get());
    clock.tween(_diamondIcon.get(), SWELL).scaleTo(SWOLLEN).onComplete(this, [this, &clock] {
        clock.tween(_diamondIcon.get(), SETTLE).scaleTo(SETTLED);
    });
}

void DiamondCounter::setPlusShown(bool isShown) {
    if (!_backButton) return;
    _backButton->setVisible(isShown);
    _plusButton->setVisible(isShown);
}
