/*
 * Shows the switches for sound, music and language, the help buttons, and below them a column of
 * wide buttons whose number depends on what is offered. The height is reckoned first, from the
 * same conditions by which createControls later places the buttons, so the two must change
 * together. When the language changes, the frame stays and createControls runs again. The choice
 * of a language opens over the panel, under a shade, and both leave together.
 */
#include "settings/SettingsDialog.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "app/Offered.hpp"
#include "framework/DeviceInfo.hpp"
#include "friends/FbManager.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "services/PrivacyManager.hpp"
#include "settings/AccountDeletionManager.hpp"
#include "settings/ClearProgressConfirmDialog.hpp"
#include "settings/ContactSupportDialog.hpp"
#include "sound/SoundManager.hpp"
#include "ui/DialogTitleCreator.hpp"
#include "ui/FeatureButtons.hpp"
#include "ui/LanguageButtons.hpp"
#include "ui/Shade.hpp"
#include "ui/SoundsIndicators.hpp"

namespace { // design units
constexpr Point SOUND{234, 384}, MUSIC{504, 384}, LANGUAGE{774, 384};
constexpr Point PRIVACY{310, 736}, SUPPORT{698, 736};
// Places are measured from the top of the panel, with the help row assumed to be there; without it
// the wide buttons move up by ROW.
constexpr double MIDDLE = 504, FIRST_BUTTON = 984, BUTTON = 190; // from one to the next
constexpr double HEIGHT = 680;                                   // with sound, music and language alone
constexpr double ROW = 324;                                      // of privacy and support
constexpr double POP_TIME = 0.3;                                 // seconds
constexpr double DARKNESS = 0.64, SMALL = 0.7;

void open(Owned<Dialog> dialog) {
    app().screens().currentScreen()->addDialog(std::move(dialog));
}

} // namespace

void SettingsDialog::onMake() {
    Dialog::onMake();
    // The 1 is for clearing the progress, which is always there; the other two count only where
    // they are offered.
    const int buttons = 1 + app().get<FbManager>().isSupported() + Offered::account();
    // With help and three buttons 680 + 324 + 3 * 190 = 1574; with neither help nor the two
    // optional buttons 680 + 190 = 870.
    setSize(1008, HEIGHT + (hasHelp() ? ROW : 0) + BUTTON * buttons);
    createBlackBack();
    createDialog();
    createControls();
    present(Action<>::of<&SettingsDialog::onClose>(this));
    app().data().languageIsChangedEvent.addListener<&SettingsDialog::onLanguageChanged>(this);
}

// Runs at the making and after each change of language, so whatever onLanguageChanged takes away
// must be built here, and the frame must not.
void SettingsDialog::createControls() {
    createTitle(getText("settings"));
    addCaption("sound", SOUND);
    addCaption("music", MUSIC);
    _sounds = make<SoundsIndicators>(*_panel, SOUND, MUSIC);
    addCaption("language", LANGUAGE);
    const auto language = addButton("language", LANGUAGE, make<LanguageButton>(std::nullopt));
    language->selectedEvent.addListener<&SettingsDialog::openLanguages>(this);

    if (hasHelp()) addHelp();
    // The first button stands at 984, or at 984 - 324 = 660 without the help row. Each button that
    // is really added moves y on by 190, so a missing one leaves no gap.
    double y = FIRST_BUTTON - (hasHelp() ? 0 : ROW);
    if (app().get<FbManager>().isSupported()) {
        addAccountButton({MIDDLE, y});
        y += BUTTON;
    }
    const auto style = [](int color) { return ButtonStyle{.color = color, .maxTextWidth = 560, .width = 680}; };
    if (Offered::account()) {
        addButton("contact_support_problem5_mail", {MIDDLE, y}, style(ButtonImagesData::BLUE),
                  clicked([] { app().get<AccountDeletionManager>().askForDeletion(); }));
        y += BUTTON;
    }
    addButton("clear_progress", {MIDDLE, y}, style(ButtonImagesData::RED),
              clicked([] { open(make<ClearProgressConfirmDialog>()); }));
    createCloseButton();
}

bool SettingsDialog::hasHelp() {
    return Offered::policy() || Offered::support();
}

