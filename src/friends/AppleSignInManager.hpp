#pragma once

// The second sign-in, of phones that have one of their own: whoever uses it isn't asked to connect with the first. Here
// there is none, also for a player whose progress comes from such a phone.

#include "app/Application.hpp"
#include "player/AppData.hpp"

namespace AppleSignInManager {

constexpr bool isSupported() {
    return false;
}
inline bool isSignedIn() {
    return isSupported() && app().data().appleActive && !app().data().appleUserId.empty();
}

} // namespace AppleSignInManager
