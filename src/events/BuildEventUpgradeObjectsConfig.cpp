/*
 * Holds the fixed table of what can be built and answers questions about it. The table is made
 * once, at the first call of objectsConfig(), and is never changed, so the pointers that find()
 * returns stay good while the program runs; from such an object getStateById() leads on to one
 * state.
 */
#include "events/BuildEventUpgradeObjectsConfig.hpp"

#include <algorithm>

const std::vector<BuildEventUpgradeObjectsConfig>& BuildEventUpgradeObjectsConfig::objectsConfig() {
    // Ids don't follow the positions here, so look objects up with find(), not by index.
    // RabbitHouse's state 2 costs 90 suns, needs 1 won level, and takes 7200 seconds, two hours,
    // to become state 3. A pair at the end is a dependency: {4, 4} makes Paints' state 3 wait for
    // FlowerGarden's state 4. Such conditions must not form a circle, or its states would wait for
    // each other.
    static const std::vector<BuildEventUpgradeObjectsConfig> objects{
        {2,
         "RabbitHouse",
         {-768, 362},
         {242, -288},
         {214, -230},
         "card2",
         {{1, 0, 0, "object_a1_mc", "rabbit_house_0", 3600},
          {2, 90, 1, "object_a2_mc", "rabbit_house_1", 7200},
          {3, 140, 1, "object_a3_mc", "rabbit_house_2", 10800},
          {4, 200, 1, "object_a4_mc", "rabbit_house_3", 10800}}},
        {3,
         "Paints",
         {768, 610},
         {-360, -516},
         {-296, -370},
         "card3",
         {{1, 0, 0, "object_d1_mc", "paints_0", 3600},
          {2, 120, 5, "object_d2_mc", "paints_1", 7200},
          {3, 180, 5, "object_d3_mc", "paints_2", 10800, {4, 4}},
          {4, 270, 5, "object_d4_mc", "paints_3", 10800}}},
        {5,
         "TreeWood",
         {768, 618},
         {-260, -288},
         {-150, -20},
         "card5",
         {{1, 0, 0, "object_e1_mc", "tree_wood_0", 1800}, {2, 150, 7, "object_e2_mc", "tree_wood_1", 1800}}},
        {1,
         "FlorimEgg",
         {30, -114},
         {-2, 142},
         {-4, 50},
         "card1",
         {{1, 0, 0, "central_object_1_mc1", "florim_egg_0", 300},
          {2, 30, 0, "central_object_2_mc1", "florim_egg_1", 7200},
          {3, 80, 1, "central_object_3_mc1", "florim_egg_2", 10800},
          {4, 120, 1, "central_object_4_mc1", "florim_egg_3", 10800},
          {5, 200, 1, "central_object_5_mc1", "florim_egg_4", 10800},
          {6, 350, 1, "central_object_6_mc1", "florim_egg_5", 10800, {3, 4}}}},
        {4,
         "FlowerGarden",
         {-768, 990},
         {235, -576},
         {230, -340},
         "card4",
         {{1, 0, 0, "object_f1_mc", "flower_garden_0", 3600},
          {2, 110, 3, "object_f2_mc", "flower_garden_1", 3600},
          {3, 200, 3, "object_f3_mc", "flower_garden_2", 10800},
          {4, 250, 3, "object_f4_mc", "flower_garden_3", 10800}}},
    };
    return objects;
}

const BuildEventUpgradeObjectsConfig* BuildEventUpgradeObjectsConfig::find(int id) {
    const auto it = std::ranges::find(objectsConfig(), id, &BuildEventUpgradeObjectsConfig::id);
    return it == objectsConfig().end() ? nullptr : &*it;
}

// First states cost 0 and add nothing; the table now comes to 2490 suns. Changing any cost changes
// this sum too.
int BuildEventUpgradeObjectsConfig::priceOfAll() {
    int price = 0;
    for (const auto& object : objectsConfig())
        for (const auto& state : object.states) price += state.cost;
    return price;
}

// Asking for the state after the last one is fine: TreeWood has two, so 3 gives null.
const BuildEventUpgradeState* BuildEventUpgradeObjectsConfig::getStateById(int stateId) const {
    const auto it = std::ranges::find(states, stateId, &BuildEventUpgradeState::id);
    return it == states.end() ? nullptr : &*it;
}
