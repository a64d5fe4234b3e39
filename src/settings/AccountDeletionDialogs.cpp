#include "settings/AccountDeletionDialogs.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/SmartTextField.hpp"
#include "sound/SoundManager.hpp"

void AccountDeletionInfoDialog::onMake() {
    constexpr double FIRST_LINE = 156, LINE = 190, TITLE_TOP = -52;
    Dialog::onMake();
    setSize(1008, 1216);
    createBlackBack();
    createDialog(_content.needClose);
    createTitle(getText(_content.title));
    for (size_t i = 0; i < _content.lines.size(); ++i)
        addTextBox(getText(_content.lines[i]), {124, FIRST_LINE + LINE * double(i), 760, LINE - 24}, {.size = 54});
    const auto onAction = Action<>(this, [this] { leave(actionButtonClicked); });
    const auto onCancel = Action<>(this, [this] { leave(cancelButtonClicked); });
    addButton(_content.action, {504, 814}, {.color = ButtonImagesData::RED, .maxTextWidth = 400, .minTextWidth = 300},
              onAction);
    addButton("btn_cancel", {504, 998}, {.maxTextWidth = 400, .minTextWidth = 300}, onCancel);
    const auto rabbit = ImageUtil::createLoopPlayMovie("rabbit_rescue", app().uiLib());
    clock().add(addPart(rabbit, {504, TITLE_TOP}).get());
    if (_content.needClose) createCloseButton(onCancel);
    present({});
}

void AccountDeletionInfoDialog::leave(EventSender<AccountDeletionInfoDialog>& event) {
    app().snd().playSound("ClickS");
    startDestroy();
    event.dispatch();
}

void AccountDeletionConfirmDialog::onMake() {
    KinoraDialog::onMake();
    setSize(1152, 700);
    createBlackBack();
    createKinoraDialog("bg_popUp_bg_mc16");
    addPart(ImageUtil::createStaticMovie("MailSendPopupIconMc", app().uiLib()), {576, 36});
    addText(getText("account_deletion_desc7"), {576, 330}, {.maxWidth = 960, .vertical = "center"});
    addOkButton({576, 690}, Action<>::of<&AccountDeletionConfirmDialog::onClose>(this));
    present({});
}
