/*
 * Waits for its art before it shows anything: onMake marks the introduction as seen and makes the
 * DialogArt, and build, called back by it, creates the parts and presents them. Play opens the
 * main dialog and closes this one.
 */
#include "eventui/WelcomeDialogChestEvent.hpp"

#include "app/Application.hpp"
#include "events/ChestEventData.hpp"
#include "eventui/MainDialogChestEvent.hpp"
#include "framework/ImageUtil.hpp"
#include "platform/assets/AssetManager.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/DialogArt.hpp"

namespace {
constexpr const char* ART = "chestEvent";
constexpr double WIDTH = 1248, HEIGHT = 1312, MIDDLE = WIDTH / 2; // design units
} // namespace

// Defined here, where DialogArt is a complete type; the header only declares it.
WelcomeDialogChestEvent::~WelcomeDialogChestEvent() = default;

void WelcomeDialogChestEvent::onMake() {
    BaseChestEventDialog::onMake();
    // Written before the art is asked for, so the introduction counts as seen even if the dialog
    // never gets as far as build.
    app().data().chestEventData.isTipsShowed = true;
    app().data().write();
    setSize(WIDTH, HEIGHT);
    // build reads _art, so it mustn't be called before this assignment is done.
    _art = make<DialogArt>(ResourceLoadLibrary{std::string("assets/{0}x/") + ART, {}, {}},
                           Action<>::of<&WelcomeDialogChestEvent::build>(this),
                           Action<>::of<&WelcomeDialogChestEvent::onRemove>(this));
}

void WelcomeDialogChestEvent::build() {
    createBlackBack();
    createDialog();
    const AtlasRef atlas = _art->assets().assetManager().atlas(ART);
    _panel->addChild(ImageUtil::createNewImage(atlas, "welcomeDialogImage", 97, 154, 1.284, 1.284));
    createTitle(getText("name_valentines"));
    const auto text = TextUtil::getTextSprite(getText("welcome_event_desc"), 5, {.size = 64, .color = 0x8f4401});
    TextUtil::scaleXByMaxWidth(*text, 1018);
    addPart(text, {MIDDLE, 1015});
    addButton("txt_play", {MIDDLE, HEIGHT - 26},
              ButtonUtil::createLargeGreenButton(500, getText("txt_play"), {},
                                                 Action<>::of<&WelcomeDialogChestEvent::onPlayTouched>(this), 350));
    createCloseButton();
    present(Action<>::of<&WelcomeDialogChestEvent::onClose>(this));
}

void WelcomeDialogChestEvent::onPlayTouched() {
    app().snd().playSound("ClickS");
    // The main dialog is on the screen before this one starts to close.
    app().screens().currentScreen()->addDialog(make<MainDialogChestEvent>());
    startDestroy();
}

void WelcomeDialogChestEvent::onDestroy() {
    BaseChestEventDialog::onDestroy();
    _art.reset(); // what stood on it has gone
}
