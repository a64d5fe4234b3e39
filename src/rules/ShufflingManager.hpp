#pragma once

#include "rules/BoardClock.hpp"

struct Rules;

// Gives the ordinary tiles of a board without moves new colours, in place.
class ShufflingManager : public Timed {
public:
    explicit ShufflingManager(Rules& rules) : loc(rules) {}

    void start();
    void onTime(int what, int arg) override;

private:
    enum Call { RECOLOR, END, HIDE_VIEW, VIEW_HIDDEN };

    void recolor();

    Rules& loc;
    int _viewNum = 0; // which start the word waits for
};
