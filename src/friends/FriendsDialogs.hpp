#pragma once

// All about friends that opens over the map.

#include "friends/FriendsManager.hpp"
#include "ui/Dialog.hpp"

#include <set>

class ScrollContainer;

// Who has come how far. Whose row was in sight isn't new any more the next time.
class FriendsDialog : public Dialog {
public:
    void startDestroy() override;

protected:
    void onMake() override;

private:
    void updateFriends();
    void showRows();

    Ref<Container> _content;      // all that changes
    std::vector<FriendData> _all; // with the player, in the order of the rows
    Ref<ScrollContainer> _list;
    int _firstRow = -1;
    std::set<std::string> _seen;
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
