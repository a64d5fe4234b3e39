#pragma once

// The one place that reads and changes the player's diamonds and boosters, and tells the counters on screen.
// The counts live in the save data: a change is kept by its next write().

#include "base/EventSender.hpp"

class AppData;
struct OneChestData;

class BonusesBank : public Object {
public:
    enum BoosterId { Bomb1Id = 1, Bomb2Id, Bomb3Id, MittenId }; // bomb, cross bomb, colour bomb, mitten

    explicit BonusesBank(AppData& data) : _data(data) {}

    int diamondCount() const;
    void setDiamondCount(int count); // a grant also adds to extraDiamondCount
    int extraDiamondCount() const;   // granted here since the cloud last heard of it
    void setExtraDiamondCount(int count);

    // Changing a booster says nothing by itself: call updateBombCount when the counters should follow.
    int count(int boosterId) const;
    void setCount(int boosterId, int count);
    int getAllBombCount() const; // without the mitten

    void updateBombCount(int boosterId) { EventBombsChanged.dispatch(boosterId); }
    void updateDiamondsCount() { diamondChanged.dispatch(); }
    void addBoostersByConfig(const OneChestData& prize); // the contents of a chest, silently

    EventSender<BonusesBank, int> EventBombsChanged{this}; // the booster
    EventSender<BonusesBank> diamondChanged{this};
    EventSender<BonusesBank> decreasingDiamondEvent{this}; // before the balance drops

private:
    AppData& _data;
};
