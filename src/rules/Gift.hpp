#pragma once

#include "rules/Cell.hpp"

#include <vector>

// A goal piece under the snow of its cells. It is no tile: nothing on the board minds it but the melting snow.
struct Gift {
    int i = 0;                       // top row
    int j = 0;                       // left column
    int num = 1;                     // shape 1 to 4
    int rotateNum = 1;               // 1 to 3
    bool startedMoving = false;      // one of its cells is clear
    bool isWaitingForRemove = false; // all of them are

    int rows() const { return num == 2 ? 2 : num == 3 ? (rotateNum == 1 ? 3 : 2) : num == 4 && rotateNum == 1 ? 2 : 1; }
    int cols() const { return num == 2 ? 2 : num == 3 ? (rotateNum == 1 ? 2 : 3) : num == 4 && rotateNum != 1 ? 2 : 1; }
};
