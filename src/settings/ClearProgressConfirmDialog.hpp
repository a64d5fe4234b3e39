#pragma once

// Whether to begin the garland anew. What was bought stays, and nobody is left without diamonds and boosters to start with.

#include "ui/InfoDialogs.hpp"

class ClearProgressConfirmDialog : public YesNoInfoDialog {
protected:
    int getDialogHeight() const override { return 560; }
    std::string getDialogTitle() const override { return getText("warning"); }
    std::string getDescriptionText() const override { return getText("clear_progress_desc"); }
    void onYesHandler() override;
};
