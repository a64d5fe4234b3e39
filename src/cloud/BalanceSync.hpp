#pragma once

// The balance of diamonds, here and on the makers' server. The server's counts; what was granted and spent here, and hasn't
// arrived there yet, is added and taken off. When it isn't known whether it has arrived, the player has the benefit.

#include "base/Object.hpp"

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

struct PlayerRecord;

class BalanceSync : public Object {
public:
    // What the server doesn't know of. It is forgotten once that has arrived.
    struct Owed {
        int granted, spent;
        explicit operator bool() const { return granted || spent; }
    };
    static Owed owed();
    static void forget(Owed arrived);

    void merge(const PlayerRecord& player);
    // The player stays behind: what was granted and spent here until now is settled there.
    void settle(const PlayerRecord& player, std::function<void(bool hasSucceeded)> then);
    // Another player goes on here. Granted diamonds that belong to no account come along.
    static void bringAlong();
    // Tells the server, with other fields of the player's row. Without anything to tell it succeeds at once.
    void send(nlohmann::json fields, std::function<void(bool hasSucceeded)> then);

private:
    std::string _updatedAt; // of the player's row, as far as is known
};
