#pragma once

// The garden, a game of its own inside the game: levels won bring suns, suns build it and open chests. Here are its rules;
// its screens show what they say.
//
//     BuildEventManager& garden = app().get<SpecialEventsManager>().buildEvent();
//     garden.livesData().reserveOneLive(); // its next level starts …
//     garden.buyItem(2);                   // suns go, and an object is being built …
//     garden.endBuilding(2);               // … until its time has come and the garden shows it
//
// Each call is saved as a whole: wherever the game ends, nothing is lost and nothing comes twice.

#include "base/EventSender.hpp"
#include "events/BuildEventConfig.hpp"
#include "events/BuildEventData.hpp"
#include "events/IEventsManager.hpp"

class BuildEventLivesData;
class BuildEventNotificationManager;
class BuildLivesController;

class BuildEventManager : public IEventsManager {
public:
    // Reads anew what the makers want. While the garden or a level is on screen, that waits for the map.
    void refreshEventDataFromConfig() override;

    const BuildEventConfig& config() const { return _config; }
    BuildEventData& eventData() const; // the saved one; whoever changes it calls saveData()
    void saveData();
    BuildEventLivesData& livesData() const { return *_livesData; }
    BuildLivesController& livesController() const { return *_livesController; }

    // Whether it is on, and what the map may show of it
    bool IsEventReady() const override { return _isEventReady; }
    bool isAvailableByLevel() const; // the player has come far enough on the map
    double getEndTimeWithMinDuration() const;
    Date timeLeftMs() const; // 0 when it isn't on, or not yet for this player
    bool isEventEnded() const;
    bool isEventClosed() const; // all has been built for an hour
    bool canShowBuildEventIcon() const;
    bool canShowWelcomeDialog() const;
    bool canShowUpgradeFinishedDialog() const;
    bool canShowFarewellDialog() const;

    // Told by those dialogs when they are shown, the first two also by the garden itself.
    void setEventStart();
    void setLastShowWelcomeDialog();
    void setLastShowUpgradeFinishedDialog();
    void setFarewellShowed();

    // The garden is about to show its objects: those that it lacks begin with their first state.
    void checkForSaveCompatibility();

    // What is built, by the object's id
    bool buyItem(int objectId); // false when its next state isn't for sale, or the suns don't suffice
    bool isFinishedBuilding(int objectId) const;
    int getSpeedUpPrice(int objectId) const;          // diamonds, to end it now
    void endBuilding(int objectId, int diamonds = 0); // its next state stands; what has been paid for that

    // Hammering, as long as anything is being built, or until the garden is left.
    void playLoopedBuildingSound();
    void stopLoopedBuildingSound(bool stopAnyway);

    void addViewCurrency(int suns); // so many of those just won have reached the counter
    // The chest that is due. What it brings is the player's at once; counters wait for the pictures that land.
    void openChest();

    // For those who book the ends of all levels. The finale may add suns to a win that is booked already.
    void bookWin(int levelNum, int suns, bool isAgain);
    void bookLoss();

    EventSender<BuildEventManager> stateChangedEvent{this};        // it has just been started
    EventSender<BuildEventManager, int> currencyViewChanged{this}; // what the counter of suns shows now

private:
    void onMake() override;
    void onDestroy() override;
    void readConfig(const nlohmann::json& received);
    bool isEnabled() const;
    bool isOpen() const; // by its dates
    void checkToCompleteEvent();

    BuildEventConfig _config;
    bool _isEventReady = false;
    Link<DelayedCall> _hammering;
    Owned<BuildEventLivesData> _livesData;
    Owned<BuildLivesController> _livesController;
    Owned<BuildEventNotificationManager> _notifications;
};
