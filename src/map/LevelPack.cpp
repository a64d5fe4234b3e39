#include "map/LevelPack.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "cloud/CloudManager.hpp"
#include "events/LevelUpManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "eventui/LevelUpDialogs.hpp"
#include "eventui/LevelUpMapElement.hpp"
#include "eventui/MainDialogChestEvent.hpp"
#include "framework/ImageUtil.hpp"
#include "friends/FbManager.hpp"
#include "friends/FriendsManager.hpp"
#include "map/LevelPackDialogPriorityResolver.hpp"
#include "map/LevelPackUIElementsContainer.hpp"
#include "map/ScrollElement.hpp"
#include "player/AppData.hpp"
#include "screens/MapArt.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "services/RewardedAdsManager.hpp"
#include "sound/MusicManager.hpp"
#include "ui/Dialog.hpp"
#include "ui/ScrollContainer.hpp"

namespace {
LevelUpManager& levelUp() {
    return app().get<SpecialEventsManager>().levelUp();
}
} // namespace

std::vector<ResourceLoadLibrary> LevelPack::getResourcesLibraryForDownload() const {
    return {MapArt::resources()};
}

void LevelPack::add() {
    Screen::add();
    app().get<SpecialEventsManager>().refreshData();
    app().mus().playLoop("MapMelodyS");
    app().get<RewardedAdsManager>().canShowAdOnLevelPack = true;
    createLayers();
    center();
    _greetings = make<LevelPackDialogPriorityResolver>(*this, _arrival);
    _greetings->showDefaultDialogs();
    if (_arrival.isMoving)
        _scrollElement->moveToNextLevel();
    else
        app().screens().onGateDestroyed.listenOnce(this, [this] {
            if (!hideReached()) _greetings->showDialogsWithoutMoving();
        });
    auto& cloud = app().get<CloudManager>();
    cloud.starsUpdatedEvent.addListener<&LevelPack::rebuild>(this);
    cloud.maxDoneLevelUpdatedEvent.addListener(this, [this] {
        rebuild();
        center();
    });
    auto& account = app().get<FbManager>();
    account.facebookConnectedEvent.addListener(this, [] { Ways::toMap({.account = LevelPackInitVO::LOGGED_IN}); });
    account.facebookLogoutEvent.addListener(this, [] { Ways::toMap({.account = LevelPackInitVO::LOGGED_OUT}); });
    account.profilePictureLoadedEvent.addListener(this, [this] { _scrollElement->showPlayers(); });
    auto& friends = app().get<FriendsManager>();
    friends.friendsAvatarsLoadedEvent.addListener(this, [this] { _scrollElement->showPlayers(); });
    friends.getAllFriends();
    levelUp().stateChangedEvent.addListener<&LevelPack::onLevelUp>(this);
}

void LevelPack::center() {
    const int from = _arrival.fromLevelNum;
    const bool isElsewhere = !_arrival.isMoving && from >= 0 && from <= AppData::LEVEL_COUNT;
    _scrollElement->centerByLevel(isElsewhere ? from : std::max(app().data().maxDoneLevel, 1));
}

void LevelPack::createLayers() {
    const int done = app().data().maxDoneLevel;
    _arrival.isMoving &= done > 0 && done < AppData::LEVEL_COUNT; // there are two levels to walk between
    createBackGround();
    _scrollElement = make<ScrollElement>(_arrival.isMoving ? done : 0);
    _scrollElement->EventEndIconMove.addListener<&LevelPack::onEndMove>(this);
    addChild(_scrollElement->content());
    _uiElements = make<LevelPackUIElementsContainer>();
    addChild(_uiElements->content());
    // The last one: when a key was vanishing, it says at once that it has gone, and a dialog opens.
    _levelUp = make<LevelUpMapElement>(_scrollElement->eventsLayer(),
                                       [this](int doneLevel) { return _scrollElement->placeAfter(doneLevel); });
    if (levelUp().isHiding()) _scrollElement->scroller().setTouchable(false);
}

void LevelPack::clearLayers() {
    _uiElements.reset();
    _levelUp.reset();
    _scrollElement.reset();
}

