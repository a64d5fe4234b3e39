#include "platform/services/Services.hpp"

#include "platform/services/Script.hpp"

#include <SDL.h>
#include <algorithm>
#include <clocale>
#include <cstdlib>
#include <cstring>
#include <langinfo.h>
#include <sstream>

namespace {

// Plain X11 message boxes neither break lines nor read UTF-8 in a locale that the machine lacks.
std::string broken(const std::string& text) {
    constexpr int LONGEST = 64; // letters
    std::string all, line, word;
    for (std::istringstream lines(text); std::getline(lines, line); all += '\n') {
        int length = 0;
        for (std::istringstream words(line); words >> word;) {
            const auto isLetter = [](char c) { return (c & 0xC0) != 0x80; }; // the others continue one
            const int letters = int(std::count_if(word.begin(), word.end(), isLetter));
            const bool fits = length + letters < LONGEST;
            if (length) all += fits ? ' ' : '\n';
            length = length && fits ? length + 1 + letters : letters;
            all += word;
        }
    }
    if (!all.empty()) all.pop_back();
    return all;
}

void makeLocaleReadable() {
    std::setlocale(LC_CTYPE, "");
    if (std::strcmp(nl_langinfo(CODESET), "UTF-8") != 0) setenv("LC_ALL", "C.UTF-8", 1);
    std::setlocale(LC_CTYPE, "C");
}

// The system's message box holds the game up while it is open: it opens between two steps.
class MessageBoxes final : public Dialogs {
public:
    explicit MessageBoxes(Inbox& inbox) : _inbox(inbox) { makeLocaleReadable(); }

private:
    bool isSupported() const override { return true; }
    void show(Object* owner, Alert alert, std::function<void(int)> answer) override {
        _inbox.post(owner, [=, this] {
            const std::string message = broken(alert.message);
            std::vector<SDL_MessageBoxButtonData> buttons;
            for (auto& text : alert.buttons) buttons.push_back({0, int(buttons.size()) + 1, text.c_str()});
            buttons.front().flags = SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
            const SDL_MessageBoxData box{SDL_MESSAGEBOX_INFORMATION | SDL_MESSAGEBOX_BUTTONS_LEFT_TO_RIGHT,
                                         SDL_GetKeyboardFocus(),
                                         alert.title.c_str(),
                                         message.c_str(),
                                         int(buttons.size()),
                                         buttons.data(),
                                         nullptr};
            int pressed = 0;
            if (SDL_ShowMessageBox(&box, &pressed) != 0)
                throw std::runtime_error(std::string(SDL_GetError()) + " (X11 needs the package xfonts-base for it)");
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
