#pragma once

// What a player does with a paused level: sound, music and the delay of the hints, go on, or give it up.

#include "ui/InfoDialogs.hpp"

class CrossPromoIcon;
class LevelScreen;
class SoundsIndicators;
class StaticTextButton;

class PauseDialog : public Dialog {
public:
    explicit PauseDialog(LevelScreen* screen) : _screen(screen) {}

private:
    void onMake() override;
    void onDestroy() override;
    void onClose() override; // goes on
    void onRemove() override;
    void removeBlackBack() override;

    void onHint();
    void onQuit();
    void quit();
    std::string hintCaption() const;

    Link<LevelScreen> _screen; // which knows what to ask before a level is given up
    Owned<SoundsIndicators> _sounds;
    Owned<CrossPromoIcon> _promoIcon;
    Ref<StaticTextButton> _hintButton;
    bool _isPressed = false; // the player has left, one way or the other
    bool _isQuitting = false;
};

// Whether to give the level up.
class RestartLevelConfirmDialog : public YesNoInfoDialog {
public:
    EventSender<RestartLevelConfirmDialog> confirmEvent{this};

private:
    int getDialogHeight() const override { return 590; }
    std::string getDialogTitle() const override { return getText("warning"); }
    std::string getDescriptionText() const override { return getText("restart_desc"); }
    void onYesHandler() override;
};
