#pragma once

// A dialog of makers' buttons. A kind lists them in its constructor's table or in onMake(), between the base's and present().
// The back key passes it by.

#include "devtools/CheatButtons.hpp"
#include "ui/Dialog.hpp"

class CheatsDialog : public Dialog, protected CheatButtons {
protected:
    explicit CheatsDialog(std::string title)
        : CheatButtons({.first = {76, 180}, .pitch = {370, 120}, .scale = 0.65}), _title(std::move(title)) {}
    void onMake() override;

    void addNote(const std::string& text); // at the bottom

private:
    Object* buttonsOwner() override { return this; }
    Container& buttonsPlace() override { return *_panel; }

    const std::string _title;
};
