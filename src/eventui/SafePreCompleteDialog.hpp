#pragma once

// After a won level: a panel with the diamond safe comes down over the board, and diamonds drop into it one by one. They are
// in it already; the counter follows.

#include "framework/View.hpp"
#include "platform/display/TextField.hpp"

class Movie;

class SafePreCompleteDialog : public View {
public:
    SafePreCompleteDialog(Container& layer, int diamonds) : _layer(layer), _diamonds(diamonds) {}

    EventSender<SafePreCompleteDialog> endedEvent{this}; // the panel has gone

private:
    void onMake() override;
    void onResize();
    double hiddenY() const;
    void createPot();
    void createCounter();
    void onLanded();
    void showSum();
    void leave();

    Container& _layer;
    const int _diamonds; // none: it was full before
    int _before = 0;     // in the safe
    int _landed = 0;     // pictures
    Ref<DisplayObject> _shade;
    Ref<Container> _middle, _panel; // of the stage; slides
    Ref<Movie> _pot;
    Ref<TextField> _count;
};
