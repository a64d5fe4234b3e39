// Turns the art folder into what the game loads, and shows it to those who draw.

#include "assets/Build.hpp"
#include "assets/Sheet.hpp"
#include "assets/Strip.hpp"

#include <cstring>
#include <iostream>
#include <malloc.h>

namespace {

constexpr const char* USAGE = R"(assets build OUT [--draft] [--art FOLDER]
    everything that the game loads, into OUT/assets; only what has changed
    --draft     what is missing or broken gets a stand-in
assets sheet FOLDER|FILE… OUT.png [--scale S] [--limbs]
    all drawings side by side with their names and sizes; names what is wrong with them
    --scale S   of the design size (1 = 1536 units across the screen); without it large ones are made to fit
    --limbs     also each limb on its own, its joint marked
assets strip FILE.movie OUT.png [--frames N] [--scale S]
    frames of a movie side by side, with its labels; a small cross marks its own point
)";

// Gives the exit code: 0 for done, 1 when a build or sheet reports failure, 2 with the usage text
// when the arguments don't fit. The vector is a copy, because options are cut out of it until only
// the positional arguments are left.
int run(std::vector<std::string> arguments) {
    if (arguments.empty()) {
        std::cerr << USAGE;
        return 2;
    }
    const std::string command = arguments[0];
    arguments.erase(arguments.begin());
    // Finds an option at any position and removes it with its value. One whose value is missing at
    // the end doesn't match and stays: "build OUT --art" keeps two arguments, so the usage is
    // shown.
    auto take = [&](const char* name, int values) -> std::optional<std::string> {
        for (size_t i = 0; i + values < arguments.size(); ++i) {
            if (arguments[i] != name) continue;
            std::string value = values ? arguments[i + 1] : "";
            arguments.erase(arguments.begin() + i, arguments.begin() + i + 1 + values);
            return value;
        }
        return std::nullopt;
    };
    if (command == "build") {
        BuildOptions options;
        options.isDraft = take("--draft", 0).has_value();
        options.art = take("--art", 1).value_or(ART_FOLDER);
        if (arguments.size() == 1) {
            options.output = arguments[0];
            return buildArt(options) ? 0 : 1;
        }
    }
    if (command == "sheet") {
        SheetOptions options;
        if (auto scale = take("--scale", 1)) options.scale = std::stod(*scale);
        options.limbs = take("--limbs", 0).has_value();
        // Counted after the options are gone. The last argument is the output, those before it are
        // the inputs.
        if (arguments.size() >= 2) {
            const std::string output = arguments.back();
            return drawSheet({arguments.begin(), arguments.end() - 1}, output, options) ? 0 : 1;
        }
    }
    if (command == "strip") {
        StripOptions options;
        if (auto frames = take("--frames", 1)) options.frames = std::stoi(*frames);
        if (auto scale = take("--scale", 1)) options.scale = std::stod(*scale);
        if (arguments.size() == 2) {
            drawStrip(arguments[0], arguments[1], options);
            return 0;
        }
    }
    // Known commands with a wrong number of arguments fall through to here too.
    std::cerr << USAGE;
    return 2;
}

} // namespace

int main(int count, char** arguments) {
    // Filters use many large buffers: keep their memory instead of asking the system for it each time.
    mallopt(M_MMAP_THRESHOLD, 1 << 30);
    // 1 << 30 is 1 GiB: the free top of the heap is given back only when it is larger than that.
    mallopt(M_TRIM_THRESHOLD, 1 << 30);
    // Numbers that std::stod or std::stoi can't read throw as well, and end as a message and exit
    // code 1.
    try {
        return run({arguments + 1, arguments + count});
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
