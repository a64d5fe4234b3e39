#include "play/PreLevelDialog.hpp"

#include "app/Application.hpp"
#include "play/GameLevels.hpp"
#include "player/AppData.hpp"
#include "rules/levels/TipFactory.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "services/RewardedAdsManager.hpp"
#include "shop/SpecialOfferBottomElement.hpp"
#include "sound/SoundManager.hpp"
#include "ui/FeatureButtons.hpp"
#include "ui/InfoDialogs.hpp"

PreLevelDialog::PreLevelDialog(const PreLevelData& data) : _data(data) {}
PreLevelDialog::~PreLevelDialog() = default;

void PreLevelDialog::onMake() {
    Dialog::onMake();
    constexpr double OFFER_SCALE = 1.1;
    const int levelNum = _data.run.num;
    app().get<GameLevels>().loader().fetchLevelsXML(); // newer ones may have come
    const bool offersMove = canWatchForMove();
    createFrame(offersMove ? 1250 : 1070, getText("level_num") + " " + std::to_string(levelNum),
                _data.run.mode == GameMode::HARD_LEVEL);
    createStars(app().data().getStarCount(levelNum), false);
    if (const auto level = app().get<GameLevels>().manager().getLevelDataByNum(levelNum))
        createTasks(getTasks(*level), 472, false);
    addWayOn("txt_play", 842, Action<>::of<&PreLevelDialog::onPlay>(this));
    if (offersMove) offerMove();
    createCloseButton();
    _offer = SpecialOfferBottomElement::createBelow(*_panel, {_dWidth, _dHeight}, OFFER_SCALE);
    const auto close = Action<>::of<&PreLevelDialog::onClose>(this);
    if (_offer)
        present(close, adaptSize(OFFER_SCALE * SpecialOfferBottomElement::ROOM));
    else
        presentWithFriends(levelNum, "preLevelDialog", close); // there is room for one of them
}

void PreLevelDialog::onDestroy() {
    _offer.reset();
    StarsTasksDialog::onDestroy();
}

bool PreLevelDialog::canWatchForMove() const {
    return _data.dialogParent == PreLevelData::DEFEAT && !TipFactory::isTipInTheLevel(_data.run.num) &&
           app().get<RewardedAdsManager>().isAdForMovesAvailable();
}

void PreLevelDialog::offerMove() {
    auto& ads = app().get<RewardedAdsManager>();
    addButton("watch", {MIDDLE, 1064}, FeatureButtons::createRewardedAdPlayButton(Action<>(this, [&ads] {
                  app().snd().playSound("ClickS");
                  ads.tryToShowRewardedAd(RewardedAdsManager::AD_FOR_MOVES,
                                          RewardedAdsManager::REWARD_AD_LOCATION_PRELEVEL);
              })));
    ads.adsWatchedEvent.addListener(this, [this] {
        auto news = make<AdsInfoDialog>(getText("move_for_ads_desc"), "facebPopupIcon5Mc");
        news->afterClosedFunction = Action<>::of<&PreLevelDialog::onPlay>(this);
        app().screens().currentScreen()->addDialog(std::move(news));
    });
}

void PreLevelDialog::onPlay() {
    if (leave()) Ways::toLevel(_data.run);
}

void PreLevelDialog::onClose() {
    if (!leave()) return;
    if (_data.dialogParent == PreLevelData::LEVEL_PACK)
        startDestroy(); // the map stands behind it
    else
        Ways::toMap({.fromLevelNum = _data.run.num, .isAfterComplete = _data.dialogParent == PreLevelData::COMPLETE});
}
