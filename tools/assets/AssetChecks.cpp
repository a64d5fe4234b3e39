#include "assets/AssetChecks.hpp"

#include "assets/ArtError.hpp"
#include "rules/Times.hpp"

#include <algorithm>
#include <cmath>
#include <regex>

namespace {

// A movie whose label stands elsewhere than the board's own time would show things before or after they happen.
void checkTimes(const std::string& movie, const Recipe& recipe, std::vector<std::string>& faults) {
    for (const Times::MovieTime& time : Times::MOVIES) {
        const std::string pattern = time.movie, label = time.label;
        const bool isFamily = pattern.ends_with("*");
        if (isFamily ? !movie.starts_with(pattern.substr(0, pattern.size() - 1)) : movie != pattern) continue;
        int frame = recipe.frames - 1;
        if (label != "end") {
            auto it = std::find_if(recipe.labels.begin(), recipe.labels.end(),
                                   [&](const auto& entry) { return entry.second == label; });
            if (it == recipe.labels.end()) {
                if (!isFamily) faults.push_back(ArtError(recipe.file, "lacks the label \"" + label + "\"").what());
                continue;
            }
            frame = it->first;
        }
        if (frame == time.step) continue;
        auto line = recipe.labelLines.find(label);
        faults.push_back(ArtError(recipe.file, line != recipe.labelLines.end() ? line->second : 1,
                                  "\"" + label + "\" stands on frame " + std::to_string(frame) +
                                      ", the board's time is " + std::to_string(time.step))
                             .what());
    }
}

} // namespace

void checkMovie(const AssetEntry& entry, const Recipe& recipe, std::vector<std::string>& faults) {
    const char* const KINDS[] = {"movie", "static", "sample"};
    if (entry.kind != KINDS[recipe.kind])
        faults.push_back(
            ArtError(recipe.file, 1, "is a " + std::string(KINDS[recipe.kind]) + ", but the game needs a " + entry.kind)
                .what());
    int before = -1;
    for (const std::string& label : entry.labels()) {
        auto it = std::find_if(recipe.labels.begin(), recipe.labels.end(),
                               [&](const auto& other) { return other.second == label; });
        if (it == recipe.labels.end())
            faults.push_back(ArtError(recipe.file, "lacks the label \"" + label + "\"").what());
        else if (it->first <= before)
            faults.push_back(ArtError(recipe.file, "label \"" + label + "\" must come later").what());
        else
            before = it->first;
    }
    checkTimes(entry.name, recipe, faults);
}

bool hasSize(const Drawing& drawing, const AssetEntry& entry) {
    auto is = [&](int width, int height) {
        return std::lround(drawing.width()) == width && std::lround(drawing.height()) == height;
    };
    if (!entry.isExact || is(entry.width, entry.height)) return true;
    static const std::regex OTHER(R"(may be drawn at (\d+) x (\d+))");
    std::smatch match;
    return std::regex_search(entry.needs, match, OTHER) && is(std::stoi(match[1]), std::stoi(match[2]));
}
