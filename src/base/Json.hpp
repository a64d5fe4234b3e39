#pragma once

// JSON from outside: a stored record, the reply of a server.

#include <nlohmann/json_fwd.hpp>
#include <string_view>

// Discarded when it is none, or so deeply nested that whoever walks through it would run out of stack.
nlohmann::json readJson(std::string_view text);
