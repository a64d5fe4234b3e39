#pragma once

// What is written over the board for a moment: the greeting of a won level under falling confetti, the word for a
// reshuffle, and the warning when five moves are left.

#include "framework/View.hpp"

class CharacterTextAnimator;
class GameLocation;
class Image;
class Movie;
class SafePreCompleteDialog;
class TouchButton;

class LevelNotices : public Controller {
public:
    explicit LevelNotices(GameLocation& level) : _level(level) {}

    void step() override;
    void onPreCompleted();
    void onFinaleDue(); // diamonds drop into the safe first
    void onShufflingStarts();
    void onShufflingEnded();
    static constexpr double FIVE_MOVES_SHOWN = 2.5; // seconds until it slides out
    void onFiveMovesLeft();

private:
    struct Word { // over a shade that takes the touches
        Ref<Image> shade;
        Owned<CharacterTextAnimator> text;
    };
    struct Delays { // seconds, as CharacterTextAnimator has them
        double start, eachLetter, hide = 0;
    };
    Word createWord(const std::string& text, const std::string& sample, Delays delays);
    void hide(Word& word, double seconds);
    void onMake() override;
    void onDestroy() override;
    void onResize();
    void showHurry();

    GameLocation& _level;
    Word _greeting, _shuffling;
    Ref<Movie> _underline;
    Ref<TouchButton> _skipArea; // from the greeting to the last bomb
    Ref<Movie> _hurry;          // during the finale, until a tap
    Owned<SafePreCompleteDialog> _safe;
    int _stepCount = 0;
};
