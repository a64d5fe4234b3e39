#pragma once

// What one install and the player's row on the makers' server tell each other, but for diamonds and scores.

#include <nlohmann/json_fwd.hpp>

struct PlayerRecord;

// Takes over what is better there, and answers what the server has to learn.
nlohmann::json mergePlayer(const PlayerRecord& player);
void onPlayerMerged(); // the server has learnt it
