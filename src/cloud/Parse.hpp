#pragma once

// Requests to the makers' server. Without its address in the settings nothing is asked, and the game is complete.

#include "base/Object.hpp"

#include <any>
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

namespace Parse {

struct Answer {
    // Makes records of the reply, in a thread: a player's rows are long. Nothing when it lacks what is needed.
    std::function<std::any(const nlohmann::json& reply)> read;
    // Gets them. Nothing: the request has failed, be it on the way or there.
    std::function<void(const std::any& records)> then;
};

bool hasServer();
std::string staticsAddress(); // of files beside the protocol, without a slash at the end
// The server may know of the player: there is one, and the privacy policy is accepted. Until then it only hears of errors
// and is asked for the configuration and the time; everything else fails.
bool isOpen();

// The path below the server's address. A GET carries the parameters in its query, the others in their body.
void Call(Object* owner, const std::string& method, const std::string& path, const nlohmann::json& params,
          Answer answer = {});
void Get(Object* owner, const std::string& className, const nlohmann::json& where, nlohmann::json params,
         Answer answer);
void Post(Object* owner, const std::string& className, const nlohmann::json& fields, Answer answer = {});
void Put(Object* owner, const std::string& className, const std::string& objectId, const nlohmann::json& fields,
         Answer answer = {});
void Batch(Object* owner, const nlohmann::json& requests, Answer answer);
// Calls a function there.
void Code(Object* owner, const std::string& function, const nlohmann::json& params, Answer answer = {});

// Asks for what tunes the game from afar. A failure is repeated at once, at most four times in a run.
void RequestConfig();

} // namespace Parse
