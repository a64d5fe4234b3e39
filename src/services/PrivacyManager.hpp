#pragma once

// What the player allows. Before the privacy policy is accepted their progress isn't sent anywhere, and the menu doesn't
// answer. Where the law wants it, they also choose what advertisements may know of them: no answer is no.

#include "base/EventSender.hpp"

class PrivacyManager : public Object {
public:
    bool isPolicyAccepted() const;

    // Asks or tells what is due, one thing at a time. Menu and map call it, so that it disturbs no play. Whether one of the
    // game's dialogs has opened.
    bool ask();
    void checkGDPR(); // asks the makers' server where the player is, until it has said so
    void showPrivacyOptionsToUser();

    EventSender<PrivacyManager> acceptedPPEvent{this};
    EventSender<PrivacyManager> checkedGDPREvent{this}; // there may be something to ask

private:
    bool isInsideGDPR() const; // for certain
    bool askForPolicy();
    bool tellOfNewPolicy();
    bool askForConsent();
    void acceptPolicy(int date);
    void setConsent(bool isPersonalized);
};
