#pragma once

// The phone's services as the game wants them: the device, the connection, and what the player has agreed to.

#include "base/Object.hpp"
#include "services/MobileData.hpp"

#include <functional>
#include <string>

class AlertDialog;
class Record;
class Records;

class RIZizuzuRever : public Object {
public:
    explicit RIZizuzuRever(Records& records);

    bool hasInternetConnection() const; // to the makers' server
    std::string getDeviceID() const;    // empty: unknown
    std::string getDeviceModel() const;

    bool isPPAccepted() const;
    // Asks the player to accept the terms and the privacy policy, one question at a time, until they do: in the system's
    // dialog, or in one of the game's where the system has none.
    void showPPAccept(Object* owner, std::function<void()> onAccept);

    // Remembered apart from the game; whoever changes it calls saveData().
    MobileData& saved() { return _saved; }
    void saveData();
    bool saveDataNow();    // false when the disk refuses
    void clearSavedData(); // as for a new player, who is asked for consent again
    void setRemoteConfig(const std::optional<GeneralConfig>& config); // keeps what counts beyond this run

    const DealConfig* getIAPDealData() const; // null unless it runs, for this player

    // Tells which advertisement has brought a player how far.
    void registerAttributionEvent(const std::string& event, const std::string& value = "");

    // With one button: in the system's dialog, or in one of the game's.
    void showAlert(const std::string& message, const std::string& title);

private:
    void onMake() override;
    void onDestroy() override;
    void startAnew();
    void ask();
    void onAnswer(int button);

    Record& _record;
    MobileData _saved;
    Link<Object> _acceptOwner;
    std::function<void()> _onAccept; // of the last one who asked
    bool _isSystemAsking = false;
    Link<AlertDialog> _question;
};
