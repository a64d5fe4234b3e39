#pragma once

// A speech bubble that says for two seconds why something can't be bought. Its tail points at what was tapped; near the
// edge of the screen it moves aside.

#include "framework/View.hpp"

class BuildPopUp : public View {
public:
    BuildPopUp(const char* textId, Point place)
        : _textId(textId), _place(place) {} // the tail's tip, in the parent's units

    EventSender<BuildPopUp> destroyEvent{this}; // its time is over

private:
    void onMake() override;

    const char* _textId;
    Point _place;
};
