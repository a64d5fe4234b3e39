#pragma once

// Many want to greet the player on the map. This knows who comes when, so that they appear one at a time and always in the
// same order.

#include "framework/Controller.hpp"
#include "screens/LevelPackInitVO.hpp"

#include <map>
#include <optional>

class Dialog;
class LevelPack;
struct IAPData;

class LevelPackDialogPriorityResolver : public Controller {
public:
    LevelPackDialogPriorityResolver(LevelPack& map, const LevelPackInitVO& arrival) : _map(map), _arrival(arrival) {}

    void showDefaultDialogs();       // they wait until one of the next two is called
    void showDialogsWithoutMoving(); // the map is in full view
    void showDialogAfterEndMove();   // the player's face has arrived at the next level
    void onReturn();                 // from the background

    // Made when its turn comes; a second one replaces the first that still waits.
    void addDialogToQueue(std::function<Owned<Dialog>()> makeDialog);

private:
    // In the order in which they come, each below its heading. Whoever has something to show joins in onMake().
    enum class Entry {
        ARRIVED, // always
        privacy,
        forceUpdate,
        awesomeOffer,
        specialOffer,
        smartDailyBonus,
        fbLogOut,
        fbLoginSuccess,
        chestEventAfterLevel,
        AT_REST, // nothing moves any more
        levelUpOpenChest,
        levelUpFindKey,
        finalLevel,
        CAN_WAIT, // one of these a visit, and none when anybody else has spoken. The player came to play
        levelUpKeyLost,
        levelUpWelcome,
        buildEventFarewell,
        buildEventUpgradeFinished,
        chestEventMain,
        buildEventWelcome, // the only one that comes again and again
        storySale,
        pot,
        pushNotification,
        rateUs,
        WALKED, // to the next level
        facebook,
        preLevel,
        END
    };

    void onMake() override;
    void join(Entry entry, std::function<bool()> show); // answers whether it has opened a dialog
    bool open(Owned<Dialog> dialog);
    bool openSale(const std::optional<IAPData>& sale);
    void queue(Entry first, Entry last);
    bool isPlayingOn() const; // coming from a won level, or from an event's
    bool showCustomDialog();

    LevelPack& _map;
    const LevelPackInitVO _arrival;
    std::map<Entry, Action<bool>> _entries;
    bool _hasSpoken = false; // one of them, on this visit
    std::function<Owned<Dialog>()> _makeCustomDialog;
};
