#pragma once

// The part of the map that glides: the levels on their garland, and the player's face. Only the parts around the screen
// exist.

#include "framework/View.hpp"
#include "map/LevelPosData.hpp"

class LevelPackButton;
class OneLevelsPart;
class ScrollContainer;
class UserAvatar;
class UsersBook;

class ScrollElement : public View {
public:
    // Its maker scrolls it to a place; before that it shows nothing.
    // The new level has just been won: until moveToNextLevel() has shown that, nothing can be touched. 0 for none.
    explicit ScrollElement(int newLevel) : _newLevel(newLevel) {}

    ScrollContainer& scroller() const { return *_scroller; }
    void centerByLevel(int doneLevel); // the place of a player who has finished so many

    void showPlayers(); // their faces, or levels, have changed

    Container& eventsLayer() const { return *_eventsLayer; } // what waits at levels, behind the players
    Point placeAfter(int doneLevel) const;                   // the middle of the level that follows

    void moveToNextLevel();
    EventSender<ScrollElement> EventEndIconMove{this};

private:
    void onMake() override;
    void update();
    void displayFbFriends();
    void hideFarFriends();
    LevelPackButton* getLevelButtonByNumber(int levelNum) const; // null for one that isn't there
    void walk();
    void onMoveToNextLevelDone();

    const LevelPosData _places;
    int _newLevel;
    Ref<ScrollContainer> _scroller;
    Ref<Container> _partsLayer;
    Ref<Container> _eventsLayer;
    Ref<Container> _friendsLayer;
    Ref<UserAvatar> _avatar;
};
