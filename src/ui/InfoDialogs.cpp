#include "ui/InfoDialogs.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "platform/services/Services.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/DialogBackCreator.hpp"
#include "ui/GiftBoosterData.hpp"
#include "ui/RewardBigIconElement.hpp"

namespace {

Ref<TouchButton> addOkButton(Container& panel, Point place, Action<> onTouched) {
    const auto button = ButtonUtil::createButton("btn_g_b", "icon_ok_big", place, std::move(onTouched));
    button->setName("ok");
    return panel.addChild(button);
}

} // namespace

void SimpleInfoDialog::createDialog(bool) {
    createPanel();
    _panel->addChild(
        DialogBackCreator::createInfoPanel(DeviceAdapt::deAdaptSize(_dWidth), DeviceAdapt::deAdaptSize(_dHeight)));
    updatePanelPositions();
}

void SimpleInfoDialog::createTitle(const std::string& titleName) {
    const auto title = TextUtil::createTxt(526, 94, titleName, TextGetter::mainType, 92, "center", 0x904602, 912);
    title->alignPivot();
    _panel->addChild(title);
}

void CloseInfoDialog::createDialog(bool haveClose) {
    SimpleInfoDialog::createDialog(haveClose);
    if (!haveClose) return;
    const auto socket = ImageUtil::createStaticMovie("CloseButtonBack", app().uiLib());
    socket->setPosition(_dWidth - adaptSize(110), adaptSize(-90));
    _panel->addChild(socket, 0);
}

void CloseInfoDialog::createCloseButton(Action<> func) {
    Dialog::createCloseButton(std::move(func));
    _closeBtn->setPosition(_dWidth, adaptSize(-14));
}

LibraryKinora& KinoraDialog::kinoraLibrary() const {
    return app().uiLib();
}

void KinoraDialog::createKinoraDialog(const std::string& name) {
    createPanel();
    if (!name.empty()) _panel->addChild(ImageUtil::createStaticMovie(name, kinoraLibrary()));
    updatePanelPositions();
}

void OKInfoDialog::onMake() {
    KinoraDialog::onMake();
    setSize(1152, 576);
    createBlackBack();
    createKinoraDialog("bg_popUp_bg_mc5");
    _panel->addChild(ImageUtil::createStaticMovie(_iconMovie, app().uiLib(), Point{576, 36}));
    const auto onOk = Action<>::of<&OKInfoDialog::onClose>(this);
    tweenLive(addOkButton(*_panel, {576, 576}, onOk));
    const auto message = TextUtil::createTxt(576, 272, _text, TextGetter::mainType, 72, "center", TEXT_COLOR, 1040);
    message->alignPivot();
    _panel->addChild(message);
    present(onOk);
}

void InfoSimpleDialog::onMake() {
    Dialog::onMake();
    const auto message = TextUtil::createTxt(450, 340, _text, TextGetter::mainType, 56, "center", 0x904502, 700);
    setSize(900, 700 + DeviceAdapt::deAdaptSize(message->height()));
    createBlackBack();
    createDialog(false);
    _panel->addChild(message);
    const auto onOk = Action<>::of<&InfoSimpleDialog::onClose>(this);
    tweenLive(addOkButton(*_panel, {450, DeviceAdapt::deAdaptSize(_dHeight) - 56}, onOk));
    present(onOk);
}

void YesNoInfoDialog::onMake() {
    SimpleInfoDialog::onMake();
    setSize(1052, getDialogHeight());
    createBlackBack();
    createDialog();
    createTitle(getDialogTitle());

    const auto question =
        _panel->addChild(TextUtil::getTextSprite(getDescriptionText(), TextGetter::mainType, 72, TEXT_COLOR, 5));
    question->alignPivot("center", "top");
    question->setPosition(adaptSize(526), adaptSize(186));

    const auto onNo = Action<>(this, [this] { onNoHandler(); });
    const auto onYes = Action<>(this, [this] { onYesHandler(); });
    createTouchButtonFullScreen(onNo);
    const auto addButton = [&](int color, const char* text, double x, const Action<>& action) {
        const auto button = _panel->addChild(
            ButtonUtil::createTextButton(color, getText(text), Point{x, getDialogHeight() - 10.0}, action, 170));
        button->setName(text);
        tweenLive(button);
        return button;
    };
    _noBtn = addButton(ButtonImagesData::GREEN, "no", 770, onNo);
    _yesBtn = addButton(ButtonImagesData::RED, "yes", 285, onYes);
    present(onNo);
}

void YesNoInfoDialog::onYesHandler() {
    for (TouchButton* button : {_yesBtn.get(), _noBtn.get(), _fullScreenButton.get()}) button->removeListener();
}

void YesNoInfoDialog::onNoHandler() {
    startDestroy();
}

void AndroidExitDialog::onYesHandler() {
    YesNoInfoDialog::onYesHandler();
    app().snd().playSound("ClickS");
    Main::instance().services().state->quit();
}

void AndroidExitDialog::onNoHandler() {
    YesNoInfoDialog::onNoHandler();
    app().snd().playSound("ClickS");
}

void BatchDialog::onMake() {
    Dialog::onMake();
    setSize(1008, 1120);
    createBlackBack();
    createDialog(false);
    createTitle(getText("free_bonus"));
    const auto addText = [this](const std::string& text, int y, double size) {
        _panel->addChild(TextUtil::createTxt(504, y, text, TextGetter::mainType, size, "center", 0x8f4401));
    };
    addText(_message ? *_message : getText("free_bonus_desc"), 216, 58);
    addText(getText(Goods::of(_gift.good).textId), 796, 86);

    _panel->addChild(make<RewardBigIconElement>(_gift))->setPosition(adaptSize(504), adaptSize(568));

    const auto onOk = Action<>::of<&BatchDialog::startDestroy>(this);
    tweenLive(addOkButton(*_panel, {504, 1092}, onOk));
    present(onOk);
}

Owned<Dialog> NoInternetDialogController::createDialog() {
    return make<OKInfoDialog>(getText("no_internet"), "NoInternetPopupIconMc");
}
