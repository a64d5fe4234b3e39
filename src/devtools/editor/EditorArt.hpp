#pragma once

// The few pictures of the level tools. Pieces are drawn by the board's own.

#include "framework/SpecialResourceManager.hpp"
#include "platform/display/Container.hpp"
#include "platform/display/Texture.hpp"

ResourceLoadLibrary createResourceForEditor(); // for each screen that shows them
AtlasRef editorAtlas();                        // of the current screen

// A hollow rectangle of four bars, around what is chosen or belongs together; design units.
Ref<Container> createFrame(Rect area, const char* picture = "editorFrame");
