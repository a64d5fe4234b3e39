#include "events/BuildEventChestConfig.hpp"

#include "events/BuildEventUpgradeObjectsConfig.hpp"

const BuildEventChestConfig& BuildEventChestConfig::getChestConfigById(int id) {
    static const int all = BuildEventUpgradeObjectsConfig::priceOfAll();
    static const std::vector<BuildEventChestConfig> chestsConfig{
        {1, 240, 240, {{"bomb1", 1}, {UNLIMITED_TIME, 1}}},
        {2, 780, 1020, {{"bomb2", 1}, {UNLIMITED_TIME, 1}, {"diamond", 3}}},
        {3, all - 1020, all, {{"mitten", 1}, {"bomb3", 1}, {"diamond", 5}}},
    };
    return chestsConfig.at(size_t(id) - 1);
}
