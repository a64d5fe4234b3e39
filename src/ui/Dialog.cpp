#include "ui/Dialog.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/SmartTextField.hpp"
#include "screens/BackKey.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/DialogBackCreator.hpp"
#include "ui/DialogTitleCreator.hpp"
#include "ui/Shade.hpp"

namespace {
constexpr double DELAY = 0.1;   // seconds between the start of closing and the panel's way out
constexpr double Y_MARGIN = 80; // design units, as all that follow
constexpr double DECOR_WIDTH = 1008, DECOR_HEIGHT = 1302;
constexpr double CLOSE_AREA = 140;
constexpr Point CLOSE{-30, 4}; // from the panel's upper right corner
} // namespace

Clock& Dialog::clock() {
    return Main::instance().clock();
}

void Dialog::onMake() {
    if (isModal()) {
        openedDialogs.push_back(this);
        Main::instance().stage().cancelTouches(); // what another finger holds lies below it now
    }
    titleCreator = makeTitleCreator();
    createContent();
    _stageHeight = Main::instance().stageHeight();
    Main::instance().stage().resizeEvent.addListener<&Dialog::onResize>(this);
    app().snd().playSound("PopupOpenS");
}

// The panel stays in the middle, and what takes the taps beside it still covers the stage.
void Dialog::onResize() {
    const double height = Main::instance().stageHeight(), change = height - std::exchange(_stageHeight, height);
    if (_fullScreenButton) _fullScreenButton->setHeight(height);
    if (!_panel || !staysInMiddle() || _isClosing) return;
    if (_panelY && !_isDialogFinishedAppearing)
        slideTo(*_panelY + change / 2);
    else
        _panel->setY(_panel->y() + change / 2);
}

void Dialog::onDestroy() {
    std::erase(openedDialogs, this);
    titleCreator.reset();
    View::onDestroy();
}

void Dialog::setSize(double width, double height) {
    _dWidth = adaptSize(width);
    _dHeight = adaptSize(height);
}

void Dialog::createBlackBack(double darkness) {
    _blackBack = addChild(make<Shade>(Shade::FULL));
    clock().tween(_blackBack.get(), TIME).fadeTo(darkness);
}

void Dialog::createTouchButtonFullScreen(Action<> callBackHandler) {
    _fullScreenButton = ButtonUtil::createInvisibleButton(std::move(callBackHandler));
    content()->addChild(_fullScreenButton, 1);
}

void Dialog::addNonTouchableImage() {
    const auto area = ImageUtil::createSquare(app().uiAtlas(), "blackBack", 0, 0, _dWidth, _dHeight, false, true);
    area->setAlpha(0);
    _panel->addChild(area, 0);
}

Owned<DialogTitleCreator> Dialog::makeTitleCreator() {
    return make<DialogTitleCreator>();
}

void Dialog::createPanel() {
    _panel = addChild(make<Container>());
}

void Dialog::createDialog(bool haveClose) {
    createPanel();
    _panel->addChild(DialogBackCreator::createFramed(_dWidth, _dHeight, haveClose));
    updatePanelPositions();
}

void Dialog::updatePanelPositions() {
    const Main& main = Main::instance();
    const double banner = Config::CONFIG.paid ? 0 : bannerHeight();
    _panel->setPosition((main.stageWidth() - _dWidth) / 2,
                        (main.stageHeight() - _dHeight - adaptSize(Y_MARGIN) - banner) / 2);
}

void Dialog::adaptDialogSize(double extraSize1, double extraSize2) {
    const Main& main = Main::instance();
    const double scale = DeviceInfo::isPhone() ? getPhoneScale() : getTabletScale();
    const double heightScale = DeviceInfo::isPhone() ? scale : 1;
    _panel->setScale(scale);
    _panel->setPosition((main.stageWidth() - _dWidth * scale) / 2,
                        (main.stageHeight() - (_dHeight + extraSize1) * heightScale - extraSize2) / 2);
}

void Dialog::createTitle(const std::string& titleName) {
    titleCreator->titleText = titleName;
    titleCreator->dialogWidth = _dWidth;
    titleCreator->create();
    _panel->addChild(titleCreator->content());
}

void Dialog::createTitleHardLevel(const std::string& titleName) {
    createHardLevelDecor();
    titleCreator->isHardLevel = true;
    createTitle(titleName);
}

void Dialog::createHardLevelDecor() {
    const LibraryKinora& library = app().uiLib();
    const auto bird = ImageUtil::createLoopPlayMovie("bird_dialog_animation1", library, Point{106, 51});
    bird->setRotation(-29 * MathUtils::DEGREE);
    _panel->addChild(bird, 0);
    clock().add(bird.get());

    const double sideScale = _dHeight / adaptSize(DECOR_HEIGHT);
    for (const bool isRight : {false, true}) {
        const auto side = _panel->addChild(ImageUtil::createStaticMovie("hard_level_design", library));
        side->setPosition(isRight ? _dWidth + adaptSize(38) : adaptSize(-38), adaptSize(89));
        side->setScaleX(isRight ? -1 : 1);
        side->setScaleY(sideScale);
    }
    const auto bottom = _panel->addChild(ImageUtil::createStaticMovie("hard_level_design2", library));
    bottom->setPosition(adaptSize(-8.6), _dHeight - adaptSize(20));
    bottom->setRotation(-90 * MathUtils::DEGREE);
    bottom->setScaleY(_dWidth / adaptSize(DECOR_WIDTH)); // it is drawn upright
}

