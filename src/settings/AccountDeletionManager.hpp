#pragma once

// A player who wants to leave is asked twice, may come back for fifteen days, and is then forgotten, here and on the makers'
// server. It lives as long as the game, since its questions outlive the dialog that they come from.

#include "cloud/ParseDB.hpp"
#include "framework/Controller.hpp"
#include "settings/AccountDeletionDialogs.hpp"

class GameBlock;
class PlayerEraseManager;

class AccountDeletionManager : public Controller {
public:
    void askForDeletion(); // the player has pressed the button for it
    bool isRequested() const;
    // In the menu: carries out what is due, or asks whether the player has changed their mind. Whether there is a request.
    bool resume();
    bool accountDeleted() const { return _accountDeleted; } // in this run, which ends with it

private:
    using Step = void (AccountDeletionManager::*)();

    void onMake() override;
    void onDestroy() override;
    void ask(const AccountDeletionInfoDialog::Content& question, Step onAction, Step onCancel = nullptr);
    void askAgain();
    void decide();
    void sendDeletionRequest();
    void discardDeletionRequest();
    void deleteAccountCompletely();
    void tellServer(const std::string& rowId, ParseDB::DeletionState state, std::function<void(bool)> then);
    void endAfter(Owned<Dialog> lastWords);
    void quit();

    Owned<PlayerEraseManager> _eraser;
    Owned<GameBlock> _block; // while the server is asked
    Link<DelayedCall> _wait; // for the server's time
    bool _accountDeleted = false;
};
