#pragma once

// All that a player may want to switch or to ask for, opened on the map.

#include "ui/Dialog.hpp"

class LanguageSelection;
class SoundsIndicators;

class SettingsDialog : public Dialog {
public:
    void startDestroy() override;

protected:
    void onMake() override;
    void onDestroy() override;

private:
    void createControls();
    static bool hasHelp();
    void addHelp(); // privacy and support
    void addAccountButton(Point place);
    void addCaption(const char* textId, Point button, double maxWidth = 250);
    Action<> clicked(std::function<void()> action);
    void onLanguageChanged();
    void openLanguages();
    void closeLanguages();

    Owned<SoundsIndicators> _sounds;
    Ref<Image> _shade;                 // over the panel …
    Ref<LanguageSelection> _languages; // … while one is chosen
};
