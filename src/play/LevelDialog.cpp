/*
 * Shows how a level ended and offers the ways on from there. onMake() picks one of two layouts: a
 * won level gets stars, a counting score and a cheering rabbit, a lost one the reason, the goals
 * and a comforting rabbit. Everything that moves is scheduled on the clock from the start of the
 * dialog, so the times of stars, score, rabbit and confetti have to agree. The buttons leave
 * through leaveTo(), which lets just the first press count.
 */
#include "play/LevelDialog.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "play/Confetti.hpp"
#include "play/GameModes.hpp"
#include "player/AppData.hpp"
#include "screens/Ways.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/CompleteStar.hpp"
#include "ui/DialogTasksElement.hpp"

namespace { // design units
constexpr double WIDTH = 1008, MIDDLE = WIDTH / 2;
constexpr double ROOM = 760;      // across, for the goals or the score
constexpr double TITLE_TOP = -52; // above it sits the rabbit
constexpr double RABBIT_HEIGHT = 270;
constexpr double REASON_HEIGHT = 84;

// Seconds from the start
constexpr double FIRST_STAR = 0.5, STAR_GAP = 0.35;
} // namespace

void LevelDialog::onMake() {
    Dialog::onMake();
    const bool isWon = _kind == Kind::won;
    const double reasonHeight = _reason.empty() ? 0 : REASON_HEIGHT;
    // The large button's height sets the rest: 710 when won, 590 when lost, or 674 with a reason
    // above the goals. The panel ends 470 below it.
    const double wayOn = isWon ? 710 : 590 + reasonHeight;
    setSize(WIDTH, wayOn + 470);
    createBlackBack();
    createDialog(false);
    createTitle(getText(isWon ? "completed" : "keep_trying"));
    if (isWon) {
        addResult();
        celebrate();
    } else {
        addReason();
        addMissedGoals(170 + reasonHeight);
        comfort();
    }
    addWayOn(isWon ? "next_word" : "retry_btn_defeat", isWon ? _levelNum + 1 : _levelNum, wayOn);

    const auto quit = leaveTo(Action<>::of<&LevelDialog::goToMenu>(this));
    const auto again = leaveTo(Action<>(this, [this] { goToLevel(_levelNum); }));
    const double y = wayOn + 232;
    addButton("icon_quit", {isWon ? MIDDLE - 154 : MIDDLE, y}, "btn_b_b", "icon_quit", quit);
    // A lost level has its retry on the large button already, so quit stands alone in the middle.
    if (isWon) addButton("icon_restart", {MIDDLE + 154, y}, "btn_r_b", "icon_restart", again);
    present(quit, -adaptSize(RABBIT_HEIGHT));
}

void LevelDialog::addResult() {
    // The side runs -1, 0, 1, which puts the stars at 242, 504 and 766, the middle one higher and
    // larger. They start at 0.5, 0.85 and 1.2 seconds; those from _starCount on are unearned.
    for (int star = 0; star < 3; ++star) {
        const int side = star - 1;
        _panel->addChild(make<CompleteStar>(star, Point{MIDDLE + side * 262., side ? 330. : 290.}, side ? 0.9 : 1.1,
                                            side * 10, FIRST_STAR + STAR_GAP * star, star < _starCount));
    }
    // The score counts up while the stars land.
    constexpr int COUNTS = 30;
    const auto text = addText("", {MIDDLE, 490});
    // Each new number changes the text's width, so the pivot and the squeeze are worked out again.
    const auto show = [this, text = text.get()](int score) {
        text->setText(getText("score_in_game") + " " + std::to_string(score));
        text->alignPivot("center", "top");
        TextUtil::applyMaxWidth(*text, ROOM);
    };
    show(0);
    // A new number every second step. A score of 1000 shows 33 first, 500 halfway and exactly 1000
    // at the end; the 64-bit product keeps a large score from overflowing.
    for (int i = 1; i <= COUNTS; ++i)
        clock().call(this, FIRST_STAR + i * 2 * STEP, [=, this] { show(int(std::int64_t(_score) * i / COUNTS)); });
}

// The stars have landed: up jumps the rabbit behind the panel, and it rains confetti once more.
void LevelDialog::celebrate() {
    constexpr double RISE = 0.4, CONFETTI_GAP = 0.12;
    constexpr int CONFETTI = 8; // for each star
    // A win without stars is celebrated like one star. Three stars give 1.55 seconds and 24 pieces
    // of confetti.
    const int stars = std::max(_starCount, 1);
    const double landed = FIRST_STAR + STAR_GAP * stars;
    const auto rabbit = ImageUtil::createLoopPlayMovie("rabbit_cheer", app().uiLib(), Point{MIDDLE, RABBIT_HEIGHT});
    _panel->addChild(rabbit, 0);
    // Until then the rabbit waits behind the panel, off the clock and so without moving.
    clock().call(this, landed, [this, rabbit] {
        app().snd().playSound("BuildRabbitHappyS");
        clock().add(rabbit.get());
        clock().tween(rabbit.get(), RISE, Ease::outBack).to(Property::y, adaptSize(TITLE_TOP));
    });
    for (int i = 0; i < CONFETTI * stars; ++i)
        clock().call(this, landed + i * CONFETTI_GAP, [this, i] { Confetti::throwPiece(*content(), clock(), i); });
}

void LevelDialog::comfort() {
    constexpr double HUSH = 0.5;
    app().snd().playSound("FailS");
    app().mus().fadeOut();
    // Bound to the app and not to the dialog, so the lambda must not capture anything of the
    // dialog.
    clock().call(&app(), HUSH, [] { app().mus().fadeIn(); }); // also when the player has gone on by then
    const auto rabbit = ImageUtil::createLoopPlayMovie("rabbit_comfort", app().uiLib(), Point{MIDDLE, TITLE_TOP});
    clock().add(_panel->addChild(rabbit).get());
}

void LevelDialog::addReason() {
    if (!_reason.empty()) addText(getText(_reason), {MIDDLE, 142}, {.maxWidth = ROOM});
}

void LevelDialog::addMissedGoals(double y) {
    const auto goals = _panel->addChild(make<DialogTasksElement>(_tasks));
    // Few goals grow to 1.3 at most, many shrink to the room. Boxes 500 wide become 650 and start
    // at 179; boxes 1000 wide get 0.76 and start at 124.
    const double width = goals->boxesWidth(), scale = std::min(1.3, ROOM / width);
    goals->setScale(scale);
    goals->setPosition(adaptSize(MIDDLE - width * scale / 2), adaptSize(y));
}

void LevelDialog::addWayOn(const char* text, int levelNum, double y) {
    const auto go = leaveTo(Action<>(this, [=, this] { goToLevel(levelNum); }));
    addButton(text, {MIDDLE, y}, ButtonUtil::createLargeGreenButton(600, getText(text), {}, go, 500));
}

Action<> LevelDialog::leaveTo(Action<> place) {
    return Action<>(this, [this, place] {
        // The flag is shared by all the buttons and stays set, so a second press, on whichever
        // button, can't start another change of screen.
        if (std::exchange(_isLeaving, true)) return;
        app().snd().playSound("ClickS");
        place();
    });
}

void LevelDialog::goToLevel(int levelNum) {
    if (levelNum > AppData::LEVEL_COUNT) return goToMenu(); // that was the last one
    Ways::toLevel(GameModes::fromNum(levelNum));
}

void LevelDialog::goToMenu() {
    Ways::toMenu();
}
