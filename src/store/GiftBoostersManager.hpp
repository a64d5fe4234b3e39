#pragma once

// Shows the player what the makers have given. The gifts are in their hands already; the dialogs wait for the menu or the map,
// one after the other. A newer gift takes the place of one that still waits there.

#include "base/Object.hpp"
#include "player/Goods.hpp"

#include <optional>
#include <string>

class Dialog;

class GiftBoostersManager : public Object {
public:
    void setGiftFromPush(const std::string& rewardName, int amount); // into the player's hands; unknown ones are none
    void rewardUserWithBonus(const Rewards& gifts, std::optional<std::string> message = {});

private:
    void onMake() override;
    void showNext();

    Rewards _gifts; // not yet shown
    Link<Dialog> _shown;
    std::optional<std::string> _message;
};
