#pragma once

// Requests to servers. They move along with the game's steps; a reply comes at the start of a later step, and never to
// an owner that is gone: with it the request ends.
//
//     http.get(this, url, [this](const Reply& reply) { if (reply.arrived()) read(reply.body); });

#include "base/History.hpp"
#include "platform/net/Network.hpp"
#include "platform/services/Inbox.hpp"

#include <any>
#include <memory>
#include <string>
#include <utility>
#include <vector>

struct Request {
    std::string method = "GET";
    std::string url; // http or https; certificates are checked
    std::string body;
    std::vector<std::pair<std::string, std::string>> headers;
    double idleTimeout = 10;                               // seconds without a byte
    double totalTimeout = 120;                             // seconds
    size_t largestReply = 8 * 1024 * 1024;                 // bytes; enough for pictures and files of levels
    std::function<std::any(const std::string& body)> read; // by a thread: a long reply mustn't hold up the picture
};

struct Reply {
    int status = 0; // what the server said, also 404 and the like; 0: it never answered
    std::string body;
    std::string error; // why no reply arrived
    std::any content;  // what the request's read() has made of it

    bool arrived() const { return error.empty(); }
    bool ok() const { return arrived() && status >= 200 && status < 300; }
};

std::string escapeUrl(const std::string& text); // for a part of an address

class Http : public Object {
public:
    using Answer = std::function<void(const Reply&)>;
    using Headers = std::vector<std::pair<std::string, std::string>>;

    Http(Inbox& inbox, Network& network);

    void send(Object* owner, Request request, Answer answer);
    void get(Object* owner, std::string url, Answer answer, Headers headers = {});
    void post(Object* owner, std::string url, std::string body, Answer answer, Headers headers = {});
    void put(Object* owner, std::string url, std::string body, Answer answer, Headers headers = {});
    void remove(Object* owner, std::string url, Answer answer, Headers headers = {}); // DELETE

    void step(); // before the inbox delivers
    // For the driver, whose game time stands still while a request is out.
    bool isBusy() const;
    void wait(double seconds); // steps, and waits at most so long for the next that has something to do
    std::vector<Request> takeRequests() { return _sent.take(); }
    // Replies to requests with all these words in method and address wait, until they are let go.
    void hold(const std::string& words) { _heldWords.push_back(words); }
    bool letGo(const std::string& words = ""); // empty: all. Whether some had waited

private:
    struct Transfer;
    ~Http() override;
    void onDestroy() override;
    void finish(Transfer& transfer, std::string error);
    bool isHeld(const Request& request) const;

    Inbox& _inbox;
    Network& _network;
    void* _multi = nullptr;
    std::vector<std::unique_ptr<Transfer>> _transfers;
    struct Held {
        Link<Object> owner;
        Request request;
        std::function<void()> tell;
    };
    std::vector<Held> _held;
    std::vector<std::string> _heldWords;
    History<Request> _sent;
};
