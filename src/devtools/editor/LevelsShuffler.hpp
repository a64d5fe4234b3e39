#pragma once

// Mixes the levels of ten stretches of the map, each within itself, into 500 new ones.

#include <array>
#include <string>
#include <vector>

namespace pugi {
class xml_node;
}

namespace LevelsShuffler {

struct Interval {
    int first, last;
};
constexpr std::array<Interval, 10> INTERVALS{{{1801, 1850},
                                              {1901, 1950},
                                              {2001, 2050},
                                              {2101, 2150},
                                              {2201, 2250},
                                              {2301, 2350},
                                              {2401, 2450},
                                              {2501, 2550},
                                              {2601, 2650},
                                              {2701, 2750}}};

std::vector<int> getShuffledNumbersFromInterval();
// The level elements with these numbers, in their order; throws with the first number that the list lacks.
std::vector<pugi::xml_node> getLevelsDataShuffled(const pugi::xml_node& levels, const std::vector<int>& numbers);

} // namespace LevelsShuffler
