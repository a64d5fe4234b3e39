#pragma once

// The dialogs around a level: three stars, and its goals below them.

#include "rules/levels/TaskData.hpp"
#include "ui/Dialog.hpp"

class StarsTasksDialog : public Dialog {
protected:
    struct StarsTasks {
        int starsCount;
        bool starsAnimated; // they land one after the other
        double starsY;      // of the middle one, design units
        std::vector<TaskData> tasksData;
        double taskPanelPosition; // upper edge, design units
        bool taskShowResultSign;
    };
    void createTasksAndStars(const StarsTasks& shown);
};