void Dialog::createCloseButton(Action<> func) {
    _onCloseButton = func ? std::move(func) : Action<>::of<&Dialog::onClose>(this);
    _closeBtn = ButtonUtil::createButton("btn_r_bg_small", "icon_close", {}, _onCloseButton);
    _closeBtn->setName("close");
    const auto area = ImageUtil::createSquare(app().uiAtlas(), "blackBack", -CLOSE_AREA / 2, -CLOSE_AREA / 2,
                                              CLOSE_AREA, CLOSE_AREA, true, true); // easier to hit
    area->setAlpha(0);
    _closeBtn->addChild(area, 0);
    _closeBtn->setPosition(_dWidth + adaptSize(CLOSE.x), adaptSize(CLOSE.y));
    _panel->addChild(_closeBtn);
    tweenLive(_closeBtn);
}

Ref<TextField> Dialog::addText(const std::string& text, Point place, TextStyle style) {
    if (!style.color) style.color = TEXT_COLOR;
    return _panel->addChild(TextUtil::createTxt(text, place, style));
}

Ref<SmartTextField> Dialog::addTextBox(const std::string& text, Rect box, TextStyle style) {
    if (!style.color) style.color = TEXT_COLOR;
    const auto field = TextUtil::newTextWithWordWrap(text, box.width, box.height, style);
    field->alignPrecisely("center", "center");
    return addPart(field, {box.x + box.width / 2, box.y + box.height / 2});
}

Ref<TexturedButton> Dialog::addButton(const std::string& textId, Point place, ButtonStyle style, Action<> onTouched) {
    style.isCentered = true;
    return addButton(textId, place, make<TexturedButton>(std::nullopt, getText(textId), style, std::move(onTouched)));
}

Ref<TouchButton> Dialog::addButton(const std::string& name, Point place, const char* back, const char* sign,
                                   Action<> onTouched) {
    return addButton(name, place, ButtonUtil::createButton(back, sign, {}, std::move(onTouched)));
}

Ref<TouchButton> Dialog::addOkButton(Point place, Action<> onTouched) {
    return addButton("ok", place, "btn_g_b", "icon_ok_big", std::move(onTouched));
}

void Dialog::present(Action<> onBackKey, double extraSize1, double extraSize2) {
    adaptDialogSize(extraSize1, extraSize2);
    tweenDialog();
    if (_isClosing) return;
    if (!onBackKey) onBackKey = Action<>(this, [this] { _onCloseButton(); });
    app().get<BackKey>().addBackButtonCurrentAction(std::move(onBackKey));
}

void Dialog::tweenDialog() {
    const double y = _panel->y();
    _panel->setY(-_panel->height());
    slideTo(y);
}

void Dialog::slideTo(double y) {
    _panelY = y;
    clock().removeTweens(_panel.get());
    clock().tween(_panel.get(), TIME, Ease::outBack).to(Property::y, y).onComplete(this, [this] { onDialogShowEnd(); });
}

void Dialog::onClose() {
    app().snd().playSound("ClickS");
    startDestroy();
}

void Dialog::startDestroy() {
    if (std::exchange(_isClosing, true)) return;
    app().get<BackKey>().removeBackButtonCurrentAction(this);
    app().snd().playSound("PopupCloseS");
    removeBlackBack();
    for (int i = 0; i < content()->numChildren(); ++i) // only the shade still takes touches
        if (content()->childAt(i) != _blackBack.get()) content()->childAt(i)->setTouchable(false);
    tweenPanelOut();
}

void Dialog::removeBlackBack() {
    if (!_blackBack) return;
    clock().removeTweens(_blackBack.get()); // it may still be fading in
    clock().tween(_blackBack.get(), TIME).fadeTo(0);
}

void Dialog::makeRoomFor(Dialog& other) {
    constexpr double FADE = 0.2; // seconds
    clock().tween(_panel.get(), FADE).fadeTo(0);
    other.afterClosedFunction = Action<>(this, [this] {
        if (!_isClosing) clock().tween(_panel.get(), FADE).fadeTo(1);
    });
}

void Dialog::tweenPanelOut() {
    clock().removeTweens(_panel.get());
    clock()
        .tween(_panel.get(), TIME, Ease::inBack)
        .delay(DELAY)
        .to(Property::y, -_panel->height())
        .onComplete(this, [this] { onRemove(); });
}

void Dialog::onRemove() {
    const Action<> afterClosed = std::exchange(afterClosedFunction, {});
    Errors::boundary("what follows a dialog", afterClosed);
    std::erase(openedDialogs, this);
    removeEvent.dispatch();
}
