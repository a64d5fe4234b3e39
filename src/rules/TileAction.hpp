#pragma once

#include "rules/BoardClock.hpp"
#include "rules/MatchData.hpp"
#include "rules/Times.hpp"

struct Rules;

// Something that takes time on the board: a match that vanishes, a bomb that fires, a piece that leaves.
// The turn moves on when all of them have ended, so each has to end on every path.
class TileAction : public Timed {
public:
    explicit TileAction(Rules& rules) : loc(rules) {}

    virtual const char* name() const = 0;
    virtual void doAction() = 0;
    virtual void goOn(int what, int arg) { end(); } // what callLater() has asked for
    void onTime(int what, int arg) final;

    bool isStarted = false;
    bool isEnded = false;

protected:
    enum { LEAVE, END }; // what most actions wait for

    void callLater(int steps, int what = 0, int arg = 0);
    void end(); // never inside doAction()

    Rules& loc;
};
