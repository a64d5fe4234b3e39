#pragma once

// When the player is asked how the game pleases them, and what follows from the answer: some are never asked again.

#include "base/Object.hpp"

#include <string>

class RateUsManager : public Object {
public:
    bool canShowRateDialog(); // after a won level
    void dialogShowed();
    void showNative(); // the player likes the game: the system asks for a rating in the store
    void showedSupportDialog();

private:
    void onMake() override;
    void setNewState(const std::string& state);
};
