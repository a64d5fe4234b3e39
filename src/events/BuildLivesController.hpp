#pragma once

// How lives of the garden come back before their time: one for an advertisement a day, all for diamonds.

#include "framework/Controller.hpp"
#include "player/BonusesBank.hpp"

class BuildEventManager;

class BuildLivesController : public Controller {
public:
    explicit BuildLivesController(BuildEventManager& manager) : _manager(manager) {}

    bool isAdsAvailable();
    // The life is the player's once it has been watched, also when whoever offered it has gone by then.
    void watchAdForLive(Object* owner, std::function<void(bool isWatched)> then);
    void buyLivesForDiamonds(Object* owner, std::function<void(BonusesBank::Answer)> then);

private:
    void onMake() override;
    void onWatched();
    void answer(bool isWatched);

    BuildEventManager& _manager;
    Link<Object> _asker;
    std::function<void(bool)> _answer;
};
