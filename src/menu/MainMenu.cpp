#include "menu/MainMenu.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "events/SpecialEventsManager.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "friends/FbManager.hpp"
#include "platform/assets/AssetManager.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "services/LocalNotificationManager.hpp"
#include "services/PrivacyManager.hpp"
#include "settings/AccountDeletionManager.hpp"
#include "settings/PromptDialogs.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/Dialog.hpp"

namespace {

constexpr const char* ATLAS = "menu";
constexpr const char* LIBRARY = "library_mainMenu";

// The scene is drawn for a screen of 3:4; 1 is 1300 design units higher.
double longDevicesMultiplier() {
    return std::clamp((Main::instance().stageHeight() - adaptSize(2048)) / adaptSize(1300), 0.0, 1.0);
}

double buttonScale() {
    return DeviceInfo::isPhone() ? Dialog::IPHONE_SCALE : 1;
}

} // namespace

std::vector<ResourceLoadLibrary> MainMenu::getResourcesLibraryForDownload() const {
    return {{"assets/{0}x/menu", {}, {{"assets/library_mainMenu.json", LIBRARY, ATLAS}}}};
}

void MainMenu::add() {
    Screen::add();
    app().get<SpecialEventsManager>().refreshData();
    createBackGround();
    createButtons();
    app().mus().playLoop("MenuMelodyS");
    auto& privacy = app().get<PrivacyManager>();
    privacy.acceptedPPEvent.addListener<&MainMenu::onPolicyAccepted>(this);
    privacy.checkedGDPREvent.addListener<&MainMenu::askForPrivacy>(this);
    if (privacy.isPolicyAccepted()) onPolicyAccepted();
    app().screens().onGateDestroyed.listenOnce<&MainMenu::greet>(this);
}

void MainMenu::askForPrivacy() {
    if (app().screens().gate()) return; // when it has gone
    addDialogQueue(Action<bool>::of<&PrivacyManager::ask>(&app().get<PrivacyManager>()));
    startShowDialogsFromQueue();
}

void MainMenu::onPolicyAccepted() {
    _isUILocked = false;
    app().get<FbManager>().resume();
    if (app().data().savedSessionsCount >= 2)
        app().get<LocalNotificationManager>().tryToAskNotificationsAuthorisation();
    if (!app().screens().isChangingProcess()) greet(); // the menu has been open
}

void MainMenu::greet() {
    if (app().get<PrivacyManager>().isPolicyAccepted()) {
        if (app().get<AccountDeletionManager>().resume()) return;
        if (const auto update = UpdatesDialog::shouldBeShown()) addDialog(make<UpdatesDialog>(*update));
    }
    askForPrivacy();
}

void MainMenu::onResize() {
    content()->destroyChildren();
    _storyButton = nullptr;
    createBackGround();
    createButtons();
}

void MainMenu::createBackGround() {
    Main& main = Main::instance();
    const AtlasRef atlas = app().screens().assets().assetManager().atlas(ATLAS);
    const LibraryKinora& library = app().screens().assets().getKinoraLibraryByName(LIBRARY);
    const double height = main.stageHeight(), m = longDevicesMultiplier();

    addChild(ImageUtil::createSquare(atlas, "bg_element1", 0, 0, main.stageWidth() * 1.05, height * 1.05, false));

    const auto holder = addChild(make<Container>());
    const auto landscape = holder->addChild(ImageUtil::createNewImage(atlas, "bg_element2", 0, 0, 2, 2));
    holder->setY(std::max(DeviceAdapt::adaptY(adaptSize(882), height), height - landscape->height()));
    const auto addMovie = [&](Container& parent, const char* name, Point place) {
        const auto movie = parent.addChild(ImageUtil::createLoopPlayMovie(name, library, place));
        main.clock().add(movie.get());
        return movie;
    };
    addMovie(*holder, "hat_effect", {1090, 640});
    addMovie(*holder, "rabbit_new", {362, 336});

    const auto logo = addMovie(*content(), "logo_animation", {768, 0});
    logo->setY(DeviceAdapt::adaptY(adaptSize(480), height) + adaptSize(100) * m);

    _playButtonHolder = holder->addChild(make<Container>());
    _playButtonHolder->setPosition(adaptSize(768), adaptSize(498));

    const auto bush = holder->addChild(ImageUtil::createNewImage(atlas, "decor_el", 0, 0, 1.855, 1.855));
    bush->setPosition(landscape->width() - bush->width(), landscape->height() - bush->height() + adaptSize(2));

    if (!DeviceInfo::isPhoneLong()) return;
    const auto tree = addChild(ImageUtil::createNewImage(atlas, "treeMainMenuTop", 0, 0, 2, 2));
    tree->setPosition(-1, -1 - tree->height() * (1 - m));
}

void MainMenu::createButtons() {
    const AtlasRef atlas = app().screens().assets().assetManager().atlas(ATLAS);
    const auto play = ButtonUtil::createButton("btn_play_pink", "", {}, Action<>::of<&MainMenu::onPlay>(this), atlas);
    play->setName("play");
    _playButtonHolder->addChild(play);
    _playButtonHolder->setScale(buttonScale());
    tweenLive(play);

    if (!app().isNotFirstLaunch()) return;
    _storyButton = ButtonUtil::createButton("btn_blue_base", "story_icon", Point{1400, 0},
                                            Action<>::of<&MainMenu::onStory>(this), atlas);
    _storyButton->setName("story");
    _storyButton->setScale(buttonScale());
    updateButtonsPos();
    addChild(_storyButton);
    tweenLive(_storyButton);
}

void MainMenu::updateButtonsPos() {
    if (!_storyButton) return;
    _storyButton->setY(Main::instance().stageHeight() - bannerHeight() - _storyButton->height() / 2 - adaptSize(30));
}

void MainMenu::onStory() {
    if (_isUILocked) return;
    app().snd().playSound("ClickS");
    Ways::toStory(Ways::StoryExit::menu);
}

void MainMenu::onPlay() {
    if (_isUILocked) return;
    app().snd().playSound("ClickS");
    // Once, also for a new player who comes back from the first level, and for one whose story can't be loaded.
    if (std::exchange(app().data().needShowStory, false))
        Ways::toStory(app().isNotFirstLaunch() ? Ways::StoryExit::levelPack : Ways::StoryExit::level);
    else
        Ways::toMap();
}
