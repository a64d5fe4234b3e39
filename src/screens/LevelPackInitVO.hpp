#pragma once

// How the map opens.
struct LevelPackInitVO {
    bool isMoving = false;          // the newest level has just been won: the player's face walks on to the next one
    bool isFinalLevel = false;      // and it was the last one of all
    int fromLevelNum = -1;          // in the middle of the screen; -1: the highest finished one
    bool isAfterComplete = false;   // the player comes from a won level
    bool isAfterChestLevel = false; // … or from one of the chest event, however it ended
    bool isAfterGarden = false;     // … or from the garden
    enum Account { SAME, LOGGED_IN, LOGGED_OUT } account = SAME; // just now, on the map
};
