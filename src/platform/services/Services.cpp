#include "platform/services/Services.hpp"

#include "platform/services/Script.hpp"

#include <SDL.h>

namespace {

// The system's message box holds the game up while it is open: it opens between two steps.
class MessageBoxes final : public Dialogs {
public:
    explicit MessageBoxes(Inbox& inbox) : _inbox(inbox) {}

private:
    bool isSupported() const override { return true; }
    void show(Object* owner, Alert alert, std::function<void(int)> answer) override {
        _inbox.post(owner, [=, this] {
            std::vector<SDL_MessageBoxButtonData> buttons;
            for (auto& text : alert.buttons) buttons.push_back({0, int(buttons.size()) + 1, text.c_str()});
            buttons.front().flags = SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
            const SDL_MessageBoxData box{SDL_MESSAGEBOX_INFORMATION | SDL_MESSAGEBOX_BUTTONS_LEFT_TO_RIGHT,
                                         SDL_GetKeyboardFocus(),
                                         alert.title.c_str(),
                                         alert.message.c_str(),
                                         int(buttons.size()),
                                         buttons.data(),
                                         nullptr};
            int pressed = 0;
            if (SDL_ShowMessageBox(&box, &pressed) != 0) throw std::runtime_error(SDL_GetError());
            if (pressed > 0)
                answer(pressed);
            else // closed without an answer: ask again, but let the player leave the game in between
                show(owner, alert, answer);
        });
    }

    Inbox& _inbox;
};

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
    services.dialogs = make<MessageBoxes>(inbox);
    services.browser = make<SystemBrowser>();
    return services;
}
