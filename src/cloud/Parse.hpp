#pragma once

// Requests to the makers' server. Without its address in the settings every request fails, as without a connection.

#include "base/Object.hpp"

#include <functional>
#include <nlohmann/json.hpp>

namespace Parse {

using Success = std::function<void(const nlohmann::json& reply)>;
using Failure = std::function<void()>;

bool isReachable(); // there is a server, and a network

// The path below the server's address; a GET carries the parameters in its query, the others in their body. An empty reply
// or one that can't be read is a failure.
void Call(Object* owner, const std::string& path, const std::string& method, const nlohmann::json& params = {},
          Success success = {}, Failure failure = {});

// Asks for what tunes the game from afar. A failure is repeated at once, at most four times in a run.
void RequestConfig();

} // namespace Parse
