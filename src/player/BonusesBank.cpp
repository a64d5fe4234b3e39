#include "player/BonusesBank.hpp"

#include "events/OneChestData.hpp"
#include "player/AppData.hpp"

#include <stdexcept>

namespace {
int AppData::*memberOf(int boosterId) {
    constexpr int AppData::*MEMBERS[] = {&AppData::bomb1Count, &AppData::bomb2Count, &AppData::bomb3Count,
                                         &AppData::mittenCount};
    if (boosterId < BonusesBank::Bomb1Id || boosterId > BonusesBank::MittenId)
        throw std::out_of_range("no booster " + std::to_string(boosterId));
    return MEMBERS[boosterId - 1];
}
} // namespace

int BonusesBank::diamondCount() const {
    return _data.diamondCount;
}

void BonusesBank::setDiamondCount(int count) {
    if (_data.diamondCount > count) decreasingDiamondEvent.dispatch();
    _data.diamondCount = count;
    diamondChanged.dispatch();
}

int BonusesBank::extraDiamondCount() const {
    return _data.extraDiamondCount;
}
void BonusesBank::setExtraDiamondCount(int count) {
    _data.extraDiamondCount = count;
}

int BonusesBank::count(int boosterId) const {
    return _data.*memberOf(boosterId);
}
void BonusesBank::setCount(int boosterId, int count) {
    _data.*memberOf(boosterId) = count;
}
int BonusesBank::getAllBombCount() const {
    return _data.bomb1Count + _data.bomb2Count + _data.bomb3Count;
}

void BonusesBank::addBoostersByConfig(const OneChestData& prize) {
    _data.bomb1Count += std::max(0, prize.bomb1);
    _data.bomb2Count += std::max(0, prize.bomb2);
    _data.bomb3Count += std::max(0, prize.bomb3);
    _data.mittenCount += std::max(0, prize.mitten);
    _data.diamondCount += std::max(0, prize.diamonds);
    _data.extraDiamondCount += std::max(0, prize.diamonds);
}
