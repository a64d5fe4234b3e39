#pragma once

#include <nlohmann/json.hpp>
#include <string>

// What the social network answers to a question of the game.
struct GraphReply {
    nlohmann::json data; // null when it failed
    int code = 0;        // of the error
    std::string error;
};
