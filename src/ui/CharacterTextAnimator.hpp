#pragma once

// A short word over the board that appears and vanishes letter by letter. How a letter moves is a sample movie of the
// interface, from its start to "endShow" and from "startHide" to "endHide".
// Set what it needs, call create(), add its content to a layer.

#include "framework/View.hpp"

class SampleMovie;

class CharacterTextAnimator : public View {
public:
    enum class CharStyle { white, twoTexts }; // plain, or with an orange edge in a brown contour

    CharacterTextAnimator(std::string text, std::string sampleName)
        : _text(std::move(text)), _sampleName(std::move(sampleName)) {}

    CharStyle charStyle = CharStyle::white;
    double startDelay = 0; // seconds, before the first letter
    double charDelay = 0;  // before each letter
    double hideDelay = 0;  // after the last one has shown; 0: it stays until startHideAnimation()
    int maxWidth = -1;     // design units

    void create();
    void startHideAnimation(); // at once, or as soon as all letters have shown
    void replay();             // once all letters have gone
    void replayImmediately();

    EventSender<CharacterTextAnimator> onShowAnimationCompleteEvent{this};
    EventSender<CharacterTextAnimator> onStartHideAnimationEvent{this};
    EventSender<CharacterTextAnimator> onAllAnimationsCompleteEvent{this};

private:
    enum class Phase { idle, showing, shown, hiding };
    struct Letter {
        Ref<Container> display;
        Ref<SampleMovie> movie;
    };

    void layOut();
    Ref<Container> createLetter(const std::string& letter) const;
    void show();
    void hide();
    void startLetters(Phase phase);
    void startNextLetter();
    void play(Letter& letter);
    void onLetterEnd(int index);
    void call(double seconds, void (CharacterTextAnimator::*then)());

    std::string _text, _sampleName;
    std::vector<Letter> _letters;
    Link<DelayedCall> _next; // the one step that waits
    Phase _phase = Phase::idle;
    int _started = 0, _running = 0;
    bool _isHideRequested = false;
};
