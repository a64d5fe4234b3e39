/*
 * Declares what a game can ask of a social network and leaves the work to classes that override
 * the pure methods. A login reports through loginEvent to whoever listens, while graph requests
 * and shares hand their result to the answer function passed with the call.
 */
#pragma once

// The social network: login, the graph of friends, and posts.

#include "base/EventSender.hpp"
#include "platform/display/Texture.hpp"

#include <functional>
#include <optional>
#include <string>
#include <vector>

struct SocialToken {
    std::string user;
    std::string text;
    std::vector<std::string> permissions; // those that the player granted
};

enum class Outcome { done, cancelled, failed };

// Starts as failed, so a result that was never filled in can't pass for a login.
struct LoginResult {
    Outcome outcome = Outcome::failed;
    std::string error;
};

// A declaration is enough here: the answer functions take it by reference only.
struct GraphReply; // GraphReply.hpp

class SocialLogin : public Object {
public:
    virtual bool isSupported() const = 0;
    virtual bool isLoggedIn() const = 0;
    virtual std::optional<SocialToken> token() const = 0;
    virtual void logIn(const std::vector<std::string>& permissions) = 0; // loginEvent
    virtual void logOut() = 0;
    virtual void request(Object* owner, const std::string& path, const std::vector<std::string>& fields,
                         std::function<void(const GraphReply&)> answer) = 0;

    EventSender<SocialLogin, LoginResult> loginEvent{this};
};

class Share : public Object {
public:
    virtual bool isSupported() const = 0;
    virtual void link(Object* owner, const std::string& address, std::function<void(Outcome)> answer) = 0;
    virtual void photo(Object* owner, const Pixels& photo, const std::string& hashtag,
                       std::function<void(Outcome)> answer) = 0;
};
