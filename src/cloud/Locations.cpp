#include "cloud/Locations.hpp"

#include "app/Application.hpp"
#include "play/GameLocation.hpp"
#include "player/BonusesBank.hpp"
#include "screens/ScreenManager.hpp"

namespace {

constexpr struct {
    int code;
    const char* name;
} NAMES[] = {{1, "inLevel"},
             {2, "levelMap"},
             {3, "preDefeat"},
             {13, "preLevelLevelMap"},
             {18, "DialogSpecialOfferName"},
             {43, "build_inLevel"},
             {44, "build_levelMap"},
             {42, "build_preDefeat"},
             {14, "IAPPromo"},
             {11, "special_offer"},
             {19, "DialogAwesomeDeal"}};

} // namespace

int Locations::getLocation() {
    if (loc()) return loc()->run().mode == GameMode::BUILD_EVENT ? Economy::BUILD_INLEVEL : Economy::INLEVEL;
    const Screen* screen = app().screens().currentScreen();
    if (screen && screen->name() == ScreenNames::BUILD_EVENT) return Economy::BUILD_MAP;
    return screen && screen->name() == ScreenNames::LEVEL_PACK ? Economy::LEVEL_MAP : Economy::INLEVEL;
}

int Locations::getLocationByName(const std::string& name) {
    for (const auto& location : NAMES)
        if (name == location.name) return location.code;
    return NAMES[0].code;
}

const char* Locations::getLocationName(int code) {
    for (const auto& location : NAMES)
        if (code == location.code) return location.name;
    return NAMES[0].name;
}
