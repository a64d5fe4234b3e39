#pragma once

// An object of the garden: its picture, and at it the button that buys its next state, or the countdown until that stands.

#include "events/BuildEventUpgradeObjectsConfig.hpp"
#include "framework/View.hpp"

class BuildEventUpgradeLocation;
class BuildEventUpgradeTimer;
struct BuildEventUpgradeObjData;
class Movie;
class SampleMovie;
class TexturedButton;
class TouchButton;

class BuildEventUpgradeElement : public View {
public:
    BuildEventUpgradeElement(const BuildEventUpgradeObjectsConfig& config, BuildEventUpgradeLocation& location)
        : _config(config), _location(location) {}

    int elementId() const { return _config.id; }
    const Ref<Container>& buttonHolder() const { return _buttonHolder; } // above all objects
    bool hasNews() const;  // it has been built, but still looks as before …
    void startAnimation(); // … which changes now
    bool isChanging() const { return _isChanging; }
    void update(); // button and countdown, as the rules say now

private:
    void onMake() override;
    void onDestroy() override;
    BuildEventUpgradeObjData& data() const;
    void showMovie(bool isNew);
    void createButton(int cost);
    void hop();
    void onBuy();
    void onSpeedUp();
    void onLocked();

    // The old state sinks away among puffs, the new one springs up, and those who live there come.
    using Step = void (BuildEventUpgradeElement::*)();
    void go(Step step);
    void play(const char* motion, Step then);
    void sink();
    void spring();
    void onSprung();
    void showCard(); // of an object that is complete
    void endAnimation();

    const BuildEventUpgradeObjectsConfig& _config;
    BuildEventUpgradeLocation& _location;
    int _shownState = 0;
    bool _isChanging = false;
    Ref<Movie> _movie;
    Ref<SampleMovie> _motion; // of the movie, while it changes
    Ref<Container> _buttonHolder;
    Ref<TexturedButton> _buyButton;
    Ref<TouchButton> _lockedArea; // takes the taps on what isn't for sale yet
    Owned<BuildEventUpgradeTimer> _timer;
};
