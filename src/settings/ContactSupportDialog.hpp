#pragma once

// What the player wants to write to the support about. The system's mail program takes over then.

#include "ui/InfoDialogs.hpp"

class ContactSupportDialog : public CloseInfoDialog {
public:
    struct Problem {
        const char* topic;
        const char* description; // what the player is asked to write
        bool asksForOrder = false;
    };

protected:
    void onMake() override;

private:
    void write(const Problem& problem);
};
