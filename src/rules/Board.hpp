#pragma once

#include "rules/BoardOptions.hpp"
#include "rules/BoardState.hpp"

#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

class BoardLog;
class BoardShow;
struct Rules;

// One running level: plays the whole game as plain data, a step of 1/60 s at a time, and tells every
// BoardShow about it, in their order.
// The same level, seed, touches and steps give the same game.
// The constructor already tells of the start tiles; ground, snow and gifts stand in state().
class Board {
public:
    Board(LevelData level, std::uint64_t seed, std::vector<BoardShow*> shows = {}, BoardOptions options = {});
    ~Board();

    void step();
    const BoardState& state() const;
    Phase phase() const;
    int now() const;       // steps so far
    bool isAtRest() const; // nothing on the board is under way or due; flights to the panel may be
    std::vector<std::string> getActionNames() const;
    std::vector<std::pair<Cell, Cell>> getSwaps() const;

    // Touches. They are ignored while the board is busy or the level has ended; but a finger that is still down when
    // the board comes to rest counts from then on.
    void press(Cell cell);            // a cell without a tile counts as a touch beside the board
    void swipe(Direction direction);  // from the pressed cell; once in a touch
    void release(bool counts = true); // false: nobody has lifted the finger, the touch was taken away
    bool isTouched() const { return _isTouched; }
    void swap(Cell from, Cell to);

    // Boosters 1 to 4: bomb, cross bomb, colour bomb, mitten. The next press uses the one in the hand.
    bool takeBooster(int booster);
    void giveBackBooster();

    void setTip(TipRule tip);
    void setHintTime(int seconds); // -1: no hints

    // The end of a level
    void skip();                                       // a tap on the greeting, or while moves become bombs
    void startFinale();                                // after the overlay that BoardOptions announced
    void continueLevel(std::array<int, 3> bombs = {}); // once it's offered: five bought moves, and bombs of each kind
    void addExtraMove();                               // won by an advert before the level
    void giveUp();

    // For the makers: brings the level to any of its ends, at any moment. What can't be now comes when the board is at rest;
    // a level that has ended by then stays as it is.
    enum class Cheat { none, win, winThreeStars, startFinale, lose, useUpMoves, reshuffle };
    void cheat(Cheat what);

    void setLog(BoardLog* log);

private:
    bool acceptsTouches() const;
    void pressAgain();

    std::unique_ptr<Rules> _rules;
    Cell _lastTileCoordinates; // pressed last; none after a swipe
    Cell _earlyPress;          // while the board was busy, by a finger that is still down
    bool _isTouched = false;
};
