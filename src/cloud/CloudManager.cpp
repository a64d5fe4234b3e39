#include "cloud/CloudManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "cloud/ErrorReports.hpp"
#include "player/AppData.hpp"

void CloudManager::sync(bool shouldLogUserSession) {
    if (shouldLogUserSession) {
        ++app().data().offlineSessionsCount;
        app().data().write();
    }
    Main::instance().errors().sendWaiting();
}

void CloudManager::syncDiamonds(Object*, std::function<void(bool)> then) {
    then(true);
}
