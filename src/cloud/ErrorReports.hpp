#pragma once

// Tells the makers of every error that no code has caught: each distinct one once in a run. What finds no connection waits
// in the save data.

#include "base/EventSender.hpp"
#include "cloud/ErrorRecord.hpp"

#include <functional>

class ErrorReports : public Object {
public:
    void start();       // the save data and the server's client are there: what was held is handled
    void stop();        // both are about to go: what fails now is only written to standard error
    void sendWaiting(); // those of earlier times without a connection
    void sendCrashOfLastRun();

    const std::vector<ErrorRecord>& errors() const { return _session; } // of this run, each distinct one once
    EventSender<ErrorReports, ErrorRecord> reportedEvent{this};

private:
    void onMake() override;
    void onDestroy() override;
    void take(const char* doing);
    void handleError(const ErrorRecord& error);
    void send(const ErrorRecord& error);
    void keep(const ErrorRecord& error);
    void forget(const ErrorRecord& error);

    std::function<void(const char*)> _other; // who listened before: the driver
    std::vector<ErrorRecord> _session;
    std::vector<ErrorRecord> _held;
    std::vector<ErrorRecord> _onTheWay;
    bool _hasStarted = false;
};

// Where the player is: screen, dialogs, progress, device. Empty when nothing is known.
std::string getErrorDescription();
