#pragma once

// What the game asks of the player now and then: a title, a picture that moves, a text, and one large button.

#include "ui/Dialog.hpp"

class PromptDialog : public Dialog {
protected:
    struct Content {
        const char *title, *movie, *text, *button;
    };
    void build(const Content& content, bool canBeClosed = true);
    virtual void onAccept() = 0; // the large button
};

// Whether to tell of gifts and news while the game is away. Asked every few days while it isn't allowed.
class PushNotificationsDialog : public PromptDialog {
public:
    static bool shouldBeShown();

protected:
    void onMake() override;
    void onAccept() override;
};

// There is a newer version of the game. One that the game needs can't be put off, unless there is no way to get it.
class UpdatesDialog : public PromptDialog {
public:
    struct Update {
        int version;
        bool isForced;
    };
    static std::optional<Update> shouldBeShown();
    explicit UpdatesDialog(Update update) : _update(update) {}

protected:
    void onMake() override;
    void onAccept() override;
    void onClose() override;

private:
    const Update _update;
};
