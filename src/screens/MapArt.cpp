#include "screens/MapArt.hpp"

#include "app/Application.hpp"
#include "platform/assets/AssetManager.hpp"
#include "screens/ScreenManager.hpp"

namespace {
constexpr const char* ATLAS = "levelMap";
constexpr const char* LIBRARY = "library";
} // namespace

ResourceLoadLibrary MapArt::resources() {
    return {"assets/{0}x/levelMap", {}, {{"assets/levelMap/library.json", LIBRARY, ATLAS}}};
}
AtlasRef MapArt::atlas() {
    return app().screens().assets().assetManager().atlas(ATLAS);
}
const LibraryKinora& MapArt::library() {
    return app().screens().assets().getKinoraLibraryByName(LIBRARY);
}
