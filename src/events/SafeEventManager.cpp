#include "events/SafeEventManager.hpp"

#include "app/Application.hpp"
#include "app/Offered.hpp"
#include "base/MathUtils.hpp"
#include "player/AppData.hpp"
#include "store/IAPItemData.hpp"
#include "store/PurchaseManager.hpp"

#include <ctime>

using MathUtils::getRandomInt;

namespace {

constexpr int AVAILABLE_FROM_LEVEL = 50;
constexpr Date SAFE_TIME = 7LL * TimeUtils::DAY;

Date firstWeek() { // a Wednesday, at midnight of the device
    std::tm start{.tm_mday = 19, .tm_mon = 8, .tm_year = 2018 - 1900, .tm_isdst = -1};
    return Date(std::mktime(&start)) * 1000;
}

} // namespace

void SafeEventManager::onMake() {
    app().get<PurchaseManager>().itemPurchasedEvent.addListener(this,
                                                                [this](PurchaseManager*, const BoughtProduct& bought) {
                                                                    if (bought.item.id == SAFE_IAP_ID) onBought();
                                                                });
}

bool SafeEventManager::IsEventReady() const {
    return Offered::purchases() && app().data().maxDoneLevel >= AVAILABLE_FROM_LEVEL;
}

bool SafeEventManager::defineSafeState() {
    AppData& data = app().data();
    if (!data.seenEmptySafe)
        data.seenEmptySafe = true;
    else if (!data.seenHalfSafe && data.diamondsInSafe() >= MIDDLE_DIAMONDS_IN_SAFE)
        data.seenHalfSafe = true;
    else if (data.diamondsInSafe() >= MAX_DIAMONDS_IN_SAFE &&
             std::abs(TimeUtils::getDaysBetween(data.seenFullSafeData, TimeUtils::now())) > 1)
        data.seenFullSafeData = TimeUtils::now();
    else
        return false;
    data.write();
    return true;
}

Date SafeEventManager::timeLeft() const {
    return SAFE_TIME - (TimeUtils::now() - firstWeek()) % SAFE_TIME;
}

int SafeEventManager::getDiamondsForWin(int leftMoves, bool isHardLevel, bool hasLesson) const {
    constexpr int SOME = 5, MANY = 10; // moves
    constexpr struct Range {
        int from, to;
    } USUAL[] = {{5, 6}, {7, 9}, {10, 10}}, HARD[] = {{7, 9}, {10, 12}, {13, 13}};
    const int row = leftMoves >= MANY ? 2 : leftMoves >= SOME ? 1 : 0;
    const Range range = hasLesson ? Range{1, 1} : isHardLevel ? HARD[row] : USUAL[row];
    return std::min(getRandomInt(range.from, range.to), MAX_DIAMONDS_IN_SAFE - app().data().diamondsInSafe());
}

void SafeEventManager::addDiamonds(int count) {
    app().data().setDiamondsInSafe(app().data().diamondsInSafe() + count);
    app().data().write();
}

// Saved with the purchase.
void SafeEventManager::onBought() {
    AppData& data = app().data();
    data.setDiamondsInSafe(0);
    data.seenEmptySafe = true;
    data.seenHalfSafe = false;
    data.seenFullSafeData = TimeUtils::NEVER;
}
