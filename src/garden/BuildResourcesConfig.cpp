#include "garden/BuildResourcesConfig.hpp"

#include "app/Application.hpp"
#include "platform/assets/AssetManager.hpp"
#include "screens/ScreenManager.hpp"

namespace {

constexpr const char* UI = "valentines_ui"; // atlases; their libraries have the same names …
constexpr const char* GATE = "valentines_gate";
constexpr const char* LOCATION = "valentines_location";
constexpr const char* BACK = "location_back";
constexpr const char* BACK_LIBRARY = "valentines_location_back"; // … but for this one

ResourceLoadLibrary resources(const std::string& atlas, const std::string& library) {
    return {"assets/{0}x/" + atlas, {}, {{"assets/events/valentines/" + library + ".json", library, atlas}}};
}

} // namespace

ResourceLoadLibrary BuildResourcesConfig::createResourceForUI() {
    return resources(UI, UI);
}
ResourceLoadLibrary BuildResourcesConfig::createResourceForGate() {
    return resources(GATE, GATE);
}
ResourceLoadLibrary BuildResourcesConfig::createResourceForLocation() {
    return resources(LOCATION, LOCATION);
}
ResourceLoadLibrary BuildResourcesConfig::createResourceForBack() {
    return resources(BACK, BACK_LIBRARY);
}

BuildArt BuildArt::of(const SpecialResourceManager& assets) {
    return {assets.assetManager().atlas(UI), assets.getKinoraLibraryByName(UI)};
}
BuildArt BuildArt::ofScreen() {
    return of(app().screens().assets());
}
const LibraryKinora& BuildArt::gateLibrary(const SpecialResourceManager& assets) {
    return assets.getKinoraLibraryByName(GATE);
}
const LibraryKinora& BuildArt::locationLibrary() {
    return app().screens().assets().getKinoraLibraryByName(LOCATION);
}
const LibraryKinora& BuildArt::backLibrary() {
    return app().screens().assets().getKinoraLibraryByName(BACK_LIBRARY);
}
