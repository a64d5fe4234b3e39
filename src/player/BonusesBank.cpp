/*
 * Changes the balances in AppData and tells the rest of the game about it. add() only alters
 * numbers; grant(), grantPack() and pay() call it, ask for a write and then dispatch their events,
 * so listeners already read the new balances. Spending takes two phases: spend() blocks the screen
 * and has the cloud compare diamonds, and the answer or the time-out decides whether pay() runs.
 * While _question exists a purchase is pending.
 */
#include "player/BonusesBank.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "cloud/CloudManager.hpp"
#include "player/AppData.hpp"
#include "screens/GameBlocker.hpp"
#include "screens/ScreenManager.hpp"
#include "ui/InfoDialogs.hpp"

#include <limits>

namespace {

constexpr double LONGEST_WAIT = 15; // seconds for the server

// Adds in 64 bits, since two ints could overflow: 2147483000 + 1000 gives 2147483647. Only the
// upper end is held.
int sum(int a, int b) { // a full purse stays full
    return int(std::min<std::int64_t>(std::int64_t(a) + b, std::numeric_limits<int>::max()));
}

} // namespace

int BonusesBank::diamondCount() const {
    return _data.diamondCount;
}
int BonusesBank::count(int good) const {
    return _data.*Goods::of(good).count;
}
int BonusesBank::getAllBombCount() const {
    return _data.bomb1Count + _data.bomb2Count + _data.bomb3Count;
}

void BonusesBank::add(const Rewards& rewards) {
    for (const auto& [good, count] : rewards) {
        // Zero and negative counts are passed over, so a reward can't take anything away.
        if (count <= 0) continue;
        int& owned = _data.*Goods::of(good).count;
        owned = sum(owned, count);
        if (good != DiamondId) continue;
        _data.extraDiamondCount = sum(_data.extraDiamondCount, count);
        // -1 means unknown and has to stay so: adding 18 to it would make a false 17.
        if (_data.ownDiamondCount >= 0) _data.ownDiamondCount = sum(_data.ownDiamondCount, count);
    }
}

void BonusesBank::grant(const Rewards& rewards, Source source, bool updatesCounters) {
    add(rewards);
    _data.write();
    for (const auto& [good, count] : rewards) {
        // The same test as in add(), so what wasn't added isn't announced either.
        if (count <= 0) continue;
        if (updatesCounters) updateCount(good);
        if (source.action != Economy::UNTOLD)
            economyEvent.dispatch({source.action, Goods::of(good).economyItem, count, source.place});
        if (good == DiamondId) diamondsOwedEvent.dispatch();
    }
}

void BonusesBank::grantPack(const Rewards& rewards, const Economy::Entry& row) {
    add(rewards);
    _data.write();
    economyEvent.dispatch(row);
    for (const Reward& reward : rewards)
        if (reward.good == DiamondId) diamondsOwedEvent.dispatch();
}

void BonusesBank::spend(Purchase purchase, Object* owner, std::function<void(Answer)> then) {
    // A refused call doesn't run then(), so a caller that waits for an answer should look at
    // isSpending() first.
    if (_question) return;
    _question = make<Question>();
    _block = app().get<GameBlocker>().createBlock(false);
    // Runs for the server's answer and for the time-out alike. Question and block are let go
    // before then() is called, so then() may start the next purchase.
    const auto onAnswer = [=, this, owner = Link<Object>(owner)](bool isMerged) {
        _question.reset();
        _block.reset();
        if (!owner) return; // whoever wanted it has gone: nothing is paid
        if (!isMerged) {
            if (Screen* screen = app().screens().currentScreen()) screen->addDialog(makeNoInternetDialog());
            return then(Answer::noConnection);
        }
        // Compared only now, because the merge may have changed the balance since spend() was
        // called. An exact sum is enough: 9 diamonds pay a price of 9.
        if (_data.diamondCount < purchase.diamonds) return then(Answer::tooFewDiamonds);
        pay(purchase);
        then(Answer::paid);
    };
    Main::instance().clock().call(_question.get(), LONGEST_WAIT, [onAnswer] { onAnswer(false); });
    app().get<CloudManager>().syncDiamonds(_question.get(), onAnswer);
}

// The caller has checked the balance. Goods and price change before the one write(), so neither is
// saved without the other. With 30 diamonds and a price of 9, 21 remain and spentDiamondCount
// grows by 9.
void BonusesBank::pay(const Purchase& purchase) {
    add(purchase.goods);
    setDiamondCount(_data.diamondCount - purchase.diamonds);
    _data.spentDiamondCount = sum(_data.spentDiamondCount, purchase.diamonds);
    _data.write();
    for (const Reward& reward : purchase.goods) updateCount(reward.good);
    Economy::Entry entry{Economy::SPENT, Economy::DIAMONDS, purchase.diamonds,
                         purchase.place, purchase.item,     purchase.itemCount};
    // An entry has room for one bought good, so the first stands for the purchase.
    if (!purchase.goods.empty()) {
        entry.boughtItem = Goods::of(purchase.goods[0].good).economyItem;
        entry.boughtCount = purchase.goods[0].count;
    }
    economyEvent.dispatch(entry);
    diamondsOwedEvent.dispatch();
}

void BonusesBank::use(int booster) {
    int& owned = _data.*Goods::of(booster).count;
    owned = std::max(owned - 1, 0); // the makers may have taken it out of the hand
    _data.write();
}

void BonusesBank::updateCount(int good) {
    if (good == DiamondId)
        diamondChanged.dispatch();
    else
        EventBombsChanged.dispatch(good);
}

// Doesn't save: pay() writes afterwards, and other callers have to do it themselves.
void BonusesBank::setDiamondCount(int count) {
    if (_data.diamondCount > count) decreasingDiamondEvent.dispatch();
    _data.diamondCount = count;
    // With 20 own diamonds, a fall from 30 to 21 leaves them at 20, a fall to 12 makes them 12. An
    // unknown -1 stays, as the other side is never below 0.
    _data.ownDiamondCount = std::min(_data.ownDiamondCount, std::max(count, 0)); // those of a new game are spent first
    diamondChanged.dispatch();
}
int BonusesBank::extraDiamondCount() const {
    return _data.extraDiamondCount;
}
void BonusesBank::setCount(int booster, int count) {
    _data.*Goods::of(booster).count = count;
    updateCount(booster);
}
