#include "app/DeviceLanguage.hpp"

#include <iterator>

namespace {
constexpr const char* CODES[] = {"en", "de", "fr", "es", "pt", "it", "nl", "uk", "sv", "da", "nb"};
}

int deviceLanguage(const std::vector<std::string>& preferred) {
    for (size_t i = 0; i < std::size(CODES) && !preferred.empty(); ++i)
        if (preferred[0].starts_with(CODES[i])) return int(i);
    return 0;
}
