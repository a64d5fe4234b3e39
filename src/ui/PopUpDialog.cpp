#include "ui/PopUpDialog.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/DeviceUtils.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/Shade.hpp"

namespace {
constexpr double FADE = 0.3;                         // seconds
constexpr int MAX_WIDTH = 750, MAX_WIDTH_BIG = 1260; // of the text, design units
constexpr double ICON_HEIGHT = 0.9;                  // of the back's, at most
constexpr double OUTSIDE = 200, INSIDE = 150;        // from the edge of the stage, design units
constexpr double ABOVE_BOTTOM = 480;                 // the call to tap, above the boosters of a level
} // namespace

PopUpDialog::PopUpDialog(std::string text, bool isBig, Ref<DisplayObject> icon)
    : _text(std::move(text)), _isBig(isBig), _icon(std::move(icon)) {}

PopUpDialog* PopUpDialog::create(const std::string& text, bool isBig, const Ref<DisplayObject>& icon) {
    Owned<PopUpDialog> dialog = make<PopUpDialog>(text, isBig, icon);
    PopUpDialog* created = dialog.get();
    app().screens().currentScreen()->addDialog(std::move(dialog));
    return created;
}

void PopUpDialog::tell(std::string line) {
    std::ranges::replace(line, '\n', ' ');
    create(line)->setFontSize(72).setMaxTextWidth(MAX_WIDTH).setTimes(0.3, 2).showSlided("bottom");
}
void PopUpDialog::tellNotAvailable() {
    tell(getText("florim_popup_blocked_construction"));
}

void PopUpDialog::onMake() {
    Dialog::onMake();
    createPanel();
    changeBack(_isBig ? "ui_tip_bgMc" : "ivent_infoBgMc", app().uiLib());
    _textField = _panel->addChild(TextUtil::createTxt(_text, {}, {.size = 52, .color = 0xb36f1c}));
    double maxWidth = _isBig ? MAX_WIDTH_BIG : MAX_WIDTH;
    if (_icon) {
        _panel->addChild(_icon);
        const double height = _dialogBack->height();
        if (const double most = ICON_HEIGHT * height; _icon->height() > most) {
            _icon->setHeight(most);
            _icon->setScaleX(_icon->scaleY());
        }
        _icon->alignPivot();
        const double width = _icon->width();
        _textField->setX(width / 2);
        _icon->setX((-_dialogBack->width() + height - _icon->height() + width) /
                    2); // as far from the side as from above
        maxWidth -= int(DeviceAdapt::deAdaptSize(width));
    }
    setMaxTextWidth(maxWidth);
    _textField->alignPivot();
    _panel->alignPivot();
}

PopUpDialog& PopUpDialog::createBlackImage(double darkness) {
    if (_blackBack) _blackBack->destroy();
    _blackBack = make<Shade>(Shade::FULL);
    content()->addChild(_blackBack, 0);
    clock().tween(_blackBack.get(), FADE).fadeTo(darkness);
    return *this;
}

PopUpDialog& PopUpDialog::changeBack(const std::string& staticMovieName, const LibraryKinora& library,
                                     bool alignPivot) {
    if (_dialogBack) _dialogBack->destroy();
    _dialogBack = ImageUtil::createStaticMovie(staticMovieName, library);
    if (alignPivot) _dialogBack->alignPivot();
    _panel->addChild(_dialogBack, 0);
    return *this;
}

PopUpDialog& PopUpDialog::alignBack(const std::string& alignX, const std::string& alignY) {
    _dialogBack->alignPivot(alignX, alignY);
    return *this;
}

PopUpDialog& PopUpDialog::transformBack(const Transform& look) {
    Transform::set(*_dialogBack, look);
    return *this;
}

PopUpDialog& PopUpDialog::stretchBack(double offsetX, bool isAlignedLeft) {
    const double offset = adaptSize(offsetX);
    _dialogBack->setWidth(Main::instance().stageWidth() - offset);
    _dialogBack->setX(isAlignedLeft ? -offset / 2 : offset / 2);
    return *this;
}

