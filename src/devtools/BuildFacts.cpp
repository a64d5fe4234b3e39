#include "devtools/BuildFacts.hpp"

#include "app/Launch.hpp"
#include "app/Main.hpp"

#include <chrono>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <iterator>

std::string BuildFacts::machine() {
    std::ifstream file(Main::instance().launch().install / "assets/hostname.txt");
    return {std::istreambuf_iterator(file), {}};
}

std::optional<Date> BuildFacts::date() {
    std::error_code problem;
    const auto program = std::filesystem::read_symlink("/proc/self/exe", problem);
    const auto written = std::filesystem::last_write_time(program, problem);
    if (problem) return {};
    const auto date = std::chrono::file_clock::to_sys(written).time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(date).count();
}

std::string BuildFacts::localText(Date date) {
    const std::time_t seconds = date / 1000;
    char text[64];
    return {text, std::strftime(text, sizeof text, "%c", std::localtime(&seconds))};
}
