#pragma once

// Every time that the rules keep, in steps of 1/60 s, and every distance, in cells of 152 units.
// Pictures follow: they take their times from here or from what the board tells. Only the delay of hints stands in
// BoardOptions, since the player chooses it.

constexpr int inSteps(double seconds) {
    const int steps = int(60 * seconds + 0.5);
    return steps > 1 ? steps : 1;
}

namespace Times {

constexpr int CHANGE = inSteps(0.3);     // two tiles swap
constexpr int MOVE = inSteps(0.12);      // a tile falls one cell
constexpr int LOOSE = inSteps(0.25);     // before they fall after an action, tiles over a gap are announced
constexpr int FIRST_FALL = inSteps(0.5); // from the finished board, a placed booster or a continue to the fall

constexpr int FINISH_DELAY = inSteps(0.5); // from an action's work to its end
constexpr int GOAL_MATCH = inSteps(0.75);  // the same for a match that flies to the goals panel
constexpr int GOAL_TILE_GAP = inSteps(0.1);
constexpr int BIG_BOMB = inSteps(1.25);

constexpr int ARROW_GLIDE = inSteps(0.2);
constexpr int COLOR_BOMB = inSteps(0.8) + inSteps(0.3); // its rays leave, then it shrinks

constexpr int DROP_DOWN_LEAVES = inSteps(1 / 6.);
constexpr int DROP_DOWN_FINISH = inSteps(0.6);
constexpr int BAG_LEAVES = inSteps(0.3);
constexpr int FIRECRACKER_LEAVES = inSteps(0.1);
constexpr int GIFT_POPS = inSteps(0.1);
constexpr int GIFT_LEAVES = GIFT_POPS + inSteps(1 / 12.) + inSteps(2 / 15.) + inSteps(0.1) + inSteps(1 / 12.);
constexpr int GIFT_GAP = inSteps(0.1); // between two that one move frees

constexpr int SOCK_TILE_GAP = inSteps(0.2);
constexpr int SOCK_TILE_FLIES = inSteps(0.3);
constexpr int SOCK_TILE_SOUND = inSteps(0.2); // after it has reached the mouth
constexpr int SOCK_TILE_SINKS = inSteps(0.3);
constexpr int SOCK_FED = inSteps(0.4);
constexpr int SOCK_LEAVES = inSteps(0.3);

constexpr int MINION_STARTS = inSteps(0.1); // both to appear and to vanish
constexpr int SNOWBALL = inSteps(0.2);

constexpr int SHUFFLE_STARTS = inSteps(0.2);
constexpr double SHUFFLE_SPEED = 0.05; // seconds for each row and column that the wave passes
constexpr int SHUFFLE_VIEW = 90;       // steps that the word stays after the last reshuffle began
constexpr int SHUFFLE_FADE = inSteps(0.666665);

constexpr int WON_VIEW = inSteps(3.5); // the greeting over a won board
constexpr int MOVE_TO_BOMB_GAP = inSteps(0.3);

constexpr int EXTRA_MOVE_GROWS = inSteps(1) + inSteps(0.2);
// The picture of the moves bounces, waits, flies to the counter, and that jumps.
constexpr int CONTINUE_ARRIVES =
    inSteps(0.1) + inSteps(0.16) + inSteps(0.12) + inSteps(0.4) + inSteps(0.4) + inSteps(0.08) + inSteps(0.16);
constexpr int CONTINUE_MOVE_GAP = inSteps(0.2);
constexpr int CONTINUE_FADE = inSteps(0.2);

// Moments that movies mark with a label. The art tool reads this table and refuses a movie that marks another one.
struct MovieTime {
    const char* movie; // "match_animation_tile*" stands for every colour
    const char* label; // "end" is the movie's last frame
    int step;
};

constexpr int GOAL_TILE_FLIES = 24;
constexpr int PROPAGATOR_SHOOTS = 24;
constexpr int MINION_VANISHES = 24;
constexpr int MITTEN_STRIKES = 48;

constexpr MovieTime MOVIES[] = {
    {"match_animation_tile*", "flight", GOAL_TILE_FLIES},
    {"evil_flover_shoot", "stoot", PROPAGATOR_SHOOTS},
    {"minion_s3", "end", MINION_VANISHES},
    {"booster_rabbit_hand_animation", "strike", MITTEN_STRIKES},
};

} // namespace Times

namespace Measures {

constexpr int CELL = 152;
constexpr int ARROW_SPEED = 28; // units a step
constexpr int ARROW_START = 34; // units between two paired cross bombs' centre and their arrows
constexpr int RAY_SPEED = 800;  // units a second, as all below
constexpr int SNOWMAN_SPEED = 2000;
constexpr int MOVE_TO_BOMB_SPEED = 2000;
constexpr int FLIGHT_SPEED = 1700;
constexpr int GIFT_FLIGHT_SPEED = 1600;

// Where flights to and from the top panel begin and end, seen from the board's top edge.
constexpr double PANEL_ROW = -3;
constexpr double COUNTER_COLUMN = 0.5;

} // namespace Measures
