#pragma once

// How the phone's services answer when a program plays the game instead of a person. Each is an object of named answers;
// what it leaves out succeeds, so {} is a service that works. Without a script a service refuses, as on a phone that
// lacks it.
//
//     dialogs        {}: the system has alerts of its own; without it the game draws them
//     store          "buy": purchased, cancelled, failed, owned, refused, or later: paid, but told only when the store is
//                    given its next answers; "products": {id: price}, all when left out; "price": how they are written,
//                    "# zł"; "held": what was paid and never finished, each a product or {"id", "product"}; "finish":
//                    false when it can't
//     ads            "fullscreen": false for none; "video": rewarded, closed, failed or none; "banner": false for none;
//                    "wait": what comes only after the next script (loaded, opened, shown, rewarded, closed)
//     rater          shows itself as an alert with the buttons rate, later, decline
//     notifications  "permission": undecided, granted or denied; "ask": what the player says when asked
//     push           the same, and "token"; "select": a message that the player opens now
//     social         "login": done, cancelled or failed; "user"; "loggedIn": true; "graph": {path: reply}
//     share, mail    "outcome": done, cancelled or failed
//     attribution    "valid": false when purchases turn out to be false, null when nobody answers
//     crash          "name", "reason", "text" and "date" of the last run's crash

#include "base/History.hpp"
#include "platform/services/Services.hpp"

#include <nlohmann/json.hpp>

class Script : public Object {
public:
    void set(const std::string& service, nlohmann::json answers); // null: it refuses again; throws for an unknown name
    const nlohmann::json& answers(const std::string& service) const; // null: none

    struct OpenAlert {
        Link<Object> owner;
        Alert alert;
        std::function<void(int)> answer;
    };
    const std::vector<OpenAlert>& alerts() const { return _alerts; } // the first one lies on top
    void answer(int button); // of the top alert, from 0; throws when there is none

    // What the game asked of the services since the last call: {"service", "call", …}.
    std::vector<nlohmann::json> takeCalls() { return _calls.take(); }

    EventSender<Script, std::string> changedEvent{this}; // a service got other answers

    void add(OpenAlert alert) { _alerts.push_back(std::move(alert)); }
    void note(nlohmann::json call) { _calls.add(std::move(call)); }

private:
    std::map<std::string, nlohmann::json> _answers;
    std::vector<OpenAlert> _alerts;
    History<nlohmann::json> _calls;
};

// Every service as the script wants it. Without a script all refuse.
Services scriptedServices(Inbox& inbox, Records& records, Script* script);
