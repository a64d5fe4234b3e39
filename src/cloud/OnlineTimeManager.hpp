#pragma once

// A clock that the player can't set: the device's, corrected by that of the makers' server as soon as it is known. Each return
// to the game asks anew.

#include "base/EventSender.hpp"
#include "base/TimeUtils.hpp"

#include <chrono>

class OnlineTimeManager : public Object {
public:
    Date getTimeNow() const;
    bool isOnlineTimeReceived() const { return _isReceived; }
    Date latestServerTime() const; // what the server writes now bears no later date; 0: nothing is known of its clock

    EventSender<OnlineTimeManager> onTimeReceivedEvent{this};

private:
    void onMake() override;
    void onDestroy() override { _question.reset(); }
    void ask();

    struct Question : Object {}; // ends with its request and its timer
    Owned<Question> _question;
    bool _isReceived = false;
    Date _difference = 0; // of the server's clock to the device's
    // What the server has said, and when it was asked. A server's time passes as it really does, whatever the game's does.
    Date _serverTime = 0;
    std::chrono::steady_clock::time_point _askedAt;
};
