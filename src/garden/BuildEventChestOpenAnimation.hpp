#pragma once

// The garden's greatest moment: the rabbit brings the present, light comes through the gap under its lid, all hold their
// breath, and it bursts open.

#include "framework/View.hpp"

class Movie;

class BuildEventChestOpenAnimation : public View {
public:
    EventSender<BuildEventChestOpenAnimation> openedEvent{this}; // the lid flies; the rest fades by itself

private:
    void onMake() override;
    void open();
    void onOpen();
    void leave();

    Ref<DisplayObject> _shade;
    Ref<Movie> _present;
};
