#pragma once

// The map's own pictures and movies: they are there as long as it is the screen.

#include "framework/SpecialResourceManager.hpp"
#include "platform/display/Texture.hpp"

namespace MapArt {

ResourceLoadLibrary resources();
AtlasRef atlas();
const LibraryKinora& library();

} // namespace MapArt
