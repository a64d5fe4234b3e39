#pragma once

// The timed events that the makers configure and whose progress is saved. They are refreshed together: at the start, in the
// menu and on the map, and when the player was away for long. A configuration that comes meanwhile waits for that.

#include "events/IEventsManager.hpp"

#include <vector>

class BuildEventManager;
class ChestEventManager;
class LevelUpManager;

class SpecialEventsManager : public Controller {
public:
    void refreshData();

    BuildEventManager& buildEvent() const { return *_buildEvent; } // the garden
    ChestEventManager& ChestEvent() const { return *_chestEvent; }
    LevelUpManager& levelUp() const { return *_levelUpEvent; }

private:
    void onMake() override;
    void onDestroy() override { managersList.clear(); }
    template <class T> T* add() {
        auto manager = make<T>();
        T* const added = manager.get();
        managersList.push_back(std::move(manager));
        return added;
    }

    std::vector<Owned<IEventsManager>> managersList; // in the order in which they are refreshed
    BuildEventManager* _buildEvent = nullptr;
    ChestEventManager* _chestEvent = nullptr;
    LevelUpManager* _levelUpEvent = nullptr;
};
