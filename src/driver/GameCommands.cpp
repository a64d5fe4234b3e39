// Screens, dialogs and the saved game.

#include "driver/Driver.hpp"

#include "app/Application.hpp"
#include "base/ClassName.hpp"
#include "devtools/Gallery.hpp"
#include "platform/files/Records.hpp"
#include "screens/GameBlocker.hpp"
#include "screens/ScreenManager.hpp"
#include "ui/Dialog.hpp"

namespace {

// In full view, without a gate.
const Screen* screenInView() {
    const ScreenManager& screens = app().screens();
    // While a gate is up there is no screen in view, so the conditions screen and dialog can't
    // hold in the middle of a change.
    return screens.gate() ? nullptr : screens.currentScreen();
}

bool isDialogOpen(const std::string& name) {
    const Screen* screen = screenInView();
    // A dialog counts only once it has finished appearing, so a wait for it doesn't end during its
    // entrance.
    return screen && std::any_of(screen->dialogs().begin(), screen->dialogs().end(), [&](auto& dialog) {
               return className(*dialog) == name && dialog->isDialogFinishedAppearing();
           });
}

} // namespace

void Driver::awaitFirstScreen() {
    const ScreenManager& screens = app().screens();
    // Returns at once if there is a screen or a gate already. Otherwise it makes up to 1200 steps
    // and then throws.
    if (!screens.currentScreen() && !screens.gate())
        until(
            "the first screen", [&] { return screens.currentScreen() && !screens.isChangingProcess(); }, 20);
}

void Driver::addGameCommands() {
    addCondition("screen", [](auto& name) { return screenInView() && className(*screenInView()) == name; });
    addCondition("dialog", isDialogOpen);
    addCondition("shown", [this](auto& name) { return isSeen(name); });
    // Also holds for what was never there, and at once without a name, since isSeen finds nothing
    // for an empty one. For the same reason shown without a name can't hold.
    addCondition("gone", [this](auto& name) { return !isSeen(name); });

    add("state", [this](auto&) {
        const ScreenManager& screens = app().screens();
        Json dialogs = Json::array();
        // Unlike the condition dialog, this lists dialogs that are still appearing, and it looks
        // at the current screen even behind a gate.
        if (const Screen* screen = screens.currentScreen())
            for (auto& dialog : screen->dialogs()) dialogs.push_back(className(*dialog));
        // Null when there is no screen yet.
        return Json{{"screen", screens.currentScreen() ? Json(className(*screens.currentScreen())) : Json()},
                    {"changing", screens.gate() != nullptr},
                    {"dialogs", dialogs},
                    {"time", _main->clock().time()},
                    {"blocked", app().get<GameBlocker>().isBlockActive()}};
    });

    add("gallery", [](auto& line) {
        std::string name;
        // Read without rest(), because a missing name is allowed here and asks for the list.
        std::getline(line >> std::ws, name);
        if (name.empty()) { // what there is
            Json names = Json::array();
            for (auto& [each, open] : gallery()) names.push_back(each);
            return Json{{"names", names}};
        }
        // Doesn't wait for the first screen as the symbol commands do; the caller has to get there
        // first.
        if (!app().screens().currentScreen()) throw std::runtime_error("there is no screen yet");
        openFromGallery(name);
        return Json::object();
    });

    // The printed answer can be given back whole as the file for --save: onMake picks the member
    // records out of it and passes over ok.
    add("save", [this](auto&) { return Json{{"records", _main->records().stored()}}; });
}
