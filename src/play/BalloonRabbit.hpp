#pragma once

// Our rabbit in the basket of the near balloon. He watches the game, covers his eyes at the last move and cheers when it
// goes on or is won. While a lesson or the dialog at the end shows him, the basket is empty.

#include "framework/Controller.hpp"
#include "kinora/Movie.hpp"

class GameLocation;

class BalloonRabbit : public Controller {
public:
    explicit BalloonRabbit(GameLocation& level) : _level(level) {}

    void board(Movie* balloon); // null: there is no room for one
    void step() override;
    void giveWay(double seconds); // a notice slides in before him

private:
    enum class Mood { watches, fears, cheers, away };
    void play(const char* from, const char* to);
    void goOn(); // a part has ended

    GameLocation& _level;
    Link<Movie> _balloon;
    Mood _mood = Mood::watches;
};
