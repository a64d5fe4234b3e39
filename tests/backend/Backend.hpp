#pragma once

// Stands in for the makers' server: speaks its protocol, as strictly as that does, and keeps its rows in memory. Every
// request is written down. Requests fail, wait or get lost on demand.

#include "devtools/Server.hpp"

#include <filesystem>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>

class Backend {
public:
    using Json = nlohmann::json;

    struct Options {
        int port = 0;                // any free one
        std::string key;             // of the game; empty: any but none
        std::filesystem::path log;   // a line of JSON for each request
        std::filesystem::path files; // served beside the protocol: levels.xml, pictures; config.json tunes the game
    };
    explicit Backend(Options options);
    Backend() : Backend(Options{}) {}

    std::string url; // with the path of the protocol

    // What is kept, the oldest row first. An added one gives its objectId. A null takes a field away.
    std::vector<Json> rows(const std::string& name) const;
    std::string add(const std::string& name, const Json& fields);
    void change(const std::string& name, const std::string& id, const Json& fields);
    void remove(const std::string& name, const std::string& id);

    void setConfig(const Json& params); // what the game is tuned with
    void setTime(std::int64_t now);     // milliseconds since 1970; it goes on from there
    void setGDPR(bool isInside);

    // The next requests whose method and path begin so: "PUT classes/Player". Before it is carried out: "fail", "refuse",
    // "hang up". Carried out, but the game doesn't learn it: "lose", "garble", "empty". "late 0.5" answers after seconds.
    void trouble(const std::string& what, const std::string& kind, int times = 1);
    void endTroubles();

    std::vector<Json> requests(const std::string& what = "") const; // method, path, query, body; since takeRequests()
    void takeRequests();
    std::vector<std::string> refused() const; // why, of requests against the protocol

private:
    struct Refusal : std::runtime_error {
        Refusal(int httpStatus, int number, const std::string& message)
            : std::runtime_error(message), status(httpStatus), code(number) {}
        int status, code; // code 0: no part of the protocol
    };
    struct Trouble {
        std::string what, kind;
        int times;
    };

    std::string answer(const std::string& request);
    std::string carryOut(const std::string& method, const std::string& path, const Json& query, const Json& body);
    Json create(const std::string& name, const Json& fields);
    Json update(const std::string& name, const std::string& id, const Json& fields);
    Json find(const std::string& name, const Json& query) const;
    Json runBatch(const Json& body);
    Json call(const std::string& function, const Json& parameters);
    void check(const std::string& name, const Json& fields) const;
    Json* row(const std::string& name, const std::string& id);
    std::string serveFile(const std::string& path, const Json& query) const;
    std::string now();

    const Options _options;
    mutable std::recursive_mutex _mutex;
    std::map<std::string, std::vector<Json>> _rows;
    std::vector<Json> _requests;
    std::vector<std::string> _refused;
    std::vector<Trouble> _troubles;
    Json _config = Json::object();
    bool _isGDPR = false;
    std::int64_t _ahead = 0;   // of this machine's clock
    std::int64_t _written = 0; // time of the last change: no two are the same
    int _ids = 0;
    std::ofstream _log;
    std::unique_ptr<Server> _server;
};
