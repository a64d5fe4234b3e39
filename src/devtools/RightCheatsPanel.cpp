/*
 * Fills the right column of cheat buttons, which open dialogs straight away with made-up or random
 * content, send a test notification and wipe the player. Buttons made through the local helper
 * hide the panel after their action; the others leave it open so that they can be pressed again or
 * do their own work.
 */
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "cloud/CloudManager.hpp"
#include "cloud/ParseDB.hpp"
#include "cloud/PlayerEraseManager.hpp"
#include "devtools/CheatDialogs.hpp"
#include "devtools/CheatPanels.hpp"
#include "devtools/Gallery.hpp"
#include "friends/FbManager.hpp"
#include "friends/FriendsManager.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "settings/PromptDialogs.hpp"
#include "shop/DiamondsDialog.hpp"

using MathUtils::getRandomInt;

void RightCheatsPanel::onMake() {
    CheatView::onMake();
    iteratorX = 2;
    const auto add = [this](const char* caption, std::function<void()> open) {
        // The action is copied into the button, since it runs long after this helper has returned.
        createNewButton(caption, TXT_BLACK, [this, open] {
            open();
            hideCheats();
        });
    };
    createNewButton("clear data", TXT_BLACK, [this] { clearData(); });
    addSeparator();
    add("AwesomeDeal 1-5", [] { openFromGallery("AwesomeDealDialog " + std::to_string(getRandomInt(1, 5))); });
    createNewButton("Starter Packs", TXT_BLACK, [this] {
        openFromGallery("StarterPackDialog " + std::to_string(_starterPackCounter));
        // Goes round 1, 2, 3 and back to 1, so repeated presses show each pack in turn.
        _starterPackCounter = _starterPackCounter % 3 + 1;
    });
    add("Boosters 1-3",
        [] { openFromGallery("BoostersDialog " + std::string(Goods::of(getRandomInt(Bomb1Id, Bomb3Id)).pushName)); });
    createNewButton("Diamonds", TXT_BLACK, [] { openDialog<DiamondsDialog>(); });
    add("ADS REM", [] { openFromGallery("NoAdsDialog"); });
    add("Hurry Up", [] {
        auto& friends = app().get<FriendsManager>();
        // The dialog is about friends who have got further, so three of them are put in first,
        // with 3, 4 and 5 levels done.
        for (const int done : {3, 4, 5}) {
            const std::string id = "test" + std::to_string(done);
            friends.addFriend(
                {.id = id, .playerId = id, .name = "Friend " + std::to_string(done), .maxDoneLevel = done});
            friends.friendsBeatenYouIds.push_back(id);
        }
        openFromGallery("BeatenDialog");
    });
    add("Notific", [] { openFromGallery("PushNotificationsDialog"); });
    add("Update", [] { openDialog<UpdatesDialog>(UpdatesDialog::Update{1, false}); });
    add("OtherDialogs", [] { openDialog<CheatOtherDialogs>(); });
    createNewButton("Notification", TXT_BLACK, [] {
        constexpr int ID = 501;
        Notifications& notifications = *Main::instance().services().notifications;
        // The number is fixed, so a further press cancels the waiting notification and starts the
        // three minutes anew.
        notifications.cancel(ID);
        const std::string text = getText("local_notif_title");
        notifications.schedule({ID, TimeUtils::now() + 3 * TimeUtils::MINUTE, text, text});
    });
}

void RightCheatsPanel::clearData() {
    // The server's records come first, while the player's id is still known here. Someone without
    // an id has nothing to remove there.
    if (const std::string player = app().data().playerId; !player.empty()) {
        auto& db = app().get<ParseDB>();
        db.removeAllDataFromParseClass(&db, "LevelData", {});
        db.removePlayer(&db, player, player, {});
    }
    app().get<FbManager>().logOut();
    app().get<CloudManager>().startAnew();
    // The language is read before the local data is forgotten and set again afterwards, so the
    // maker goes on in the same one.
    const int language = app().data().currLangNum();
    PlayerEraseManager::forgetHere();
    app().data().setCurrLangNum(language);
    app().get<FriendsManager>().clearFriends();
    // Only now, after the wipe, is each good's count brought up to date.
    for (const Good& good : Goods::all()) app().bonusesBank().updateCount(good.id);
    updateScreen();
}
