#pragma once

// A key of a keyboard that went down or up. Letters and digits have the code of their own character, 'A' and '1'.

struct Key {
    enum Code {
        NONE = 0, // one that nobody asks for
        SHIFT = 16,
        CTRL = 17,
        ALT = 18,
        ESCAPE = 27,
        LEFT = 37,
        UP = 38,
        RIGHT = 39,
        DOWN = 40,
        PAD_0 = 96, // to 9
        F1 = 112,   // to F12
    };
    int code = NONE;
    bool isDown = true;
    bool isRepeated = false; // it is being held
};
