#pragma once

// The dialogs around a level: its name or how it ended, three stars, and its goals below them. Things come one after the
// other. There are several ways out, and the first that is taken counts.

#include "play/PreLevelData.hpp"
#include "rules/levels/TaskData.hpp"
#include "ui/Dialog.hpp"

class LeaderBoardElement;

class StarsTasksDialog : public Dialog {
protected:
    static constexpr double WIDTH = 1008, MIDDLE = WIDTH / 2; // design units

    void createFrame(double height, const std::string& title, bool isHard, bool haveClose = true);
    void createStars(int count, bool animated);
    void createTasks(const std::vector<TaskData>& tasks, double top, bool showResult);
    Ref<TextField> addLine(const std::string& text, double y);       // in a box of its own
    void addWayOn(const char* textId, double y, Action<> onTouched); // the large button

    // As present(), with the friends' scores in the level below the panel. The place is for the makers' statistics;
    // what rises above the panel needs room, too, in design units.
    void presentWithFriends(int levelNum, const char* place, Action<> onBackKey, double above = 0);

    static bool canRemoveAds();        // there are advertisements, until the player buys something
    void addRemoveAdsButton(double y); // opens the shop

    bool leave();                               // with a click; false when a way out is taken
    void leadTo(const PreLevelData& levelNext); // closes, and opens the dialog before that level

    double headTop() const { return _isHard ? -150 : -52; } // the title's upper edge: there sits the rabbit
    double getPhoneScale() const override;
    double getTabletScale() const override { return _isHard ? 0.9 : 1; }
    void removeBlackBack() override;
    void onDestroy() override;

private:
    Owned<LeaderBoardElement> _leaderBoardElement;
    bool _isHard = false;
    bool _isLeaving = false;
};
