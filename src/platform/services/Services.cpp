/*
 * Starts from the scripted set of services, then marks the machine as no phone and puts in a
 * browser that hands addresses to SDL.
 */
#include "platform/services/Services.hpp"

#include "platform/services/Script.hpp"

#include <SDL.h>

namespace {

class SystemBrowser final : public Browser {
    bool isSupported() const override { return true; }
    bool open(const std::string& address) override { // some come from a server: no files, no programs
        for (const char* scheme : {"https://", "http://", "mailto:", "market://"})
            if (address.starts_with(scheme)) return SDL_OpenURL(address.c_str()) == 0;
        return false;
    }
};

} // namespace

Services systemServices(Inbox& inbox, Records& records) {
    Services services = scriptedServices(inbox, records, nullptr);
    services.isPhone = false;
    services.browser = make<SystemBrowser>();
    return services;
}
