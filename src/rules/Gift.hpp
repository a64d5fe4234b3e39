#pragma once

#include "rules/levels/LevelData.hpp"

// A goal piece under the snow of its cells. It is no tile: nothing on the board minds it but the melting snow.
struct Gift {
    int i = 0;                       // top row
    int j = 0;                       // left column
    int num = 1;                     // shape 1 to 4
    int rotateNum = 1;               // 1 to 3
    bool startedMoving = false;      // one of its cells is clear
    bool isWaitingForRemove = false; // all of them are

    int rows() const { return item().rows(); }
    int cols() const { return item().cols(); }

private:
    OtherTileData item() const { return {ItemType::gift, i, j, num, rotateNum}; }
};
