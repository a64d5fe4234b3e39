#pragma once

// What the player has in the garden, at the top of its screen.

#include "framework/View.hpp"
#include "platform/display/TextField.hpp"

class Image;
class TextFieldWithShadow;
class TimerElement;

// The plate below a counter; its middle as wide as said in design units, between two ends.
class BuildCounterBack : public Container {
public:
    static constexpr double DEFAULT_WIDTH = 378;

    explicit BuildCounterBack(const AtlasRef& atlas, double middleWidth = DEFAULT_WIDTH);
};

// Lives, and when the next one comes.
class BuildLivesCounter : public View {
public:
    static constexpr double DEFAULT_X = 64;

    Point landingPlace() const; // of what flies here, in pixels of the screen
    EventSender<BuildLivesCounter> touchedEvent{this};

private:
    void onMake() override;
    void onUpdated();
    void showLivesStatus();

    Ref<Container> _heart;
    Ref<DisplayObject> _unlimited; // in place of heart and count
    Ref<TextFieldWithShadow> _count;
    Ref<TextField> _full;
    Owned<TimerElement> _timer;
};

// Suns to spend.
class BuildEventCurrencyCounter : public View {
public:
    static constexpr double DEFAULT_X = 1096;

    Point landingPlace() const; // of what flies here, in pixels of the screen

private:
    void onMake() override;
    void show(int count);

    Ref<Image> _icon;
    Ref<TextField> _text;
    int _shown = 0;
};
