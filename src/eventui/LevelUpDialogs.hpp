#pragma once

// The level-up event speaks: of the chest on the map, of its key, of the key that has gone, and at last the chest opens.
// Each leads the event to its next state.

#include "events/LevelUpData.hpp"
#include "ui/Dialog.hpp"

class BonusAnimator;
class Movie;
class TimerElement;

// Over the whole screen, without a panel: its parts come from nothing or from beyond the edge, and go back there.
class LevelUpBaseDialog : public Dialog {
protected:
    void onMake() override;

    static double onLong(double y, double change); // design units: on long screens a place moves by so much
    Ref<DisplayObject> addGrowing(Ref<DisplayObject> part, Point place, double scale = 1, double delay = 0);
    Ref<DisplayObject> addSliding(Ref<DisplayObject> part, Point place, bool isFromAbove = false);
    Ref<Movie> createMovie(const char* name); // of the map, playing
    void appear(Action<> onBackKey);
    void slideOut();            // those that came from beyond the edge
    void vanish(int nextState); // its end frees the map a moment later: the player sees what appears there

    void listenToWings(Movie& chest);
    void stopWings();

private:
    void tweenPanelOut() override;

    struct Part {
        Ref<DisplayObject> view;
        double scale, delay;       // of what grows
        double y = 0, hiddenY = 0; // of what slides
        bool isSliding = false;
    };
    std::vector<Part> _parts;
    int _nextState = LevelUpData::STATE_NONE;
    bool _hasWings = true;
    int _beats = 0;
};

class LevelUpWelcomeDialog : public LevelUpBaseDialog {
    void onMake() override;
};

class LevelUpFindKeyDialog : public LevelUpBaseDialog {
public:
    ~LevelUpFindKeyDialog() override;

private:
    void onMake() override;
    void onDestroy() override;
    void leave();

    Owned<TimerElement> _timer;
};

class LevelUpKeyGoneDialog : public Dialog {
    void onMake() override;
};

class LevelUpChestOpenDialog : public LevelUpBaseDialog {
public:
    ~LevelUpChestOpenDialog() override;
    void step() override; // chest and key float until the tap

private:
    void onMake() override;
    void onDestroy() override;
    void onTapped();
    void open();
    void giveGifts();

    Ref<Container> _idle;
    Ref<Movie> _chest, _key, _opening;
    Ref<DisplayObject> _glow;
    Owned<BonusAnimator> _gifts;
    bool _isTapped = false;
};
