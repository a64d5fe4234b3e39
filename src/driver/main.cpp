// Reads commands from standard input until it ends.

#include "app/Launch.hpp"
#include "devtools/Cheats.hpp"
#include "devtools/editor/DeveloperSettings.hpp"
#include "driver/Driver.hpp"
#include "platform/files/Files.hpp"
#include "platform/files/TemporaryFolder.hpp"

#include <cstdio>
#include <iostream>

int main(int argc, char** argv) {
    Launch launch{.width = 768, .height = 1365, .isHidden = true};
    launch.install = Files::installFolder();
    Date start = dateOf("2026-04-01T12:00:00");
    std::filesystem::path save;
    try {
        // Options without a value go on to the next argument before the index is moved; all others
        // take the argument after them.
        for (int i = 1; i < argc; ++i) {
            const std::string option = argv[i];
            if (option == "--no-pictures") {
                launch.hasPictures = false;
                continue;
            }
            if (option == "--developer") {
                launch.makeTools = make<Cheats>;
                continue;
            }
            if (option == "--computer") {
                launch.isPhone = false;
                continue;
            }
            if (option == "--events") {
                launch.hasEvents = true;
                continue;
            }
            // An unknown option in last place also ends here, since the names are compared only
            // after the value has been taken. That is why the message leaves both open.
            if (++i == argc) throw std::runtime_error(option + " needs a value, or isn't known");
            const std::string value = argv[i];
            if (option == "--size") {
                // Both numbers have to be read: "768" alone fills one and is refused.
                if (std::sscanf(value.c_str(), "%dx%d", &launch.width, &launch.height) != 2)
                    throw std::runtime_error("a size is written as 768x1365");
            } else if (option == "--density") {
                launch.density = std::stod(value);
            } else if (option == "--data") {
                launch.data = value;
            } else if (option == "--save") {
                save = value;
            } else if (option == "--levels") {
                launch.levels = value;
            } else if (option == "--seed") {
                launch.seed = std::stoull(value);
            } else if (option == "--time") {
                start = dateOf(value);
            } else if (option == "--language") {
                launch.language = value;
            } else if (option == "--backend") {
                launch.backend = value;
            } else if (option == "--level-server") {
                DeveloperSettings::levelServerOfDriver = value;
            } else if (option == "--backend-key") {
                launch.backendKey = value;
            } else {
                throw std::runtime_error("unknown option " + option);
            }
        }
        // Declared before the driver so that it outlives it, also when an exception leaves the
        // block. It stays empty when --data names a folder.
        std::optional<TemporaryFolder> temporary;
        if (launch.data.empty()) launch.data = temporary.emplace();
        auto driver = make<Driver>(launch, start, save);
        // isOver() is asked first, so after a quit no further line is waited for. Empty lines and
        // those that begin with # get no answer at all. endl flushes each answer, so a program at
        // the other end of a pipe can wait for it. Broken UTF-8 is replaced in the output, where
        // dump() would otherwise throw.
        for (std::string line; !driver->isOver() && std::getline(std::cin, line);)
            if (!line.empty() && line[0] != '#')
                std::cout << driver->answer(line).dump(-1, ' ', false, Json::error_handler_t::replace) << std::endl;
        // Asked while the driver still exists.
        const bool hadErrors = driver->hadErrors();
        driver.reset();
        Object::freeDestroyed();
        // True becomes exit code 1, the same as for a failed start; only the latter prints a
        // message to the error stream here.
        return hadErrors;
    } catch (const std::exception& e) {
        std::cerr << "vostrel-driver: " << e.what() << std::endl;
        return 1;
    }
}
