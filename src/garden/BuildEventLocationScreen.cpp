#include "garden/BuildEventLocationScreen.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "events/BuildEventLivesData.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "garden/BuildButtons.hpp"
#include "garden/BuildCounters.hpp"
#include "garden/BuildEventCurrencyChestAnimator.hpp"
#include "garden/BuildEventGate.hpp"
#include "garden/BuildEventUpgradeLocation.hpp"
#include "garden/BuildLevelScreen.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/Garden.hpp"
#include "player/AppData.hpp"
#include "screens/AppLayers.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AnimatedButtons.hpp"
#include "ui/Dialog.hpp"
#include "ui/DiamondCounter.hpp"

namespace { // design units; heights count from the lower edge
constexpr double CURRENCY_COUNTER_Y_SHIFT = 150;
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
    const std::string caption = getText("level_num") + " " + std::to_string(nextLevel());
    _actionBtn = addChild(BuildButtons::createCaptionButton(BuildArt::ofScreen().atlas, ButtonImagesData::PINK_EVENT,
                                                            caption, PLAY_WIDTH, PLAY_TEXT,
                                                            Action<>::of<&BuildEventLocationScreen::onPlay>(this)));
    _actionBtn->setName("play");
    _actionBtn->setScale(DeviceInfo::isPhoneLong() ? 1.27 : 1.1);
    tweenLive(_actionBtn);
    _backButton =
        createMovieButton("btn_orange_brown_move", "back", Action<>::of<&BuildEventLocationScreen::onBack>(this));

    _livesCounter = make<BuildLivesCounter>();
    addChild(_livesCounter->content());
    _currencyCounter = make<BuildEventCurrencyCounter>();
    addChild(_currencyCounter->content());
    _diamondCounter = make<DiamondCounter>(DiamondCounter::topPlace(), true);
    app().layers().diamonds->addChild(_diamondCounter->content());
    _chests = make<BuildEventCurrencyChestAnimator>(*_currencyCounter, *_livesCounter);
    addChild(_chests->content());
    _upgradeLocation->notEnoughDiamondsEvent.addListener(this, [this] { _diamondCounter->openShop(); });
}

Ref<TouchButton> BuildEventLocationScreen::createMovieButton(const char* movie, const char* name, Action<> onTouched) {
    const auto face = ImageUtil::createStaticMovie(movie, BuildArt::ofScreen().library, {}, true);
    face->alignPivot();
    const auto button = addChild(make<TwoDisplaysButton>(face, nullptr, std::nullopt, std::move(onTouched)));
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
}

bool BuildEventLocationScreen::isBusy() const {
    return app().screens().gate() || isHaveActiveDialogs() || _upgradeLocation->isChanging() || _chests->isShowing();
}

bool BuildEventLocationScreen::isAtRest() const {
    return !isBusy() && !_isOutOfLives && !_chests->hasSuns() && !_chests->hasChest() && !_upgradeLocation->hasNews() &&
           _onStartActions.empty();
}

void BuildEventLocationScreen::step() {
    Screen::step();
    if (isBusy()) return;
    if (std::exchange(_isOutOfLives, false)) return showLivesDialog();
    if (_chests->hasSuns()) return _chests->showSuns();
    if (_chests->hasChest()) return _chests->showChest();
    if (_upgradeLocation->hasNews()) return _upgradeLocation->animateNext();
    if (_onStartActions.empty()) return;
    const Action<> next = _onStartActions.front();
    _onStartActions.erase(_onStartActions.begin());
    next();
}

void BuildEventLocationScreen::addOnStartAction(Action<> action) {
    _onStartActions.push_back(std::move(action));
}

void BuildEventLocationScreen::showLivesDialog() {
    _livesCounter->pulse();
}

void BuildEventLocationScreen::onPlay() {
    if (!isAtRest()) return;
    app().snd().playSound("ClickS");
    if (garden().livesData().livesCount() < 1) return showLivesDialog();
    BuildLevelScreen::start(BuildEventConfig::convertLevelNumToLevelData(nextLevel()));
}

void BuildEventLocationScreen::onBack() {
    if (!isAtRest()) return;
    if (Ways::toMap()) app().data().levelNum = app().data().maxDoneLevel;
}

void BuildEventLocationScreen::onDestroy() {
    _chests.reset();
    _diamondCounter.reset();
    _currencyCounter.reset();
    _livesCounter.reset();
    _upgradeLocation.reset();
    Screen::onDestroy();
}
