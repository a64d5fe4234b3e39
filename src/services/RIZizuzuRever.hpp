#pragma once

// The phone's services as the game wants them: the device, the connection, and what the player has agreed to.

#include "base/Object.hpp"
#include "services/MobileData.hpp"

#include <functional>
#include <string>

class AlertDialog;
struct Alert;
class Record;
class Records;

class RIZizuzuRever : public Object {
public:
    explicit RIZizuzuRever(Records& records);

    bool hasInternetConnection() const; // to the makers' server
    std::string getDeviceID() const;    // empty: unknown
    std::string getDeviceModel() const;

    bool isPPAccepted() const;
    // A question of the makers, one at a time: in the system's dialog, or in one of the game's where the system has none. It
    // stays, or comes back, until the answer is accepted. Whether one of the game's dialogs has opened.
    bool ask(const Alert& alert, std::function<bool(int button)> answer);
    // By the system's own program. False: it has none for that, and the player has been told.
    bool openPage(const std::string& address);
    bool openStoreForUpdate();
    void openPrivacyPolicy();
    void openTerms();

    // Remembered apart from the game; whoever changes it calls saveData().
    MobileData& saved() { return _saved; }
    void saveData();
    bool saveDataNow();    // false when the disk refuses
    void clearSavedData(); // as for a new player, who is asked for consent again
    void setRemoteConfig(const std::optional<GeneralConfig>& config); // keeps what counts beyond this run
    bool showHiddenIAPs() const; // a store looks through this version: it may open every sale, and isn't asked to rate

    const DealConfig* getIAPDealData() const; // null unless it runs, for this player

    // Tells which advertisement has brought a player how far.
    void registerAttributionEvent(const std::string& event, const std::string& value = "");

    // With one button: in the system's dialog, or in one of the game's.
    void showAlert(const std::string& message, const std::string& title);

private:
    void onMake() override;
    void onDestroy() override;
    void startTimes();

    Record& _record;
    MobileData _saved;
    bool _isSystemAsking = false;
    Link<AlertDialog> _question;
};
