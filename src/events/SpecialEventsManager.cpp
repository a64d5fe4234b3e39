#include "events/SpecialEventsManager.hpp"

#include "events/BuildEventManager.hpp"
#include "events/ChestEventManager.hpp"
#include "events/LevelUpManager.hpp"

void SpecialEventsManager::onMake() { // an event joins with a line here and a getter
    _chestEvent = add<ChestEventManager>();
    _buildEvent = add<BuildEventManager>();
    _levelUpEvent = add<LevelUpManager>();
}

void SpecialEventsManager::refreshData() {
    for (const auto& manager : managersList) manager->refreshEventDataFromConfig();
}
