#pragma once

#include "devtools/CheatsDialog.hpp"

// When sales come.
class SpecialOffersCheatDialog : public CheatsDialog {
public:
    SpecialOffersCheatDialog() : CheatsDialog("special offers") {}

private:
    void onMake() override;
};

// What the game says and asks, out of turn.
class CheatOtherDialogs : public CheatsDialog {
public:
    CheatOtherDialogs() : CheatsDialog("Other Dialogs") {}

private:
    void onMake() override;
};