PopUpDialog& PopUpDialog::align(const std::string& alignH, const std::string& alignV) {
    if (alignH == "right") _dialogBack->setScaleX(-_dialogBack->scaleX());
    _panel->alignPivot(alignH, alignV);
    return *this;
}

PopUpDialog& PopUpDialog::alignText(const std::string& alignX, const std::string& alignY) {
    _textField->alignPivot(alignX, alignY);
    return *this;
}

PopUpDialog& PopUpDialog::setFontSize(double size) {
    TextFormat format = _textField->format();
    format.size = size;
    _textField->setFormat(format);
    return alignText();
}

PopUpDialog& PopUpDialog::setTextColor(std::uint32_t color) {
    _textField->setColor(color);
    return *this;
}

PopUpDialog& PopUpDialog::setMaxTextWidth(double width) {
    TextUtil::applyMaxWidth(*_textField, width);
    return *this;
}

PopUpDialog& PopUpDialog::transformText(const Transform& look) {
    Transform::set(*_textField, look);
    return *this;
}

PopUpDialog& PopUpDialog::offsetText(double offsetX, double offsetY) {
    _textField->setPosition(_textField->position() + Point{offsetX, offsetY});
    return *this;
}

PopUpDialog& PopUpDialog::offsetIcon(double offsetX, double offsetY) {
    if (_icon) _icon->setPosition(_icon->position() + Point{offsetX, offsetY});
    return *this;
}

PopUpDialog& PopUpDialog::createKinoraAnimation(const LibraryKinora& library, const std::string& name, Point position,
                                                double scaleX, double scaleY, bool isLooped) {
    if (_ani) _ani->destroy();
    _ani = isLooped ? ImageUtil::createLoopPlayMovie(name, library, position)
                    : ImageUtil::createOnePlayMovie(name, library, position);
    _ani->setScaleX(scaleX);
    _ani->setScaleY(scaleY);
    _panel->addChild(_ani);
    clock().add(_ani.get());
    return *this;
}

PopUpDialog& PopUpDialog::addAnimationSound(const std::string& sound) {
    if (!_ani) throw std::logic_error("Can't add sound when no character yet added");
    _aniSound = sound;
    _ani->labelPassed.addListener<&PopUpDialog::onLabel>(this);
    if (_isSoundEnabled) app().snd().playSound(sound);
    return *this;
}

void PopUpDialog::onLabel(Timeline*, const std::string& label) {
    if (_isSoundEnabled && label == Timeline::LAST_FRAME) app().snd().playSound(_aniSound, 0, SoundManager::AGAIN);
}

void PopUpDialog::stopVoice() {
    if (!_aniSound.empty()) app().snd().stopSound(_aniSound);
}

void PopUpDialog::setSoundEnabled(bool isEnabled) {
    _isSoundEnabled = isEnabled;
    stopVoice();
}

PopUpDialog& PopUpDialog::setTimes(double appearTime, int waitTime) {
    _timeAppear = appearTime;
    _timeWait = waitTime;
    return *this;
}

PopUpDialog& PopUpDialog::disableAutoHide() {
    _isAutoHiding = false;
    return *this;
}

PopUpDialog& PopUpDialog::createTapToContinue() {
    disableAutoHide();
    createBlackImage();
    const Main& main = Main::instance();
    const auto text =
        TextUtil::createTxt(getText("tap_to_continue"), {}, {.size = 96, .maxWidth = 1300, .vertical = "center"});
    text->setPosition(main.stageWidth() / 2, main.stageHeight() - adaptSize(ABOVE_BOTTOM) -
                                                 DeviceInfo::safeZoneBottom() -
                                                 (DeviceUtils::isBanner ? bannerHeight() : 0));
    content()->addChild(text, 1);
    _hideButton = ButtonUtil::createInvisibleButton(Action<>::of<&PopUpDialog::hide>(this));
    content()->addChild(_hideButton); // above all: the panel is no exception
    text->setAlpha(0);
    clock().tween(text.get(), FADE).fadeTo(1);
    return *this;
}

