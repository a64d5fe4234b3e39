/*
 * Gathers the device's data from the player's records, the kernel's files, uname and SDL; a source
 * that gives nothing leaves its field empty.
 */
#include "platform/services/Device.hpp"

#include "platform/files/Records.hpp"

#include <SDL.h>
#include <fstream>
#include <random>
#include <sys/utsname.h>

namespace {

std::string newId() {
    std::random_device random;
    std::string id;
    while (id.size() < 32) id += "0123456789abcdef"[random() % 16];
    return id;
}

std::string firstLine(const char* file) {
    std::string line;
    // A file that can't be opened leaves the line empty, which stands for unknown.
    std::getline(std::ifstream(file), line);
    return line;
}

std::vector<std::string> preferredLanguages() {
    std::vector<std::string> languages;
    SDL_Locale* locales = SDL_GetPreferredLocales();
    // The list ends with an entry whose language is null.
    for (const SDL_Locale* i = locales; i && i->language; ++i)
        languages.push_back(i->country ? std::string(i->language) + "-" + i->country : i->language);
    SDL_free(locales);
    return languages;
}

} // namespace

Device Device::read(Records& records) {
    Device device;
    Record& record = records.open("device");
    device.id = record.get<std::string>("id");
    if (device.id.empty()) {
        // The new id goes into the record too, so that the next start finds it instead of making
        // another.
        record.values["id"] = device.id = newId();
        record.writeNow();
    }
    device.manufacturer = firstLine("/sys/class/dmi/id/sys_vendor");
    device.product = firstLine("/sys/class/dmi/id/product_name");
    utsname system{};
    if (uname(&system) == 0) device.system = std::string(system.sysname) + " " + system.release;
    device.languages = preferredLanguages();
    return device;
}
