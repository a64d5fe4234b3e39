#include "settings/SettingsDialog.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceInfo.hpp"
#include "friends/FbManager.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "settings/AccountDeletionManager.hpp"
#include "settings/ClearProgressConfirmDialog.hpp"
#include "sound/SoundManager.hpp"
#include "ui/DialogTitleCreator.hpp"
#include "ui/FeatureButtons.hpp"
#include "ui/LanguageButtons.hpp"
#include "ui/Shade.hpp"
#include "ui/SoundsIndicators.hpp"

namespace { // design units
constexpr Point SOUND{234, 404}, MUSIC{504, 404}, LANGUAGE{774, 404};
constexpr double CAPTION_ABOVE = 154; // its button
constexpr int BUTTON_WIDTH = 680, BUTTON_TEXT_WIDTH = 560;
constexpr double POP_TIME = 0.3; // seconds
constexpr double SHADE_ALPHA = 0.8, SMALL = 0.7;

double accountRoom() { // for the social login
    return app().get<FbManager>().isSupported() ? 190 : 0;
}
} // namespace

void SettingsDialog::onMake() {
    Dialog::onMake();
    setSize(1008, 1080 + accountRoom());
    createBlackBack();
    createDialog();
    createControls();
    present(Action<>::of<&SettingsDialog::onClose>(this));
    app().data().languageIsChangedEvent.addListener<&SettingsDialog::onLanguageChanged>(this);
}

void SettingsDialog::createControls() {
    const auto caption = [this](const char* textId, Point button, double maxWidth) {
        addText(getText(textId), button - Point{0, CAPTION_ABOVE},
                {.size = 60, .maxWidth = maxWidth, .vertical = "center"});
    };
    createTitle(getText("settings"));
    caption("sound", SOUND, 250);
    caption("music", MUSIC, 250);
    caption("language", LANGUAGE, 250);
    _sounds = make<SoundsIndicators>(*_panel, SOUND, MUSIC);
    const auto language = addButton("language", LANGUAGE, make<LanguageButton>(std::nullopt));
    language->selectedEvent.addListener<&SettingsDialog::openLanguages>(this);
    const auto textButton = [this](const char* textId, double y, int color, auto onTouched) {
        addButton(textId, {504, y}, {.color = color, .maxTextWidth = BUTTON_TEXT_WIDTH, .width = BUTTON_WIDTH},
                  Action<>(this, [onTouched] {
                      app().snd().playSound("ClickS");
                      onTouched();
                  }));
    };
    auto& account = app().get<FbManager>();
    const double below = accountRoom();
    if (account.canConnect())
        addButton("connect", {504, 680}, FeatureButtons::createFacebookConnectButton({}, Action<>(this, [&account] {
                                                                                         account.connectFacebook();
                                                                                     })));
    else if (account.isSupported())
        textButton("logout", 680, ButtonImagesData::FACEBOOK, [&account] { account.saveAndLogOut(); });
    textButton("contact_support_problem5_mail", 680 + below, ButtonImagesData::BLUE,
               [] { app().get<AccountDeletionManager>().askForDeletion(); });
    textButton("clear_progress", 870 + below, ButtonImagesData::RED,
               [] { app().screens().currentScreen()->addDialog(make<ClearProgressConfirmDialog>()); });
    createCloseButton();
}

// All words stand anew on the old frame.
void SettingsDialog::onLanguageChanged() {
    _sounds.reset();
    while (_panel->numChildren() > 1) _panel->childAt(1)->destroy();
    titleCreator = makeTitleCreator();
    createControls();
}

void SettingsDialog::openLanguages() {
    const Main& main = Main::instance();
    _shade = addChild(make<Shade>(Shade::FULL));
    clock().tween(_shade.get(), POP_TIME).fadeTo(SHADE_ALPHA);
    const double scale = DeviceInfo::isPhone() ? getPhoneScale() : getTabletScale();
    _languages = addChild(make<LanguageSelection>());
    _languages->removeEvent.addListener<&SettingsDialog::closeLanguages>(this);
    _languages->alignPivot();
    _languages->setPosition(main.stageWidth() / 2, main.stageHeight() / 2);
    _languages->setScale(scale * SMALL);
    clock().tween(_languages.get(), POP_TIME, Ease::outBack).scaleTo(scale);
}

void SettingsDialog::closeLanguages() {
    if (!_languages) return;
    const auto leave = [](DisplayObject* part, Tween& movement) {
        part->setTouchable(false);
        movement.onComplete(part, [part] { part->destroy(); });
    };
    leave(_shade.get(), clock().tween(_shade.get(), POP_TIME).fadeTo(0));
    leave(_languages.get(), clock().tween(_languages.get(), POP_TIME, Ease::in).scaleTo(0));
    _shade = nullptr;
    _languages = nullptr;
}

void SettingsDialog::startDestroy() {
    closeLanguages();
    Dialog::startDestroy();
}

void SettingsDialog::onDestroy() {
    _sounds.reset();
    Dialog::onDestroy();
}
