#pragma once

// Lives of the garden's levels. A level takes one when it starts, and a win gives it back. Missing ones come back by
// themselves, one after the other, also while the game is closed.

#include "base/EventSender.hpp"
#include "base/TimeUtils.hpp"
#include "framework/Controller.hpp"

class BuildEventManager;
struct BuildEventData;

class BuildEventLivesData : public Controller {
public:
    explicit BuildEventLivesData(BuildEventManager& manager) : _manager(manager) {}

    int livesCount() const; // that the player can still use
    bool areLivesFull() const;
    bool isRefilledByTime() const;     // else there is nothing to count down
    Date getTimeForRenewLives() const; // until the next one; 0 when none is on its way
    Date getTimeForRestoreAllLives() const;

    bool isUnlimitedAvailable() const; // levels take none now
    Date getUnlimitedLeftTime() const;

    // A level starts, is won, is lost. Whoever books its end saves it.
    void reserveOneLive(); // saved
    void releaseAndCloseLives();
    void closeLives();

    void checkForLifeTimeTracking(); // the garden opens. A level that was cut off has cost its life
    void onActivateCheckLives();     // the player is back

    void renewLives(bool all); // one, or all that are missing
    // All lives, and levels that take none from now on. Counters may wait until the picture of it has landed, and then ask
    // for livesUpdated.
    void setUnlimitedTime(bool updatesCounters = true);

    EventSender<BuildEventLivesData> livesUpdated{this}; // counters redraw

private:
    BuildEventData& event() const;
    void addLives(int count);
    void fill();
    void catchUp(); // with the time that has passed
    void save();

    BuildEventManager& _manager;
    Link<DelayedCall> _nextLife;
};
