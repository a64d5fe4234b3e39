#pragma once

// The garden's own pictures and movies. Its screens load what they need; a dialog that opens elsewhere brings its own.

#include "framework/SpecialResourceManager.hpp"
#include "platform/display/Texture.hpp"

namespace BuildResourcesConfig {

constexpr const char* currencyIcon = "sun_yellow_element"; // also the name of the reward

ResourceLoadLibrary createResourceForUI();
ResourceLoadLibrary createResourceForGate();
ResourceLoadLibrary createResourceForLocation();
ResourceLoadLibrary createResourceForBack();

} // namespace BuildResourcesConfig

// Of the garden's interface, as whoever draws it gets them.
struct BuildArt {
    AtlasRef atlas;
    const LibraryKinora& library;

    static BuildArt of(const SpecialResourceManager& assets);
    static BuildArt ofScreen(); // which must be one of the garden's
    static const LibraryKinora& gateLibrary(const SpecialResourceManager& assets);
    static const LibraryKinora& locationLibrary(); // only the garden itself has these two
    static const LibraryKinora& backLibrary();
};
