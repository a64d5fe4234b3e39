#pragma once

// Letters from players to the makers, with all that these need to find the game and help.

#include "platform/services/Social.hpp"

#include <utility>

struct SupportRequest {
    std::string title, reason;                             // make the subject
    std::string description;                               // of the problem; empty: the player is asked for it
    std::string deleteText;                                // over what must stay in the letter
    std::vector<std::pair<std::string, std::string>> data; // by name; "Errors" stand apart at the end
};

namespace SupportMail {

// In the phone's mail program, which tells what has become of the letter. Where there is none, the system opens what it has
// for mail, and nobody learns more.
void send(const SupportRequest& request, Object* owner, std::function<void(Outcome)> then);

} // namespace SupportMail
