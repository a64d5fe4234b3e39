#pragma once

// Plain buttons in columns, for people who look behind the scenes. A kind lists them in onMake(), between the base's and
// present().

#include "ui/Dialog.hpp"

class SpecialCheatDialog : public Dialog {
protected:
    explicit SpecialCheatDialog(std::string title) : _title(std::move(title)) {}
    void onMake() override;

    void createSimpleCheatButton(const std::string& txt, std::function<void()> onTouched);

private:
    const std::string _title;
    int _count = 0; // of the buttons
};
