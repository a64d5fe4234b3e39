#pragma once

// The one door for diamonds and boosters: whoever gives, uses or spends them comes through here, and saving, the counters on
// screen, the makers' server and their statistics follow by themselves.
//
//     app().bonusesBank().grant({{DiamondId, 18}}, {Economy::GOT, Economy::LEVEL_MAP});
//     app().bonusesBank().spend({.diamonds = 9, .item = Economy::CONTINUE, .place = Economy::PREDEFEAT}, this,
//                               [this](BonusesBank::Answer answer) { … });

#include "base/EventSender.hpp"
#include "player/Goods.hpp"

#include <functional>

class AppData;

// Numbers of the makers' statistics.
namespace Economy {
enum Action { UNTOLD, SPENT, BOUGHT, GOT };
enum Item { // besides those of Goods
    NOTHING = 0,
    DIAMONDS = 11,
    LIVES = 31,
    SPEED_UP,
    KEY,
    MOVES = 41,
    BUILD_CHEST = 50,
    CONTINUE = 81,
    STORY_PACK = 101
};
enum Place {
    INLEVEL = 1,
    LEVEL_MAP,
    PREDEFEAT,
    DAILYBONUS = 6,
    PRELEVEL_MAP = 13,
    CHEST_DIALOG = 15,
    SAFE,
    STORY_SALE,
    OFFER_DIALOG,
    DEAL_DIALOG,
    BUILD_LIVES = 41,
    BUILD_PREDEFEAT,
    BUILD_INLEVEL,
    BUILD_MAP
};

struct Entry {
    int action;
    int item, count;
    int place;
    int boughtItem = NOTHING, boughtCount = 0; // what diamonds were spent on
};
} // namespace Economy

class GameBlock;

class BonusesBank : public Object {
public:
    explicit BonusesBank(AppData& data) : _data(data) {}

    int diamondCount() const;
    int count(int good) const;
    int getAllBombCount() const; // without the mitten

    // In the player's hands and on disk at once. Counters on screen may wait until the picture of it has landed, and then
    // ask for updateCount().
    struct Source {
        int action; // UNTOLD: the statistics don't hear of it
        int place = Economy::INLEVEL;
    };
    void grant(const Rewards& rewards, Source source, bool updatesCounters = true);
    // What comes out of one chest or pack is one thing to the statistics. The counters wait.
    void grantPack(const Rewards& rewards, const Economy::Entry& row);

    // Diamonds go and goods come in one step, after the balance has been compared with that of the makers' server. Until then,
    // at most 15 s, nothing can be touched. One purchase at a time: another one is refused while the first waits.
    struct Purchase {
        int diamonds;
        Rewards goods = {};
        int item = Economy::NOTHING; // what it is for the statistics, when it's no good
        int itemCount = 1;
        int place = Economy::INLEVEL;
    };
    enum class Answer { paid, tooFewDiamonds, noConnection };
    void spend(Purchase purchase, Object* owner, std::function<void(Answer)> then);
    bool isSpending() const { return bool(_question); }

    void use(int booster); // one of them

    void updateCount(int good); // tells the counters

    // Only for the merge with the server
    void setDiamondCount(int count);
    void setCount(int booster, int count);
    int extraDiamondCount() const; // granted here since the server last heard of it

    EventSender<BonusesBank, int> EventBombsChanged{this}; // the booster
    EventSender<BonusesBank> diamondChanged{this};
    EventSender<BonusesBank> decreasingDiamondEvent{this};       // before the balance drops
    EventSender<BonusesBank, Economy::Entry> economyEvent{this}; // for the statistics
    EventSender<BonusesBank> diamondsOwedEvent{this};            // granted or spent: the server has to hear of it

private:
    void onDestroy() override { _question.reset(); }
    void add(const Rewards& rewards);
    void pay(const Purchase& purchase);

    AppData& _data;
    struct Question : Object {}; // to the server, with its time-out
    Owned<Question> _question;
    Owned<GameBlock> _block; // until it answers
};
