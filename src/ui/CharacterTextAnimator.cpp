#include "ui/CharacterTextAnimator.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "platform/display/Font.hpp"

#include <cmath>
#include <numbers>

namespace {
constexpr double CHARS_MARGIN = 20, CONTOUR = 10; // design units
constexpr double EIGHTH = std::numbers::pi / 4;   // of a turn
} // namespace

void CharacterTextAnimator::create() {
    createContent();
    layOut();
    content()->alignPivot();
    TextUtil::scaleXByMaxWidth(*content(), maxWidth);
    show();
}

void CharacterTextAnimator::layOut() {
    double x = 0;
    for (const char32_t c : lettersOf(_text)) {
        if (c == U' ') x += 2 * adaptSize(CHARS_MARGIN);
        const auto letter = addChild(createLetter(utf8Of(std::u32string_view(&c, 1))));
        letter->alignPivot("left", "bottom");
        letter->setX(x);
        letter->setVisible(false);
        x += letter->width() + adaptSize(charStyle == CharStyle::twoTexts ? -CONTOUR : CHARS_MARGIN);
        _letters.push_back({letter, nullptr});
    }
}

Ref<Container> CharacterTextAnimator::createLetter(const std::string& letter) const {
    const auto display = make<Container>();
    const std::string& font = charStyle == CharStyle::twoTexts ? TextUtil::WORDS : TextGetter::mainType;
    const auto add = [&](Point place, std::uint32_t color) {
        const TextStyle style{.size = 120, .color = color, .horizontal = "left", .font = font};
        display->addChild(TextUtil::createTxt(letter, {std::trunc(place.x), std::trunc(place.y)}, style));
    };
    if (charStyle == CharStyle::twoTexts) {
        for (int corner = 0; corner < 8; ++corner) // a contour, to stand out from tiles of any colour
            add(Point{0, 4} + Point{std::cos(corner * EIGHTH), std::sin(corner * EIGHTH)} * CONTOUR, 0x7d2a08);
        add({0, 6}, 0xff6600);
    }
    add({0, 0}, 0xffffff);
    return display;
}

void CharacterTextAnimator::call(double seconds, void (CharacterTextAnimator::*then)()) {
    _next = addDelayedCall(seconds, [this, then] { (this->*then)(); });
}

void CharacterTextAnimator::show() {
    if (_letters.empty()) return;
    startLetters(Phase::showing);
}

void CharacterTextAnimator::hide() {
    onStartHideAnimationEvent.dispatch();
    startLetters(Phase::hiding);
}

void CharacterTextAnimator::startLetters(Phase phase) {
    _phase = phase;
    _started = _running = 0;
    _isHideRequested = false;
    call(charDelay + (phase == Phase::showing ? startDelay : 0), &CharacterTextAnimator::startNextLetter);
}

void CharacterTextAnimator::startNextLetter() {
    play(_letters[_started++]);
    if (_started < int(_letters.size())) call(charDelay, &CharacterTextAnimator::startNextLetter);
}

void CharacterTextAnimator::play(Letter& letter) {
    const bool isShowing = _phase == Phase::showing;
    const int index = int(&letter - _letters.data());
    Container* word = content().get();
    if (isShowing) {
        letter.movie = app().uiLib().createSampleMovie(_sampleName);
        letter.movie->completeEvent.addListener(this, [this, index] { onLetterEnd(index); });
    }
    letter.display->setVisible(true);
    const Ref<Container> display = letter.display;
    SampleMovie* movie = letter.movie.get();
    const int place = word->childIndex(display.get());
    // The movie takes the letter in, and gives it back when it stops.
    word->addChild(letter.movie, place);
    movie->startInit(display, true, Action<>(word, [word, movie, display] {
                         word->addChild(display, word->childIndex(movie));
                         word->removeChild(movie);
                     }));
    movie->setStartParamsToMovie();
    if (isShowing)
        movie->goTo(0);
    else
        movie->goTo("startHide");
    movie->playTo(isShowing ? "endShow" : "endHide");
    Main::instance().clock().add(movie);
    ++_running;
}

void CharacterTextAnimator::onLetterEnd(int index) {
    if (_phase == Phase::hiding) _letters[index].display->setVisible(false);
    if (--_running > 0 || _started < int(_letters.size())) return;
    if (_phase == Phase::hiding) {
        _phase = Phase::idle;
        for (Letter& letter : _letters) letter.movie = nullptr;
        onAllAnimationsCompleteEvent.dispatch();
        return;
    }
    _phase = Phase::shown;
    onShowAnimationCompleteEvent.dispatch();
    if (_phase != Phase::shown) return; // a listener has gone on
    if (_isHideRequested)
        hide();
    else if (hideDelay > 0)
        call(hideDelay, &CharacterTextAnimator::hide);
}

void CharacterTextAnimator::startHideAnimation() {
    _isHideRequested = true;
    if (_phase != Phase::shown) return;
    if (_next) _next->destroy();
    hide();
}

void CharacterTextAnimator::replay() {
    if (_phase == Phase::idle) show();
}

void CharacterTextAnimator::replayImmediately() {
    if (_next) _next->destroy();
    _letters.clear();
    content()->destroyChildren();
    layOut();
    show();
}
