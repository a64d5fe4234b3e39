#include "cloud/OnlineTimeManager.hpp"

#include "app/Absence.hpp"
#include "app/Application.hpp"
#include "app/Main.hpp"
#include "cloud/Parse.hpp"
#include "cloud/ParseDB.hpp"
#include "player/AppData.hpp"

#include <chrono>

namespace {
constexpr double PAUSE = 3; // seconds after a failure

// A server that has lost its clock would end all offers, or let them last for ever.
bool isPossible(Date time) {
    using namespace std::chrono;
    const auto startOf = [](year y) { return Date(milliseconds(sys_days(y / 1 / 1).time_since_epoch()).count()); };
    return time >= startOf(2020y) && time < startOf(2101y);
}
} // namespace

void OnlineTimeManager::onMake() {
    Absence& absence = app().get<Absence>();
    absence.onDeActivatedEvent.addListener(this, [this] {
        _question.reset();
        _isReceived = false;
    });
    absence.onActivatedEvent.addListener<&OnlineTimeManager::ask>(this);
    ask();
}

void OnlineTimeManager::ask() {
    if (!Parse::hasServer()) return;
    _question = make<Question>();
    const auto askedAt = std::chrono::steady_clock::now();
    app().get<ParseDB>().getTimeStamp(_question.get(), [this, askedAt](std::optional<Date> serverTime) {
        if (!serverTime || !isPossible(*serverTime)) {
            Main::instance().clock().call(_question.get(), PAUSE, [this] { ask(); });
            return;
        }
        _serverTime = *serverTime;
        _askedAt = askedAt;
        _difference = *serverTime - TimeUtils::now();
        _isReceived = true;
        onTimeReceivedEvent.dispatch();
    });
}

Date OnlineTimeManager::getTimeNow() const {
    const bool isOnline = _isReceived && app().data().isServerTimeEnabled;
    return TimeUtils::now() + (isOnline ? _difference : 0);
}

Date OnlineTimeManager::latestServerTime() const {
    using namespace std::chrono;
    return _serverTime ? _serverTime + duration_cast<milliseconds>(steady_clock::now() - _askedAt).count() : 0;
}
