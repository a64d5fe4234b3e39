#include "garden/BuildEventLocationScreen.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "cloud/ParseLog.hpp"
#include "events/BuildEventLivesData.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "garden/BuildButtons.hpp"
#include "garden/BuildCounters.hpp"
#include "garden/BuildEventCurrencyChestAnimator.hpp"
#include "garden/BuildEventGate.hpp"
#include "garden/BuildEventUpgradeLocation.hpp"
#include "garden/BuildHowToPlay.hpp"
#include "garden/BuildLevelScreen.hpp"
#include "garden/BuildLivesDialogs.hpp"
#include "garden/BuildNotices.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/BuildShareDialogs.hpp"
#include "garden/BuildTutorialsManager.hpp"
#include "garden/Garden.hpp"
#include "player/AppData.hpp"
#include "screens/AppLayers.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/Dialog.hpp"
#include "ui/DiamondCounter.hpp"

namespace { // design units; heights count from the lower edge
constexpr double CURRENCY_COUNTER_Y_SHIFT = 150;
constexpr double INFO_BELOW = 240; // the upper row
constexpr double PLAY_Y = 320, BACK_X = 120, BACK_Y = 144;
constexpr int PLAY_WIDTH = 400, PLAY_TEXT = 290;

int nextLevel() { // after the last one it can be played again
    return std::min(garden().eventData().maxDoneLevel + 1, BuildEventConfig::LEVEL_COUNT);
}
} // namespace

std::vector<ResourceLoadLibrary> BuildEventLocationScreen::getResourcesLibraryForDownload() const {
    return {BuildResourcesConfig::createResourceForUI(), BuildResourcesConfig::createResourceForLocation(),
            BuildResourcesConfig::createResourceForBack()};
}

Owned<Gate> BuildEventLocationScreen::makeGate() const {
    return app().get<BuildEventGateArt>().makeGate();
}

void BuildEventLocationScreen::add() {
    Screen::add();
    garden().setEventStart();
    garden().setLastShowWelcomeDialog();
    garden().livesData().checkForLifeTimeTracking();
    createBackGround();
    _upgradeLocation = make<BuildEventUpgradeLocation>();
    addChild(_upgradeLocation->content());
    createInterface();
    onResize();
    app().mus().playLoop("BuildEventLocationS");
}

void BuildEventLocationScreen::createBackGround() {
    _backElement = addChild(ImageUtil::createStaticMovie("val_bg", BuildArt::backLibrary()));
    _backElement->alignPivot();
}

void BuildEventLocationScreen::createInterface() {
    createActionButton();
    _backButton =
        createMovieButton("btn_orange_brown_move", "back", Action<>::of<&BuildEventLocationScreen::onBack>(this));

    _infoButton = createMovieButton("btn_blue_brown_inf", "howToPlay",
                                    Action<>::of<&BuildEventLocationScreen::showHowToPlay>(this));
    _livesCounter = make<BuildLivesCounter>();
    _livesCounter->touchedEvent.addListener(this, [this] {
        if (!isHaveActiveDialogs()) showLivesDialog();
    });
    addChild(_livesCounter->content());
    _currencyCounter = make<BuildEventCurrencyCounter>();
    addChild(_currencyCounter->content());
    _diamondCounter = make<DiamondCounter>(DiamondCounter::topPlace(), true);
    app().layers().diamonds->addChild(_diamondCounter->content());
    _chests = make<BuildEventCurrencyChestAnimator>(*_currencyCounter, *_livesCounter);
    addChild(_chests->content());
    _upgradeLocation->notEnoughDiamondsEvent.addListener<&BuildEventLocationScreen::openShop>(this);
    _lessons = make<BuildTutorialsManager>(*this);
}

// Leads into the next level; when there are no chests left, it shows the garden's picture, once that is complete.
void BuildEventLocationScreen::createActionButton() {
    const AtlasRef atlas = BuildArt::ofScreen().atlas;
    const bool isPhoto = garden().eventData().isOpenLastChest();
    if (_actionBtn) _actionBtn->destroy();
    if (isPhoto) {
        _actionBtn =
            BuildButtons::createPhotoButton(atlas, PLAY_WIDTH, Action<>::of<&BuildEventLocationScreen::onPhoto>(this));
        _actionBtn->setBWFilter(!garden().eventData().isAllUpgradesDone());
    } else {
        const std::string caption = getText("level_num") + " " + std::to_string(nextLevel());
        _actionBtn =
            BuildButtons::createCaptionButton(atlas, ButtonImagesData::PINK_EVENT, caption, PLAY_WIDTH, PLAY_TEXT,
                                              Action<>::of<&BuildEventLocationScreen::onPlay>(this));
    }
    addChild(_actionBtn);
    _actionBtn->setName(isPhoto ? "photo" : "play");
    _actionBtn->setScale(DeviceInfo::isPhoneLong() ? 1.27 : 1.1);
    tweenLive(_actionBtn);
}

Ref<TouchButton> BuildEventLocationScreen::createMovieButton(const char* movie, const char* name, Action<> onTouched) {
    const auto button =
        addChild(BuildButtons::createMovieButton(BuildArt::ofScreen().library, movie, std::move(onTouched)));
    button->setName(name);
    return button;
}

