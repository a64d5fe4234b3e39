#pragma once

#include "rules/Board.hpp"
#include "rules/RulesPart.hpp"

// Does what Board::cheat() promises.
class BoardCheats : public RulesPart {
public:
    using RulesPart::RulesPart;

    void ask(Board::Cheat what); // the last wish counts

private:
    void actAtRest();
    void win(bool hasFinale);

    Board::Cheat _wish = Board::Cheat::none;
};
