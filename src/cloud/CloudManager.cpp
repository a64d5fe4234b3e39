#include "cloud/CloudManager.hpp"

#include "app/AppData.hpp"
#include "app/Application.hpp"
#include "app/ErrorReports.hpp"
#include "app/Main.hpp"

void CloudManager::sync(bool shouldLogUserSession) {
    if (shouldLogUserSession) {
        ++app().data().offlineSessionsCount;
        app().data().write();
    }
    Main::instance().errors().sendWaiting();
}
