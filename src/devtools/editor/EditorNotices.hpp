#pragma once

// Short words of the level tools, and their one question.

#include "ui/Dialog.hpp"

// Says something on a dark plate and goes by itself, once it could be read. Nothing waits for it.
class SavedLevelDialog : public Dialog {
public:
    static constexpr const char* SAVED = "The level was saved"; // which nobody needs to read twice

    explicit SavedLevelDialog(std::string text) : _text(std::move(text)) {}

private:
    void onMake() override;
    bool isModal() const override { return false; }

    const std::string _text;
};

Link<Dialog> showNotice(const std::string& text); // on the current screen, or on the next when none stands there

class RemoveLevelDialog : public Dialog {
public:
    EventSender<RemoveLevelDialog> yesSelectedEvent{this};

private:
    void onMake() override;
    void onNo() { onRemove(); }
};
