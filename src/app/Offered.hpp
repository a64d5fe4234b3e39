#pragma once

// What can't work on this machine, or with these settings, isn't offered to the player at all. A phone has all of it, though
// it may refuse for now.

namespace Offered {

bool purchases(); // there is a store
bool policy();    // there are terms to accept, or somebody who gets to know of the player
bool account();   // the makers keep something that can be deleted
bool support();   // somebody reads letters

} // namespace Offered
