/*
 * Shows the large words and signs that lie over the board: the greeting after a win, the shuffling
 * notice, the warning of few moves and the sign to hurry. Most of it sits in the shuffling layer
 * and runs on the level's clock, so it stands still in a pause. The on… methods start or end a
 * notice, while step() watches the board's phase and removes what no longer fits it. A win leads
 * from the greeting through the safe's dialog to the finale, which starts when that dialog has
 * ended.
 */
#include "play/LevelNotices.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "board/LevelLayers.hpp"
#include "events/SafeEventManager.hpp"
#include "eventui/SafePreCompleteDialog.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "play/Confetti.hpp"
#include "play/GameLocation.hpp"
#include "rules/Times.hpp"
#include "rules/levels/TipFactory.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/CharacterTextAnimator.hpp"
#include "ui/Shade.hpp"

using MathUtils::getRandomInt;

namespace {

constexpr int CONFETTI_GAP = 6; // steps
constexpr double SHADE_TIME = 0.266666;
constexpr double BRIGHTEN = 0.8;                          // after the greeting: the bombs are next
constexpr double SHADE = 0.7;                             // the feast goes on behind it
constexpr double WORD_SCALE = 2.1, MAX_WORD_WIDTH = 1400; // design units
constexpr double UNDERLINE = 145;                         // below the middle, design units

Point middleOfStage() {
    return {Main::instance().stageWidth() / 2, Main::instance().stageHeight() / 2};
}

} // namespace

void LevelNotices::onMake() {
    Main::instance().stage().resizeEvent.addListener<&LevelNotices::onResize>(this);
}

void LevelNotices::onResize() {
    // A word that hasn't been shown has no text yet and is skipped.
    for (Word* word : {&_greeting, &_shuffling})
        if (word->text) word->text->content()->setY(middleOfStage().y);
    if (_underline) _underline->setY(middleOfStage().y + adaptSize(UNDERLINE));
}

LevelNotices::Word LevelNotices::createWord(const std::string& text, const std::string& sample, Delays delays) {
    Container& layer = *_level.layers().shuffling;
    Word word;
    // The shade goes into the layer before the text, so it lies behind the letters.
    word.shade = layer.addChild(make<Shade>());
    _level.gameClock().tween(word.shade.get(), SHADE_TIME).fadeTo(SHADE);
    word.text = make<CharacterTextAnimator>(text, sample);
    word.text->charStyle = CharacterTextAnimator::CharStyle::twoTexts;
    // The limit applies before the enlargement: 1400 / 2.1 leaves 666 units.
    word.text->maxWidth = int(MAX_WORD_WIDTH / WORD_SCALE);
    word.text->startDelay = delays.start;
    word.text->charDelay = delays.eachLetter;
    word.text->hideDelay = delays.hide;
    word.text->create();
    const Ref<Container>& view = layer.addChild(word.text->content());
    view->setPosition(middleOfStage());
    // Multiplied, not replaced: a text squeezed to 0.8 must end at 1.68, or it would grow too wide
    // again.
    view->setScaleX(WORD_SCALE * view->scaleX()); // it may have been squeezed
    view->setScaleY(WORD_SCALE);
    return word;
}

void LevelNotices::hide(Word& word, double seconds) {
    // Fades the shade alone; the letters are the caller's business. An empty shade means that the
    // word is hidden or on its way out, so a second call does nothing.
    if (!word.shade) return;
    Image* shade = std::exchange(word.shade, nullptr).get();
    shade->setTouchable(false);
    Clock& clock = _level.gameClock();
    // The fade-in may still be running and would pull against the fade-out.
    clock.removeTweens(shade);
    // The word has let go of the shade by now, so the tween's end has to destroy it.
    clock.tween(shade, seconds).fadeTo(0).onComplete(shade, [shade] { shade->destroy(); });
}

void LevelNotices::onPreCompleted() {
    constexpr int GREETINGS = 5;
    Container& layer = *_level.layers().shuffling;
    _greeting = createWord(getText("regular_exclamation" + std::to_string(getRandomInt(1, GREETINGS))),
                           "txtExclamationSample", {.start = 0.1, .eachLetter = 0.01, .hide = 1});

    _underline = ImageUtil::createOnePlayMovie("txtCreatingAnimMc", app().uiLib());
    _underline->setPosition(middleOfStage() + Point{0, adaptSize(UNDERLINE)});
    _underline->goTo("startShow").playTo("endShow");
    // Hidden and off the clock, the line waits at its first frame until the letters have had 0.8
    // seconds.
    _underline->setVisible(false);
    layer.addChild(_underline);
    _level.gameClock().call(this, 0.8, [this] {
        // step() may have ended the greeting and destroyed the line in the meantime.
        if (!_underline) return;
        _underline->setVisible(true);
        _level.gameClock().add(_underline.get());
    });
    _greeting.text->onStartHideAnimationEvent.addListener(this, [this] {
        if (_underline) _underline->goTo("startHide").playTo("endHide");
        hide(_greeting, BRIGHTEN);
        // The letters may start to hide after the phase has moved on, and then the tiles must not
        // hop.
        if (_level.board().phase() == Phase::won) _level.hopAll(0.35, 0.04);
    });

    // Added last, so that it lies over the shade and the word. It outlives the greeting and serves
    // the finale too, until step() removes it.
    _skipArea = layer.addChild(ButtonUtil::createInvisibleButton(Action<>(this, [this] { _level.skip(); })));
    _skipArea->setName("skip");
}

