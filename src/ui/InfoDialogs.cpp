#include "ui/InfoDialogs.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "platform/services/Services.hpp"
#include "sound/SoundManager.hpp"
#include "ui/DialogBackCreator.hpp"
#include "ui/GiftBoosterData.hpp"
#include "ui/RewardBigIconElement.hpp"

void SimpleInfoDialog::createDialog(bool) {
    createPanel();
    _panel->addChild(
        DialogBackCreator::createInfoPanel(DeviceAdapt::deAdaptSize(_dWidth), DeviceAdapt::deAdaptSize(_dHeight)));
    updatePanelPositions();
}

void SimpleInfoDialog::createTitle(const std::string& titleName) {
    addText(titleName, {526, 94}, {.size = 92, .color = 0x904602, .maxWidth = 912, .vertical = "center"});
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
    const auto onOk = Action<>::of<&OKInfoDialog::onClose>(this);
    addPart(ImageUtil::createStaticMovie(_iconMovie, app().uiLib()), {576, 36});
    addOkButton({576, 576}, onOk);
    addText(_text, {576, 272}, {.maxWidth = 1040, .vertical = "center"});
    present(onOk);
}

void InfoSimpleDialog::onMake() {
    Dialog::onMake();
    const auto message = TextUtil::createTxt(_text, {450, 340}, {.size = 56, .color = 0x904502, .maxWidth = 700});
    setSize(900, 700 + DeviceAdapt::deAdaptSize(message->height()));
    createBlackBack();
    createDialog(false);
    _panel->addChild(message);
    const auto onOk = Action<>::of<&InfoSimpleDialog::onClose>(this);
    addOkButton({450, DeviceAdapt::deAdaptSize(_dHeight) - 56}, onOk);
    present(onOk);
}

void YesNoInfoDialog::onMake() {
    SimpleInfoDialog::onMake();
    setSize(1052, getDialogHeight());
    createBlackBack();
    createDialog();
    createTitle(getDialogTitle());

    addPart(TextUtil::getTextSprite(getDescriptionText(), 5, {.color = TEXT_COLOR}), {526, 186})
        ->alignPivot("center", "top");

    const auto onNo = Action<>(this, [this] { onNoHandler(); });
    const auto onYes = Action<>(this, [this] { onYesHandler(); });
    createTouchButtonFullScreen(onNo);
    const double y = getDialogHeight() - 10;
    _noBtn = addButton("no", {770, y}, {.color = ButtonImagesData::GREEN, .maxTextWidth = 170}, onNo);
    _yesBtn = addButton("yes", {285, y}, {.color = ButtonImagesData::RED, .maxTextWidth = 170}, onYes);
    present(onNo);
}

void YesNoInfoDialog::onYesHandler() {
    app().snd().playSound("ClickS");
    for (TouchButton* button : {_yesBtn.get(), _noBtn.get(), _fullScreenButton.get()}) button->removeListener();
}

void YesNoInfoDialog::onNoHandler() {
    app().snd().playSound("ClickS");
    startDestroy();
}

void AndroidExitDialog::onYesHandler() {
    YesNoInfoDialog::onYesHandler();
    Main::instance().services().state->quit();
}

void BatchDialog::onMake() {
    Dialog::onMake();
    setSize(1008, 1120);
    createBlackBack();
    createDialog(false);
    createTitle(getText("free_bonus"));
    const auto onOk = Action<>::of<&BatchDialog::startDestroy>(this);
    addText(_message ? *_message : getText("free_bonus_desc"), {504, 216}, {.size = 58, .color = 0x8f4401});
    addText(getText(Goods::of(_gift.good).textId), {504, 796}, {.size = 86, .color = 0x8f4401});
    addPart(make<RewardBigIconElement>(_gift), {504, 568});
    addOkButton({504, 1092}, onOk);
    addDelayedCall(0.3, [] { app().snd().playSound("PresentS"); });
    present(onOk);
}

Owned<Dialog> makeNoInternetDialog() {
    return make<OKInfoDialog>(getText("no_internet"), "NoInternetPopupIconMc");
}
