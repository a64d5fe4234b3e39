#pragma once

// When the player is asked to accept the privacy policy. Before that their progress isn't sent anywhere, and the menu
// doesn't answer.

#include "base/EventSender.hpp"

class PrivacyManager : public Object {
public:
    bool isPolicyAccepted() const;
    void checkPolicyAcceptance(); // asks when it isn't accepted yet; the answer is acceptedPPEvent

    EventSender<PrivacyManager> acceptedPPEvent{this};
};
