#pragma once

// What a touch makes of a cell, with each choice of the tool panels.

#include "rules/Cell.hpp"

struct EditingLevelData;
struct OtherTileData;

struct EditorTool {
    enum Panel { BACK, LOCK, BOOSTER, GIFT, OTHER, FIXED_ELEMENT };

    Panel panel = BACK;
    int num = 0; // BACK 0-6, LOCK 0-3, BOOSTER 0-3, GIFT 0-4, OTHER below OTHER_COUNT, FIXED_ELEMENT 1-7

    static const int OTHER_COUNT;

    // What can't be done changes nothing.
    void apply(EditingLevelData& drawing, Cell cell) const;
    // It places such pieces: then a touch selects one that stands there, to change its count.
    bool selects(const OtherTileData& piece) const;

    friend bool operator==(const EditorTool&, const EditorTool&) = default;
};

void turnFirecracker(OtherTileData& piece);
void turnGift(EditingLevelData& drawing, OtherTileData& gift); // to the next way in which there is room for it
