#pragma once

// The player has won the last level of all.

#include "ui/Dialog.hpp"

class AllLevelsDoneDialog : public Dialog {
private:
    void onMake() override;
};