void LevelNotices::onFinaleDue() {
    // The diamonds depend on the moves left after the winning move, on whether the level is hard
    // and on whether it holds a tip.
    const BoardState& state = _level.state();
    const int diamonds = app().get<SafeEventManager>().getDiamondsForWin(state.leftMovesAfterWinMove,
                                                                         _level.run().mode == GameMode::HARD_LEVEL,
                                                                         TipFactory::isTipInTheLevel(_level.run().num));
    _safe = make<SafePreCompleteDialog>(*_level.layers().shuffling, diamonds);
    _safe->endedEvent.addListener(this, [this] {
        _safe.reset();
        _level.board().startFinale();
    });
}

void LevelNotices::step() {
    const Phase phase = _level.board().phase();
    if (_greeting.text) {
        // The greeting is over as soon as the safe opens or the phase changes, for instance by a
        // skip.
        const bool isGreeting = phase == Phase::won && !_safe;
        // Pieces 0, 1 and 2 fly at steps 0, 6 and 12; the quotient numbers them.
        if (isGreeting && _stepCount % CONFETTI_GAP == 0)
            Confetti::throwPiece(*_level.layers().shuffling, _level.gameClock(), _stepCount / CONFETTI_GAP);
        ++_stepCount;
        // Cuts short a greeting that is still visible. Making the text invisible at the end keeps
        // this from running again in the next step, and hide() does nothing if the letters had
        // begun to leave.
        if (!isGreeting && _greeting.text->content()->isVisible()) {
            hide(_greeting, SHADE_TIME);
            if (_underline) std::exchange(_underline, nullptr)->destroy();
            _greeting.text->content()->setVisible(false);
        }
    }
    // The sign goes once the player has hurried the level or the bursting is over.
    const bool canHurry = (phase == Phase::finale || phase == Phase::bombs) && !_level.isHurried();
    if (canHurry && !_hurry) showHurry();
    if (!canHurry && _hurry) std::exchange(_hurry, nullptr)->destroy();
    // Relies on the order of Phase: waiting and all that comes after it need no skipping.
    if (_skipArea && phase >= Phase::waiting) std::exchange(_skipArea, nullptr)->destroy();
}

// Above the boosters, where some lessons have their skip button, too.
void LevelNotices::showHurry() {
    constexpr double FROM_RIGHT = 140, ABOVE_BOTTOM = 480; // design units
    _hurry = _level.layers().shuffling->addChild(ImageUtil::createLoopPlayMovie("hurry", app().uiLib()));
    // Just a picture; the skipping itself hangs on _skipArea.
    _hurry->setTouchable(false);
    _hurry->setPosition(Main::instance().stageWidth() - adaptSize(FROM_RIGHT),
                        Main::instance().stageHeight() - adaptSize(ABOVE_BOTTOM));
    _hurry->setAlpha(0);
    _level.gameClock().add(_hurry.get());
    _level.gameClock().tween(_hurry.get(), SHADE_TIME).fadeTo(1);
}

void LevelNotices::onShufflingStarts() {
    // The shade doubles as the mark that the word is up. It is empty again once the fading starts,
    // so a later shuffle can show a new word.
    if (_shuffling.shade) return; // the rules let it stay longer
    _shuffling = createWord(getText("shuffling"), "txtShuffleSample", {.start = SHADE_TIME, .eachLetter = 0.06});
}

void LevelNotices::onShufflingEnded() {
    if (!_shuffling.shade) return;
    // Set before the hiding starts, so that the letters leave almost together instead of 0.06
    // seconds apart.
    _shuffling.text->charDelay = 0.001;
    _shuffling.text->startHideAnimation();
    // SHUFFLE_FADE counts steps; STEP turns it into seconds.
    hide(_shuffling, Times::SHUFFLE_FADE * STEP);
}

// Slides in from the left, stays for two seconds, and slides out.
void LevelNotices::onFiveMovesLeft() {
    constexpr double SLIDE = 0.5;
    constexpr std::uint32_t COLOR = 0x8f4501;
    const auto notice = _level.layers().shuffling->addChild(make<Container>());
    notice->setName("fiveMovesLeft");
    notice->setTouchable(false);
    app().snd().playSound("FewMovesS");
    notice->addChild(ImageUtil::createStaticMovie("moves_left_popUp", app().uiLib()));
    notice->addChild(TextUtil::createTxt("5", {246, -28}, {.size = 120, .color = COLOR, .maxWidth = 110}));
    notice->addChild(
        TextUtil::createTxt(getText("moves_left"), {240, 88}, {.size = 52, .color = COLOR, .maxWidth = 160}));
    notice->setY(DeviceAdapt::adaptY(adaptSize(356), Main::instance().stageHeight()));
    // Measured at x = 0 with all the parts added, or it would come out too small. A right edge at
    // 330 gives -330, which puts the notice just outside the screen.
    const double hidden = -notice->bounds().right();
    notice->setX(hidden);
    Clock& clock = _level.gameClock();
    Container* view = notice.get();
    clock.tween(view, SLIDE, Ease::out).to(Property::x, 0);
    // Both slides are set up at once; the delay keeps the second from touching x until the notice
    // has been shown.
    clock.tween(view, SLIDE, Ease::in).delay(FIVE_MOVES_SHOWN).to(Property::x, hidden).onComplete(view, [view] {
        view->destroy();
    });
}

void LevelNotices::onDestroy() {
    // The dialog and the words' animators are owned here; what was added to the layer is left to
    // it.
    _safe.reset();
    _greeting = {};
    _shuffling = {};
}
