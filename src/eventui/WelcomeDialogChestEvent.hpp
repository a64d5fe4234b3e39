/*
 * Puts off its parts until DialogArt calls build, and keeps that art until the base's onDestroy
 * has run.
 */
#pragma once

// Introduces the chest event, once.

#include "eventui/BaseChestEventDialog.hpp"

class DialogArt;

class WelcomeDialogChestEvent : public BaseChestEventDialog {
public:
    ~WelcomeDialogChestEvent() override;

private:
    void onMake() override;
    void onDestroy() override;
    double getPhoneScale() const override { return 1.15; }
    void build();
    void onPlayTouched();

    Owned<DialogArt> _art;
};
