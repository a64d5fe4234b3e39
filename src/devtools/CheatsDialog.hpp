#pragma once

// A dialog of makers' buttons. A kind lists them in onMake(), between the base's and present(). The back key passes it by.

#include "app/Application.hpp"
#include "devtools/CheatButtons.hpp"
#include "screens/ScreenManager.hpp"
#include "ui/Dialog.hpp"

// Opens one on the current screen; between two screens nothing happens.
template <class D, class... A> void openDialog(A&&... arguments) {
    if (Screen* screen = app().screens().currentScreen()) screen->addDialog(make<D>(std::forward<A>(arguments)...));
}

class CheatsDialog : public Dialog, protected CheatButtons {
protected:
    explicit CheatsDialog(std::string title)
        : CheatButtons({.first = {76, 180}, .pitch = {370, 120}, .scale = 0.65}), _title(std::move(title)) {}
    void onMake() override;

    void addNote(const std::string& text); // at the bottom

private:
    double getPhoneScale() const override { return 1.1; } // it is wide
    Object* buttonsOwner() override { return this; }
    Container& buttonsPlace() override { return *_panel; }

    const std::string _title;
};
