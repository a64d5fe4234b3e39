#include "events/SpecialEventsManager.hpp"

void SpecialEventsManager::onMake() {
    // An event joins with a line here and a getter: _chestEvent = add<ChestEventManager>();
    // First the chest event, then the build event, then the level-up event.
}

void SpecialEventsManager::refreshData() {
    for (const auto& manager : managersList) manager->refreshEventDataFromConfig();
}
