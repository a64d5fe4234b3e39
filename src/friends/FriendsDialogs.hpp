#pragma once

// All about friends that opens over the map.

#include "ui/Dialog.hpp"

// Who has come how far.
class FriendsDialog : public Dialog {
protected:
    void onMake() override;

private:
    void updateFriends();

    Ref<Container> _content; // all that changes
};

// Invites the player to connect, with a present for the first time.
class FacebookDialog : public Dialog {
protected:
    void onMake() override;
};

// Friends who have passed the player since the last look.
class BeatenDialog : public Dialog {
protected:
    void onMake() override;
};
