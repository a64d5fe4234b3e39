#include "play/CompleteDialog.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "friends/FbManager.hpp"
#include "friends/LeaderBoardElement.hpp"
#include "play/Confetti.hpp"
#include "play/GameModes.hpp"
#include "player/AppData.hpp"
#include "rules/BoardState.hpp"
#include "screens/Ways.hpp"
#include "sound/SoundManager.hpp"
#include "ui/FeatureButtons.hpp"

namespace {
constexpr double EXTRA_ROOM = 156, RABBIT = 400; // design units
}

// By turns, beginning with sharing in each run. Those who have bought something have no advertisements to remove.
CompleteDialog::Extra CompleteDialog::getExtra() {
    AppData& data = app().data();
    if (data.wasAnyPurchase || data.completeButtonNum++ % 2 == 0)
        return app().get<FbManager>().canShare() ? Extra::share : Extra::none;
    return canRemoveAds() ? Extra::removeAds : Extra::none;
}

void CompleteDialog::onMake() {
    Dialog::onMake();
    const Extra extra = getExtra();
    const double below = extra == Extra::none ? 0 : EXTRA_ROOM;
    createFrame(1164 + below, getText("completed"), _run.mode == GameMode::HARD_LEVEL);
    clock().add(addPart(ImageUtil::createLoopPlayMovie("dialog_shine", app().uiLib()), {MIDDLE, 300}).get());
    createStars(_state.goals.starCount, true);
    countScore();
    createTasks(_state.goals.results(), 564, true);
    if (extra == Extra::removeAds) addRemoveAdsButton(880);
    if (extra == Extra::share)
        addButton(
            "share", {MIDDLE, 880},
            FeatureButtons::createFacebookTextButton(
                {}, getText("share"), Action<>::of<&FbManager::postToFacebookWall>(&app().get<FbManager>()), 400));
    addWayOn("next_word", 934 + below, Action<>::of<&CompleteDialog::onNext>(this));
    createCloseButton();
    celebrate();
    presentWithFriends(_run.num, "", Action<>::of<&CompleteDialog::onClose>(this), RABBIT);
}

// Between the rabbit above and the friends below.
double CompleteDialog::getTabletScale() const {
    return StarsTasksDialog::getTabletScale() * (LeaderBoardElement::canShowLeaderBoard(_run.num) ? 0.9 : 1);
}
double CompleteDialog::getPhoneScale() const {
    return StarsTasksDialog::getPhoneScale() * (LeaderBoardElement::canShowLeaderBoard(_run.num) ? 0.9 : 1);
}

// While the stars land.
void CompleteDialog::countScore() {
    constexpr double BEGIN = 0.6, TIME = 1.2;
    const auto text = addLine("", 470);
    const auto show = [text = text.get()](int score) {
        text->setText(getText("score_in_game") + " " + std::to_string(score));
        text->alignPivot("center", "center");
        TextUtil::applyMaxWidth(*text, 440);
    };
    show(0);
    clock().tween(text.get(), TIME, Ease::out).delay(BEGIN).run([show, score = _state.levelScore](double t) {
        show(int(std::lround(score * t)));
    });
}

// The stars have landed: up jumps the rabbit behind the panel, and it rains confetti once more.
void CompleteDialog::celebrate() {
    constexpr double LANDED[] = {0.9, 0.9, 1.3, 1.7}, RISE = 0.4; // seconds
    constexpr int CONFETTI = 8;                                   // for each star
    const int stars = _state.goals.starCount;
    const auto add = [this](const char* movie, double y) {
        return _panel->addChild(ImageUtil::createLoopPlayMovie(movie, app().uiLib(), Point{MIDDLE, y}), 0);
    };
    const auto rabbit = add("rabbit_cheer", 270), light = add("dialog_shine", headTop() - 60);
    light->setAlpha(0);
    clock().call(this, LANDED[stars], [this, rabbit, light] {
        const double above = _panel->y() / _panel->scaleY() + adaptSize(headTop());
        rabbit->setScale(std::min(1.0, above / adaptSize(RABBIT))); // on a wide screen his ears would leave it
        app().snd().playSound("BuildRabbitHappyS");
        clock().add(rabbit.get());
        clock().add(light.get());
        clock().tween(light.get(), 2 * RISE).fadeTo(1);
        clock().tween(rabbit.get(), RISE, Ease::outBack).to(Property::y, adaptSize(headTop()));
    });
    Confetti::rain(*this, LANDED[stars], CONFETTI * std::max(stars, 1));
}

void CompleteDialog::onNext() {
    constexpr int FIRST_WALK = 4; // before it, one level leads straight to the next
    if (!leave()) return;
    AppData& data = app().data();
    const bool isLast = _run.num == AppData::LEVEL_COUNT;
    const bool isMoving = !isLast && _run.num == data.maxDoneLevel && _run.num >= FIRST_WALK;
    if (!isLast) data.levelNum = _run.num + 1;
    if (!isLast && !isMoving)
        return leadTo({.run = GameModes::onMap(data.levelNum), .dialogParent = PreLevelData::COMPLETE});
    app().snd().playSound("PopupCloseS");
    Ways::toMap({.isMoving = isMoving, .isFinalLevel = isLast, .isAfterComplete = true});
}

void CompleteDialog::onClose() {
    if (!leave()) return;
    Ways::toMap({.isFinalLevel = _run.num == AppData::LEVEL_COUNT, .fromLevelNum = _run.num, .isAfterComplete = true});
}
