#pragma once

// What a player reads who wants to leave.

#include "ui/InfoDialogs.hpp"

// Some lines, and two ways out of them: the one that leads to the end, and the one back. The rabbit hopes for the other.
class AccountDeletionInfoDialog : public Dialog {
public:
    struct Content {
        const char* title;
        std::array<const char*, 3> lines;
        const char* action;
        bool needClose = false;
    };
    explicit AccountDeletionInfoDialog(const Content& content) : _content(content) {}

    EventSender<AccountDeletionInfoDialog> actionButtonClicked{this}; // it closes then, as after the next
    EventSender<AccountDeletionInfoDialog> cancelButtonClicked{this};

protected:
    void onMake() override;

private:
    void leave(EventSender<AccountDeletionInfoDialog>& event);

    const Content _content;
};

// The request has arrived, and the game is about to end.
class AccountDeletionConfirmDialog : public KinoraDialog {
protected:
    void onMake() override;
};