void LevelPack::createBackGround() {
    const double width = Main::instance().stageWidth(), height = Main::instance().stageHeight();
    const AtlasRef atlas = MapArt::atlas();
    addChild(ImageUtil::createSquare(atlas, "levelMapBg", 0, 0, width, height, false));
    const auto landscape = addChild(ImageUtil::createNewImage(atlas, "backgr"));
    landscape->setY(height - landscape->height());
    const auto life = addChild(ImageUtil::createLoopPlayMovie("valley_life", MapArt::library()), true);
    life->setY(landscape->y());
}

// For another height of the stage, or other news of the levels. The player stays where he looks; a walk ends at once.
void LevelPack::rebuild() {
    const Point place = _scrollElement->scroller().scroll();
    const bool isWalking = std::exchange(_arrival.isMoving, false);
    clearLayers();
    content()->destroyChildren();
    createLayers();
    _scrollElement->scroller().scrollTo(place);
    makeRoomForKeys();
    if (isWalking) onEndMove();
}

Dialog* LevelPack::addDialog(Owned<Dialog> dialog) {
    _scrollElement->scroller().stopScrolling();
    Dialog* added = Screen::addDialog(std::move(dialog));
    makeRoomForKeys();
    return added;
}

void LevelPack::onRemoveDialog(Dialog* dialog) {
    Screen::onRemoveDialog(dialog);
    makeRoomForKeys();
}

// The chest event counts them where the stars stand.
void LevelPack::makeRoomForKeys() {
    _uiElements->setStarsShown(!isHaveDialogByClass<MainDialogChestEvent>());
}

void LevelPack::onEndMove() {
    _arrival.isMoving = false;
    if (!hideReached()) _greetings->showDialogAfterEndMove();
}

// The chest or the key that the player has reached goes before anybody speaks.
bool LevelPack::hideReached() {
    _isGreeting = true;
    levelUp().changeState(LevelUpData::STATE_CHEST_START_HIDE);
    levelUp().changeState(LevelUpData::STATE_KEY_START_HIDE);
    _scrollElement->scroller().setTouchable(!levelUp().isHiding());
    return levelUp().isHiding();
}

void LevelPack::onLevelUp() {
    if (!_isGreeting) return; // what is due comes then
    switch (levelUp().state()) {
    case LevelUpData::STATE_CHEST_READY_TO_HIDE: // another install has come further
    case LevelUpData::STATE_KEY_FOUND: hideReached(); break;
    case LevelUpData::STATE_CHEST_HIDED:
    case LevelUpData::STATE_KEY_HIDED:
        _scrollElement->scroller().setTouchable(true);
        _greetings->showDialogsWithoutMoving();
        break;
    case LevelUpData::STATE_KEY_LOST_INFO: // before the player's eyes
        addDialogAndShowInQueue([]() -> Owned<Dialog> {
            if (levelUp().state() != LevelUpData::STATE_KEY_LOST_INFO) return {}; // a greeting has told of it
            return make<LevelUpKeyGoneDialog>();
        });
    }
}

void LevelPack::onReturn() {
    if (app().data().isFacebookConnected && !_arrival.isMoving) app().get<CloudManager>().sync();
    _greetings->onReturn();
}

void LevelPack::updateIcons() {
    _uiElements->updateIcons();
}

void LevelPack::updateButtonsPos() {
    _uiElements->updateButtonsPositions();
}

void LevelPack::setDiamondsCounterAtBack() {
    _uiElements->setDiamondsCounterAtBack();
}
void LevelPack::setDiamondsCounterAtTop() {
    _uiElements->setDiamondsCounterAtTop();
}

void LevelPack::addDialogAndShowInQueue(std::function<Owned<Dialog>()> makeDialog) {
    _greetings->addDialogToQueue(std::move(makeDialog));
}

bool LevelPack::isAtRest() const {
    return !_arrival.isMoving && !levelUp().isMoving() && _scrollElement->scroller().isAtRest() &&
           std::all_of(dialogs().begin(), dialogs().end(),
                       [](auto& dialog) { return dialog->isDialogFinishedAppearing() && !dialog->isClosing(); });
}

void LevelPack::onDestroy() {
    _greetings.reset();
    clearLayers();
    Screen::onDestroy();
}
