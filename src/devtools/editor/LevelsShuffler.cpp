#include "devtools/editor/LevelsShuffler.hpp"

#include "base/MathUtils.hpp"

#include <map>
#include <pugixml.hpp>
#include <stdexcept>

std::vector<int> LevelsShuffler::getShuffledNumbersFromInterval() {
    std::vector<int> numbers;
    for (const auto& [first, last] : INTERVALS) {
        const size_t start = numbers.size();
        for (int num = first; num <= last; ++num) {
            numbers.push_back(num);
            std::swap(numbers.back(), numbers[size_t(MathUtils::getRandomInt(int(start), int(numbers.size()) - 1))]);
        }
    }
    return numbers;
}

std::vector<pugi::xml_node> LevelsShuffler::getLevelsDataShuffled(const pugi::xml_node& levels,
                                                                  const std::vector<int>& numbers) {
    std::map<int, pugi::xml_node> byNum; // the first with each number
    for (const pugi::xml_node& level : levels.children("level")) byNum.emplace(level.attribute("num").as_int(), level);
    std::vector<pugi::xml_node> shuffled;
    for (const int num : numbers) {
        const auto found = byNum.find(num);
        if (found == byNum.end()) throw std::runtime_error("level " + std::to_string(num) + " isn't in the list");
        shuffled.push_back(found->second);
    }
    return shuffled;
}