void BuildEventLocationScreen::onResize() {
    const double width = Main::instance().stageWidth(), height = Main::instance().stageHeight();
    _backElement->setPosition(width / 2, height / 2);
    _backElement->setScale(1);
    const double scale = std::max(width / _backElement->width(), height / _backElement->height());
    _backElement->setScale(scale); // it covers the screen …
    _backElement->setWidth(width); // … and is as wide
    _upgradeLocation->content()->setPosition(width / 2, height / 2);
    const double top = DiamondCounter::topPlace().y;
    _livesCounter->content()->setPosition(adaptSize(BuildLivesCounter::DEFAULT_X), top);
    _currencyCounter->content()->setPosition(adaptSize(BuildEventCurrencyCounter::DEFAULT_X),
                                             top + adaptSize(CURRENCY_COUNTER_Y_SHIFT));
    updateButtonsPos();
}

void BuildEventLocationScreen::updateButtonsPos() {
    const double bottom = Main::instance().stageHeight() - bannerHeight();
    _actionBtn->setPosition(Main::instance().stageWidth() / 2, bottom - adaptSize(PLAY_Y));
    _backButton->setPosition(adaptSize(BACK_X), bottom - adaptSize(BACK_Y));
    _chests->onResize();
    _infoButton->setPosition(adaptSize(BACK_X), DiamondCounter::topPlace().y + adaptSize(INFO_BELOW));
}

bool BuildEventLocationScreen::isBusy() const {
    return app().screens().gate() || isHaveActiveDialogs() || _upgradeLocation->isChanging() || _chests->isShowing();
}

bool BuildEventLocationScreen::isAtRest() const {
    return !isBusy() && !_isOutOfLives && !_chests->hasSuns() && !_chests->hasChest() && !_upgradeLocation->hasNews() &&
           !_lessons->hasLesson(true) && !garden().canShowFarewellDialog();
}

void BuildEventLocationScreen::step() {
    Screen::step();
    _lessons->step();
    if (isBusy()) return;
    const bool isPhotoDue = garden().eventData().isOpenLastChest();
    if (isPhotoDue &&
        (_actionBtn->name() != "photo" || _actionBtn->hasBWFilter() == garden().eventData().isAllUpgradesDone())) {
        createActionButton();
        updateButtonsPos();
    }
    if (std::exchange(_isOutOfLives, false)) return showLivesDialog();
    if (_chests->hasSuns()) return _chests->showSuns();
    if (_lessons->hasLesson(false)) return _lessons->start();
    if (_chests->hasChest()) return _chests->showChest();
    if (_upgradeLocation->hasNews()) return _upgradeLocation->animateNext();
    if (_lessons->hasLesson(true)) return _lessons->start();
    if (garden().canShowFarewellDialog()) addDialog(make<BuildEventEndedDialog>());
}

void BuildEventLocationScreen::showLivesDialog() {
    addDialog(makeBuildLivesDialog(*this));
}
void BuildEventLocationScreen::openShop() {
    _diamondCounter->openShop();
}
void BuildEventLocationScreen::showHowToPlay() {
    if (!isHaveActiveDialogs()) addDialog(make<BuildHowToPlay>());
}

void BuildEventLocationScreen::onPhoto() {
    if (isHaveActiveDialogs()) return; // one is enough for two fingers
    app().snd().playSound("ClickS");
    const bool isComplete = garden().eventData().isAllUpgradesDone();
    ParseLog::logDialogsShowing(isComplete ? "Photo_unlocked" : "Photo_locked", "DecorShare");
    if (isComplete)
        addDialog(make<BuildShareDialog>(BuildEventUpgradeObjectsConfig::FinalShareImageName));
    else
        addDialog(make<BuildShareLockedDialog>());
}

Ref<Container> BuildEventLocationScreen::playButton() const {
    return _actionBtn;
}
const Ref<Container>& BuildEventLocationScreen::diamondCounter() const {
    return _diamondCounter->content();
}
const Ref<Container>& BuildEventLocationScreen::currencyCounter() const {
    return _currencyCounter->content();
}

void BuildEventLocationScreen::onPlay() {
    if (!isAtRest() && !_lessons->isAtPlay()) return;
    _lessons->onPlay();
    app().snd().playSound("ClickS");
    if (garden().livesData().livesCount() < 1) return showLivesDialog();
    BuildLevelScreen::start(BuildEventConfig::convertLevelNumToLevelData(nextLevel()));
}

void BuildEventLocationScreen::onBack() {
    if (!isAtRest() || !Ways::toMap({.isAfterGarden = true})) return;
    garden().setLastShowWelcomeDialog(); // the visit may have been a long one
    app().data().levelNum = app().data().maxDoneLevel;
}

void BuildEventLocationScreen::onDestroy() {
    _lessons.reset();
    _chests.reset();
    _diamondCounter.reset();
    _currencyCounter.reset();
    _livesCounter.reset();
    _upgradeLocation.reset();
    Screen::onDestroy();
}
