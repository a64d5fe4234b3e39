#pragma once

// Friends who wait at the same level: a small stack behind the first face, which may be the player's own. A tap fans it
// out and closes it again.

#include "platform/display/Container.hpp"

class TouchButton;
struct FriendData;

class UsersBook : public Container {
public:
    // Below the player's face, it holds only those behind it.
    UsersBook(Point place, const std::vector<const FriendData*>& friends, bool isBelowPlayer);

    void hideAllUsers(); // closes it
    EventSender<UsersBook> openingEvent{this};

private:
    void onTouched();
    void arrange(double seconds);
    int count() const { return int(_faces.size()) + _isBelowPlayer; }

    const bool _isBelowPlayer;
    std::vector<Ref<Container>> _faces;
    Ref<TouchButton> _area;
    bool _isOpened = false;
};
