#pragma once

// The chest event's small dialogs: what a tap on its levels and chests can't do, and whether to leave a level.

#include "ui/InfoDialogs.hpp"

class TimerElement;

// A few lines, sometimes below a sad rabbit with a key, and a button.
class OneButtonInfoChestEventDialog : public SimpleInfoDialog {
protected:
    struct Layout { // design units
        const char* text;
        bool hasRabbit = false;
        double width = 1052;
        double maxTextWidth = 900;
        double textTop = 100, bottom = 200; // room above and below the text
    };
    explicit OneButtonInfoChestEventDialog(const Layout& layout) : _layout(layout) {}
    void onMake() override;
    virtual void createAdditionalElements() {}
    virtual void createButton();
    double height() const { return _height; }

private:
    const Layout _layout;
    double _height = 0; // design units
};

struct ChestEventLevelFailedDialog : OneButtonInfoChestEventDialog {
    ChestEventLevelFailedDialog() : OneButtonInfoChestEventDialog({.text = "info_lose_event", .maxTextWidth = 940}) {}
};
struct ChestEventLevelCompleteDialog : OneButtonInfoChestEventDialog {
    ChestEventLevelCompleteDialog() : OneButtonInfoChestEventDialog({.text = "info_win_event", .maxTextWidth = 912}) {}
};
struct NotEnoughKeysDialog : OneButtonInfoChestEventDialog {
    NotEnoughKeysDialog()
        : OneButtonInfoChestEventDialog(
              {.text = "not_enogh_key", .hasRabbit = true, .maxTextWidth = 910, .textTop = 213}) {}
};

// Closes by itself when the level can be tried again.
class ChestEventLevelNotAvailableDialog : public OneButtonInfoChestEventDialog {
public:
    explicit ChestEventLevelNotAvailableDialog(int slot)
        : OneButtonInfoChestEventDialog({.text = "info_restore_attempt", .width = 1152, .textTop = 136, .bottom = 364}),
          _slot(slot) {}
    ~ChestEventLevelNotAvailableDialog() override;

private:
    void createAdditionalElements() override;
    void onDestroy() override;

    const int _slot;
    Owned<TimerElement> _timer;
};

// Whether to leave a level, and lose the try: when it is paused …
class ChestEventPauseExitDialog : public YesNoInfoDialog {
public:
    explicit ChestEventPauseExitDialog(Action<> leave) : _leave(std::move(leave)) {}

private:
    void onMake() override;
    int getDialogHeight() const override { return 520; }
    std::string getDialogTitle() const override { return ""; }
    std::string getDescriptionText() const override { return getText("exit_event_level"); }
    void onYesHandler() override;

    const Action<> _leave;
};

// … and when no moves are left. It stands above the button that buys more of them, which is given in stage units.
class ChestEventPreDefeatExitDialog : public OneButtonInfoChestEventDialog {
public:
    ChestEventPreDefeatExitDialog(double buttonY, Action<> leave)
        : OneButtonInfoChestEventDialog({.text = "exit_event_level",
                                         .hasRabbit = true,
                                         .width = 1152,
                                         .maxTextWidth = 870,
                                         .textTop = 213,
                                         .bottom = 260}),
          _buttonY(buttonY),
          _leave(std::move(leave)) {}

private:
    void createButton() override;
    void adaptDialogSize(double extraSize1, double extraSize2) override;

    const double _buttonY;
    const Action<> _leave;
};
