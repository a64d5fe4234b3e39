#include "events/SpecialEventsManager.hpp"

#include "events/BuildEventManager.hpp"

void SpecialEventsManager::onMake() {
    // An event joins with a line here and a getter: _chestEvent = add<ChestEventManager>();
    // First the chest event, then the build event, then the level-up event.
    _buildEvent = add<BuildEventManager>();
}

void SpecialEventsManager::refreshData() {
    for (const auto& manager : managersList) manager->refreshEventDataFromConfig();
}
