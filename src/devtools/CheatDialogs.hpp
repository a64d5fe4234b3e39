#pragma once

#include "devtools/CheatsDialog.hpp"
#include "ui/SpecialCheatDialog.hpp"

struct BuildEventData;

// The way to the dialogs of the timed events.
class CheatDialogAllEvents : public CheatsDialog {
public:
    CheatDialogAllEvents() : CheatsDialog("Events") {}

private:
    void onMake() override;
};

class CheatDialogChestEvent : public CheatsDialog {
public:
    CheatDialogChestEvent() : CheatsDialog("Chest Event") {}

private:
    void onMake() override;
    void addChange(const std::string& caption, std::function<void()> change); // of what is saved
    template <class D, class... A> void addDialog(const char* caption, A... arguments);
};

class CheatsSafeDialog : public CheatsDialog {
public:
    CheatsSafeDialog() : CheatsDialog("Safe Cheats") {}

private:
    void onMake() override;
};

class LevelUpCheatDialog : public SpecialCheatDialog {
public:
    LevelUpCheatDialog() : SpecialCheatDialog("Level Up") {}

private:
    void onMake() override;
    template <class D> void addDialog(const char* caption);
};

// The garden.
class BuildEventCheatDialog : public CheatsDialog {
public:
    BuildEventCheatDialog() : CheatsDialog("Build Event") {}

private:
    enum End { CLOSE, REFRESH, NONE }; // the dialog closes, with the garden built anew; or it stays
    using Change = std::function<void(BuildEventData&)>;

    void onMake() override;
    void add(const char* caption, CheatColor color, End end, Change change);
    void addSuns(const char* caption, int count);          // as if they had been won
    void addDialog(const char* caption, const char* name); // from the gallery
};

// When sales come.
class SpecialOffersCheatDialog : public CheatsDialog {
public:
    SpecialOffersCheatDialog() : CheatsDialog("special offers") {}

private:
    void onMake() override;
};

// What the game says and asks, out of turn.
class CheatOtherDialogs : public CheatsDialog {
public:
    CheatOtherDialogs() : CheatsDialog("Other Dialogs") {}

private:
    void onMake() override;
};
