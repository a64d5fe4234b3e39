/*
 * Fills the settings from developer.json in the install folder, if that file is there, and then
 * lets the address given by the driver win over the one in the file.
 */
#include "devtools/editor/DeveloperSettings.hpp"

#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "base/Fields.hpp"
#include "platform/files/Files.hpp"

DeveloperSettings DeveloperSettings::read() {
    using S = DeveloperSettings;
    static const Fields<S> fields = Fields<S>()
                                        .add("levelServer", &S::levelServer)
                                        .add("gameId", &S::gameId)
                                        .add("allLevelsCode", &S::allLevelsCode)
                                        .add("uploadUser", &S::uploadUser)
                                        .add("uploadDevice", &S::uploadDevice)
                                        .add("persons", &S::persons);
    S settings;
    const auto file = Main::instance().launch().install / "developer.json";
    if (std::filesystem::exists(file))
        Files::read(file, [&](const std::string& text) { fields.read(settings, nlohmann::json::parse(text)); });
    // Comes after the reading, as the file would otherwise overwrite the driver's address; with
    // neither of them the address stays empty.
    if (!levelServerOfDriver.empty()) settings.levelServer = levelServerOfDriver;
    return settings;
}
