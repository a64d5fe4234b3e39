#pragma once

// The picture of moves to be added: a life ring with their number. It hangs in the offer until it's bought, then
// ContinueEffect lets it fly to the moves counter.

#include "framework/View.hpp"

class AdditionalMovesEffect : public View {
public:
    explicit AdditionalMovesEffect(int moves) : _moves(moves) {}

private:
    void onMake() override;

    int _moves;
};
