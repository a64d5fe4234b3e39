#pragma once

// The player's account in the social network. It brings friends to the map, and carries the progress to other phones.

#include "base/EventSender.hpp"
#include "platform/display/Texture.hpp"
#include "player/Goods.hpp"

class GameBlock;
struct LoginResult;

class FbManager : public Object {
public:
    static constexpr Reward REWARD{DiamondId, 18}; // for the first connection

    bool isSupported() const; // else all that only leads to the network is hidden
    bool canConnect() const;  // it is there, and the player isn't

    void resume(); // in the menu: goes on with the account, unless the player has ended that over there
    // The player has pressed a button for it; its place is for the makers' statistics.
    void connectFacebook(const std::string& location = "");
    void logOut();
    void saveAndLogOut(); // when the makers' server knows the balance

    bool canShare() const;
    void postToFacebookWall(); // the game's address, also by a button

    const TextureRef& profilePicture() const { return _profilePicture; } // null: none so far

    bool isRewardDue() const;
    void showFBLoginSuccessDialog(); // with the reward, the first time
    void showFBSuccessLogOutHandler();

    EventSender<FbManager> facebookConnectedEvent{this};
    EventSender<FbManager> facebookLogoutEvent{this};
    EventSender<FbManager> profilePictureLoadedEvent{this};

private:
    void onMake() override;
    void onLogin(const LoginResult& result);
    void onFailed();
    void requestProfile();
    void requestProfilePicture();
    void checkAccount();
    void logOutWithinGame();
    void logOutWithinFacebook();
    void announce(EventSender<FbManager> FbManager::*event); // once the player sees the game

    Owned<Object> _session;  // owns what is asked for the account
    Owned<GameBlock> _block; // while the network or the server is asked
    TextureRef _profilePicture;
    std::string _location;
    bool _isConnecting = false;
};