// The two beside each other, or one in the middle.
void SettingsDialog::addHelp() {
    const Point middle{MIDDLE, PRIVACY.y};
    const AppData& data = app().data();
    if (Offered::policy()) {
        // The choice changes the caption alone: the button calls the same method of PrivacyManager
        // in both cases.
        const bool canChoose = data.PRIVACY_wasCheckedForGDPRRegion && data.PRIVACY_isUserInsideGDPRRegion;
        const Point place = Offered::support() ? PRIVACY : middle;
        addCaption(canChoose ? "privacy_setings" : "privacy_policy", place, 360);
        addButton("icon_policy", place, "btn_b_b", "icon_policy",
                  clicked([] { app().get<PrivacyManager>().showPrivacyOptionsToUser(); }));
    }
    if (Offered::support()) {
        const Point place = Offered::policy() ? SUPPORT : middle;
        addCaption("contact_support", place, 360);
        addButton("contact_support", place, "btn_b_b", "icon_mail",
                  clicked([] { open(make<ContactSupportDialog>()); }));
    }
}

// The account in the social network carries the progress to other phones.
void SettingsDialog::addAccountButton(Point place) {
    // The click actions below keep this reference, so the manager has to outlive the buttons.
    auto& account = app().get<FbManager>();
    if (account.canConnect())
        addButton("connect", place,
                  FeatureButtons::createFacebookConnectButton({}, clicked([&account] { account.connectFacebook(); })));
    else
        addButton("logout", place, {.color = ButtonImagesData::FACEBOOK, .maxTextWidth = 560, .width = 680},
                  clicked([&account] { account.saveAndLogOut(); }));
}

void SettingsDialog::addCaption(const char* textId, Point button, double maxWidth) {
    // From the middle of the button up to the middle of its caption: for sound 384 - 154 = 230.
    constexpr double ABOVE = 154;
    addText(getText(textId), button - Point{0, ABOVE}, {.size = 60, .maxWidth = maxWidth, .vertical = "center"});
}

// The sound comes before the action, since the action may open another dialog or leave this one.
// The action is copied into the closure and lives as long as the button's own.
Action<> SettingsDialog::clicked(std::function<void()> action) {
    return {this, [action] {
                app().snd().playSound("ClickS");
                action();
            }};
}

// All words stand anew on the old frame.
void SettingsDialog::onLanguageChanged() {
    // The indicators were made on the panel's parts, so they go before those are destroyed. Child
    // 0 is the frame; the loop takes child 1 again and again, as the rest move down.
    _sounds.reset();
    while (_panel->numChildren() > 1) _panel->childAt(1)->destroy();
    titleCreator = makeTitleCreator();
    createControls();
}

void SettingsDialog::openLanguages() {
    if (_languages) return; // a second finger
    const Main& main = Main::instance();
    // Shade and selection are children of the dialog, not of the panel, and the shade is added
    // first so that it lies between the two.
    _shade = addChild(make<Shade>(Shade::FULL));
    clock().tween(_shade.get(), POP_TIME).fadeTo(DARKNESS);
    // Outside the panel the selection has to be given the scale of the device itself. With a scale
    // of 1 it starts at 0.7 and springs a little past 1 before it rests.
    const double scale = DeviceInfo::isPhone() ? getPhoneScale() : getTabletScale();
    _languages = addChild(make<LanguageSelection>());
    _languages->removeEvent.addListener<&SettingsDialog::closeLanguages>(this);
    _languages->alignPivot();
    _languages->setPosition(main.stageWidth() / 2, main.stageHeight() / 2);
    _languages->setScale(scale * SMALL);
    clock().tween(_languages.get(), POP_TIME, Ease::outBack).scaleTo(scale);
}

void SettingsDialog::closeLanguages() {
    // Called when the selection asks to be removed and again from startDestroy; the second call
    // finds nothing to do.
    if (!_languages) return;
    // Untouchable at once, so that nothing can be chosen while it shrinks, and destroyed only when
    // its tween is done.
    const auto leave = [](DisplayObject* part, Tween& movement) {
        part->setTouchable(false);
        movement.onComplete(part, [part] { part->destroy(); });
    };
    leave(_shade.get(), clock().tween(_shade.get(), POP_TIME).fadeTo(0));
    leave(_languages.get(), clock().tween(_languages.get(), POP_TIME, Ease::in).scaleTo(0));
    // Forgotten here although both are still on their way out: openLanguages looks at _languages
    // and can open a new selection meanwhile.
    _shade = nullptr;
    _languages = nullptr;
}

void SettingsDialog::startDestroy() {
    // An open selection would otherwise stay over the panel while the dialog leaves.
    closeLanguages();
    Dialog::startDestroy();
}

void SettingsDialog::onDestroy() {
    _sounds.reset();
    Dialog::onDestroy();
}
