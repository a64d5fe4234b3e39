#pragma once

// Shows the language by its code, and goes on to the next one when it is touched.

#include "ui/TouchButton.hpp"

class TextField;

class LanguageCheatButton : public TouchButton {
public:
    LanguageCheatButton() : TouchButton("btn_b_b", "") {}

private:
    void createInButtonContent() override;
    void onButtonUnTouch() override; // whatever way the finger took
    void updateFlag();

    Ref<TextField> _text;
};
