#pragma once

// The diamond safe, which the player sees as a pot: from level 50 on each win of a map level drops some diamonds into it, and
// what has gathered is bought all at once.

#include "base/TimeUtils.hpp"
#include "framework/Controller.hpp"

class SafeEventManager : public Controller {
public:
    static constexpr const char* SAFE_IAP_ID = "fv_goldenbasket";
    static constexpr int MIDDLE_DIAMONDS_IN_SAFE = 100; // from here on it can be bought
    static constexpr int MAX_DIAMONDS_IN_SAFE = 180;

    bool IsEventReady() const; // it fills, and the map has it
    // Whether the map shows it by itself now: once as an introduction, once when it can be bought, and while it is full on
    // every other day. What it answers is saved as shown.
    bool defineSafeState();
    Date timeLeft() const; // of its week, which changes nothing

    // For a win with so many moves left; what goes beyond the brim stays out.
    int getDiamondsForWin(int leftMoves, bool isHardLevel, bool hasLesson) const;
    void addDiamonds(int count);

private:
    void onMake() override;
    void onBought();
};
