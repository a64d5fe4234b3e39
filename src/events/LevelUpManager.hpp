#pragma once

// The level-up event: a winged chest waits on the map two levels ahead. Whoever reaches it learns that it is locked, and has
// some hours to reach its key. All of it is one row of states, stored as it goes; LevelUpManager.cpp lists the ways between
// them. Views and dialogs take them one by one: changeState(). What comes by itself, with levels and time, is looked for in
// updateEvent().

#include "base/EventSender.hpp"
#include "events/IEventsManager.hpp"
#include "events/LevelUpData.hpp"
#include "player/Goods.hpp"

#include <nlohmann/json_fwd.hpp>

// What the makers tune. Times are hours.
struct LevelUpConfig {
    std::string name;
    bool enabled = false;
    int availableFromLevel = std::numeric_limits<int>::max(); // finished ones
    int levelsFoundKey = 0;                                   // from the chest to its key
    double chestDelay = 0;                                    // until the next round
    double keyFoundDuration = 0;                              // to reach the key
    double keyRestore = 0;                                    // until there is another one
    Rewards gifts;

    static LevelUpConfig parseFromObject(const nlohmann::json& object);
    bool canWork() const;
};

class LevelUpManager : public IEventsManager {
public:
    bool IsEventReady() const override { return _isEventReady; }
    void refreshEventDataFromConfig() override;
    void updateEvent(); // levels were won, or time has passed

    bool isOn() const;           // for this player
    int state() const;           // STATE_NONE when it isn't on
    bool isHiding() const;       // chest or key go from the map
    bool isMoving() const;       // or come to it, or are about to go
    void changeState(int state); // which must be one of those that can follow; else nothing happens
    EventSender<LevelUpManager> stateChangedEvent{this}; // a listener may go on to the next one

    bool canShowWelcomeDialog() const;
    bool isLevelMapIconAvailable() const; // there is a key, or will be one again
    int getChestLevelNumber() const;      // 0: none
    int getKeyLevelNumber() const;
    bool isLevelInChestRange(int level) const; // on the way to what stands on the map
    bool isLevelInKeyRange(int level) const;
    Date getTimeForKeyEnd() const; // milliseconds; 0 or less: it's over
    const Rewards& gifts() const { return _config.gifts; }

private:
    void onMake() override;
    static LevelUpData& data();

    LevelUpConfig _config;
    bool _isEventReady = false;
};