PopUpDialog& PopUpDialog::createTextWithBackButton(const Ref<StaticMovie>& back, const std::string& text,
                                                   double offsetX) {
    disableAutoHide();
    createBlackImage();
    back->alignPivot();
    back->setTouchable(true);
    const auto caption = TextUtil::createTextWithShadow(text, {}, {.size = 86, .maxWidth = 374}, {.alpha = 0.5});
    caption->alignPivot();
    _hideButton = ButtonUtil::createDisplayObjectsButton(back, caption, Point{offsetX, 290},
                                                         Action<>::of<&PopUpDialog::hide>(this));
    _hideButton->alignPivot();
    _panel->addChild(_hideButton, 0);
    _hideButton->setAlpha(0);
    clock().tween(_hideButton.get(), FADE).fadeTo(1);
    return *this;
}

PopUpDialog& PopUpDialog::onAppear(Action<> handler) {
    _onAppearedHandler = std::move(handler);
    return *this;
}

PopUpDialog& PopUpDialog::afterClosed(Action<> handler) {
    _onCloseHandler = std::move(handler);
    return *this;
}

void PopUpDialog::showSlided(const std::string& align) {
    const Main& main = Main::instance();
    const double x = std::round(main.stageWidth() / 2);
    const bool hasNotch = DeviceInfo::isiPhoneX();
    if (align == "top")
        showCustom({x, -adaptSize(OUTSIDE)}, 1, 1,
                   Point{x, adaptSize(INSIDE + app().screens().currentScreen()->topPanelHeight()) +
                                (hasNotch ? DeviceInfo::safeZoneTop() : 0)});
    else if (align == "bottom")
        showCustom({x, main.stageHeight() + adaptSize(OUTSIDE)}, 1, 1,
                   Point{x, main.stageHeight() - adaptSize(INSIDE) - (hasNotch ? DeviceInfo::safeZoneBottom() : 0)});
}

void PopUpDialog::showPopped(std::optional<Point> at) {
    const Main& main = Main::instance();
    showCustom(at.value_or(Point{main.stageWidth() / 2, main.stageHeight() / 2}), 0, 0);
}

void PopUpDialog::showCustom(Point initial, double initialScale, double initialAlpha, std::optional<Point> ready,
                             double readyScale) {
    if (std::exchange(_wasLaunched, true)) return;
    _initial = initial, _initialScale = initialScale, _initialAlpha = initialAlpha;
    _panel->setPosition(initial);
    _panel->setScale(initialScale);
    _panel->setAlpha(initialAlpha);
    const Point place = ready.value_or(initial);
    clock()
        .tween(_panel.get(), _timeAppear, Ease::out)
        .moveTo(place.x, place.y)
        .scaleTo(readyScale)
        .fadeTo(1)
        .onComplete(this, [this, place, height = Main::instance().stageHeight()] {
            const double change = Main::instance().stageHeight() - height; // of the window, meanwhile
            if (staysInMiddle()) _panel->setY(place.y + change / 2);
            onDialogShowEnd();
            _onAppearedHandler();
            if (_isAutoHiding) addDelayedCall(_timeWait, [this] { hide(); });
        });
}

void PopUpDialog::hide() {
    if (std::exchange(_isHiding, true)) return;
    stopVoice();
    if (_ani) _ani->labelPassed.removeListener<&PopUpDialog::onLabel>(this);
    clock().removeTweens(_panel.get());
    clock()
        .tween(_panel.get(), _timeAppear, Ease::in)
        .moveTo(_initial.x, _initial.y)
        .scaleTo(_initialScale)
        .fadeTo(_initialAlpha)
        .onComplete(this, [this] { onRemove(); });
    for (int i = 0; i < content()->numChildren(); ++i) {
        DisplayObject* child = content()->childAt(i);
        child->setTouchable(false);
        if (child != _panel.get()) clock().tween(child, FADE).fadeTo(0);
    }
}

void PopUpDialog::onDestroy() {
    const Action<> closed = std::exchange(_onCloseHandler, {});
    Errors::boundary("what follows a pop-up", closed);
    Dialog::onDestroy();
}
