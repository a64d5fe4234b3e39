#pragma once

// How the diamond safe works, on the whole screen. A tap closes it.

#include "ui/Dialog.hpp"

class SafeHowToPlay : public Dialog {
public:
    bool isSuperDialog() const override { return true; } // over the counter of diamonds, too

private:
    void onMake() override;
    void createCaptions(double middle, double scale);
    void createHint(double y);
    void appear(const Ref<DisplayObject>& text, double delay, double seconds);
    void adaptDialogSize(double, double) override {} // it is as large as the screen
    void tweenDialog() override;
    void tweenPanelOut() override;
};
