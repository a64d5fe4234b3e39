#pragma once

// Dialogs, buttons and reward shows by name, with sample contents, wherever the player is. The makers' buttons open them, and
// so does the driver.

#include <functional>
#include <map>
#include <string>

using Gallery = std::map<std::string, std::function<void()>>;
const Gallery& gallery();

void openFromGallery(const std::string& name); // nothing happens between two screens
