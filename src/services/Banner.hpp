#pragma once

// The advertisement at the bottom of the screen, and the room that is kept for it.

namespace Banner {

void show(); // nothing, and no room, for a player who has paid or where nobody provides one
void hide();
void disable(); // for good: the player has paid

} // namespace Banner
