#pragma once

// The faces of players: fetched from the social network, and shown in a frame.

#include "platform/display/Container.hpp"
#include "platform/display/Texture.hpp"

namespace FbProfilePicture {

// Answers null when there is none, or none that can be shown.
void load(Object* owner, const std::string& address, std::function<void(const TextureRef&)> then);

// The picture, of a size in design units, has its upper left corner at the origin; the frame lies around it, and may
// point down. Without a face it shows the rabbit's.
Ref<Container> create(const TextureRef& face, double size, bool isFriend, bool withPointer = false);

} // namespace FbProfilePicture
