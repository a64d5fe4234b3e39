#pragma once

// Below the dialogs around a level: the player's best score in it among those of their friends, and the way to have
// some. It begins where the player stands, and follows by itself what becomes known meanwhile.

#include "framework/View.hpp"

class ScrollContainer;

class LeaderBoardElement : public View {
public:
    static constexpr double HEIGHT = 346; // design units

    static bool canShowLeaderBoard(int levelNum);

    // The level; where it is, for the statistics; and how wide, in stage units.
    LeaderBoardElement(int levelNum, const char* location, double width)
        : _levelNum(levelNum), _location(location), _width(width) {}

private:
    void onMake() override;
    void refresh();
    void addConnectCell(Point place);

    const int _levelNum;
    const char* const _location;
    const double _width;
    Ref<ScrollContainer> _scroller;
    int _place = -1; // of the player
};
