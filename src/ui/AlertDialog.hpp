#pragma once

// A message or a question that must be answered, drawn by the game where the system has no dialogs of its own.

#include "platform/services/Dialogs.hpp"
#include "ui/Dialog.hpp"

class AlertDialog : public Dialog {
public:
    explicit AlertDialog(Alert alert) : _alert(std::move(alert)) {}

    const Alert& alert() const { return _alert; }
    void press(int button); // from 1

    EventSender<AlertDialog, int> answerEvent{this}; // the button, from 1; it stays open until startDestroy()

protected:
    void onMake() override;

private:
    Alert _alert;
};
