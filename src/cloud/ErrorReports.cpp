#include "cloud/ErrorReports.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/ClassName.hpp"
#include "cloud/ParseDB.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "services/RIZizuzuRever.hpp"
#include "ui/Dialog.hpp"

#include <cstdio>
#include <cxxabi.h>

namespace {

constexpr size_t MOST_WAITING = 10;
constexpr Date OLDEST_CRASH = 7LL * TimeUtils::DAY;

ErrorRecord recordOfCurrent(const char* doing) {
    const std::type_info* type = abi::__cxa_current_exception_type();
    try {
        throw;
    } catch (const RecordedError& error) {
        return error.record;
    } catch (...) {
        return {Errors::currentMessage(), ErrorRecord::NO_ID, type ? className(*type) : "", doing + Errors::thrownIn()};
    }
}

bool contains(const std::vector<ErrorRecord>& list, const ErrorRecord& error) {
    return std::find(list.begin(), list.end(), error) != list.end();
}

} // namespace

void ErrorReports::onMake() {
    _other = std::exchange(Errors::report, [this](const char* doing) { take(doing); });
}

void ErrorReports::onDestroy() {
    Errors::report = _other;
}

void ErrorReports::take(const char* doing) {
    const std::string message = Errors::currentMessage();
    std::fprintf(stderr, "error in %s: %s\n", doing, message.c_str());
    if (_other) _other(doing);
    const ErrorRecord error = recordOfCurrent(doing);
    try {
        if (_hasStarted)
            handleError(error);
        else
            _held.push_back(error);
    } catch (const std::exception& e) { // reporting never makes it worse
        std::fprintf(stderr, "error in a report: %s\n", e.what());
    }
}

void ErrorReports::start() {
    _hasStarted = true;
    for (const ErrorRecord& error : std::exchange(_held, {})) handleError(error);
}

void ErrorReports::stop() {
    _hasStarted = false;
}

void ErrorReports::handleError(const ErrorRecord& error) {
    if (contains(_session, error) || contains(app().data().localErrorsVector, error)) return;
    _session.push_back(error);
    send(error);
    reportedEvent.dispatch(error);
}

void ErrorReports::send(const ErrorRecord& error) {
    if (!app().get<RIZizuzuRever>().hasInternetConnection()) return keep(error);
    _onTheWay.push_back(error);
    app().get<ParseDB>().saveErrorData(this, error, [this, error](bool hasArrived) {
        std::erase(_onTheWay, error);
        hasArrived ? forget(error) : keep(error);
    });
}

void ErrorReports::keep(const ErrorRecord& error) {
    auto& waiting = app().data().localErrorsVector;
    if (contains(waiting, error)) return;
    waiting.push_back(error);
    if (waiting.size() > MOST_WAITING) waiting.erase(waiting.begin(), waiting.end() - MOST_WAITING);
    app().data().write();
}

void ErrorReports::forget(const ErrorRecord& error) {
    if (std::erase(app().data().localErrorsVector, error)) app().data().write();
}

void ErrorReports::sendWaiting() {
    if (!app().get<RIZizuzuRever>().hasInternetConnection()) return;
    for (const ErrorRecord& error : std::vector(app().data().localErrorsVector))
        if (!contains(_onTheWay, error)) send(error);
}

void ErrorReports::sendCrashOfLastRun() {
    const auto crash = Main::instance().services().crashReports->take();
    if (!crash || crash->date <= TimeUtils::now() - OLDEST_CRASH) return;
    app().get<ParseDB>().saveErrorData(
        this, {crash->name + "\n" + crash->reason, ErrorRecord::NO_ID, "Device crash on previous launch", crash->text});
}

std::string getErrorDescription() {
    std::string items;
    const auto add = [&](const char* name, const std::string& value) {
        items += (items.empty() ? "" : "\t") + std::string(name) + "=" + value;
    };
    const Screen* screen = app().screens().currentScreen();
    if (screen) {
        add("sc", className(*screen));
        for (auto& dialog : screen->dialogs()) add("dialog", className(*dialog));
        if (screen->name() == ScreenNames::LEVEL_SCREEN) add("currLev", std::to_string(app().data().levelNum));
    }
    add("max", std::to_string(app().data().maxDoneLevel));
    add("paid", app().data().wasAnyPurchase ? "true" : "false");
    if (screen && screen->leftMoves() >= 0) add("leftMoves", std::to_string(screen->leftMoves()));
    if (const std::string device = app().get<RIZizuzuRever>().getDeviceModel(); !device.empty()) add("device", device);
    return items;
}
