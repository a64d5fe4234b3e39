/*
 * Sends requests through libcurl without blocking and turns their outcome into a Reply for the
 * owner. send() sets up a Transfer; step() moves them all, has the body read by a thread where
 * asked and looks for silence. finish() then posts the answer to the inbox or holds it back.
 * Finished transfers stay in _transfers until the end of step(). After onDestroy() nothing more is
 * sent.
 */
#include "platform/net/Http.hpp"

#include <algorithm>
#include <cctype>
#include <chrono>
#include <csignal>
#include <curl/curl.h>
#include <future>
#include <sstream>

namespace {

using Time = std::chrono::steady_clock; // a server answers in real time, whatever the game's clocks do

double secondsSince(Time::time_point start) {
    return std::chrono::duration<double>(Time::now() - start).count();
}

} // namespace

// For one part of an address, as / is escaped too. It works on bytes: a blank becomes %20, and é,
// two bytes in UTF-8, becomes %C3%A9.
std::string escapeUrl(const std::string& text) {
    std::string all;
    for (const unsigned char c : text) {
        char code[4];
        std::snprintf(code, sizeof code, "%%%02X", c);
        all += std::isalnum(c) || c == '-' || c == '_' || c == '.' || c == '~' ? std::string(1, char(c)) : code;
    }
    return all;
}

// Lives on the heap, so its address stays the same while the list grows: libcurl keeps it as
// private data and for take(), and points into request.body without a copy.
struct Http::Transfer {
    Transfer(Object* asker, Request asked, Answer toAnswer)
        : owner(asker), request(std::move(asked)), answer(std::move(toAnswer)) {}
    ~Transfer() {
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    static size_t take(const char* data, size_t, size_t size, void* transfer) {
        auto& self = *static_cast<Transfer*>(transfer);
        // Equal to the limit still fits. With 100 allowed and 90 there, 10 more are taken and 11
        // end the transfer; finish() keeps this error rather than libcurl's.
        if (self.reply.body.size() + size > self.request.largestReply) {
            self.reply.error = "the reply is too large";
            return 0; // ends it
        }
        self.reply.body.append(data, size);
        return size;
    }

    Link<Object> owner;
    Request request;
    Answer answer;
    Reply reply;
    CURL* easy = nullptr;
    curl_slist* headers = nullptr;
    Time::time_point start = Time::now();
    Time::time_point lastMove = start;
    curl_off_t moved = 0; // bytes
    std::future<std::any> reading;
    bool isOver = false;
};

Http::Http(Inbox& inbox, Network& network) : _inbox(inbox), _network(network) {
    std::signal(SIGPIPE, SIG_IGN); // a server that hangs up early must not end the game
    // Once for the whole program, however many of these are made.
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (ready == CURLE_OK) _multi = curl_multi_init();
    if (!_multi) throw std::runtime_error("libcurl doesn't start");
}

// Here, because the list's unique_ptr can delete a Transfer only where that is complete.
Http::~Http() = default;

// The order matters to libcurl: easy handles leave the multi handle, then are cleaned up by their
// transfers, and the multi handle goes last. The open requests get no answer.
void Http::onDestroy() {
    for (auto& transfer : _transfers)
        if (transfer->easy) curl_multi_remove_handle(_multi, transfer->easy);
    _transfers.clear();
    curl_multi_cleanup(_multi);
    _multi = nullptr;
}

void Http::get(Object* owner, std::string url, Answer answer, Headers headers) {
    send(owner, {.url = std::move(url), .headers = std::move(headers)}, std::move(answer));
}

void Http::post(Object* owner, std::string url, std::string body, Answer answer, Headers headers) {
    send(owner, {"POST", std::move(url), std::move(body), std::move(headers)}, std::move(answer));
}

void Http::put(Object* owner, std::string url, std::string body, Answer answer, Headers headers) {
    send(owner, {"PUT", std::move(url), std::move(body), std::move(headers)}, std::move(answer));
}

void Http::remove(Object* owner, std::string url, Answer answer, Headers headers) {
    send(owner, {.method = "DELETE", .url = std::move(url), .headers = std::move(headers)}, std::move(answer));
}

void Http::send(Object* owner, Request request, Answer answer) {
    if (isDestroyed()) return;
    _sent.add(request);
    _transfers.push_back(std::make_unique<Transfer>(owner, std::move(request), std::move(answer)));
    Transfer& transfer = *_transfers.back();
    if (_network.isSwitchedOff()) return finish(transfer, "no connection");

    const Request& asked = transfer.request;
    CURL* easy = transfer.easy = curl_easy_init();
    const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
    set(CURLOPT_URL, asked.url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, asked.url.starts_with("http:") ? "http,https" : "https"); // never to a weaker one
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 5L);
    set(CURLOPT_ACCEPT_ENCODING, "");
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L); // don't wait for a name server when the owner goes
    set(CURLOPT_TIMEOUT_MS, long(asked.totalTimeout * 1000));
    set(CURLOPT_PRIVATE, &transfer);
    set(CURLOPT_WRITEFUNCTION, &Transfer::take);
    set(CURLOPT_WRITEDATA, &transfer);
    // The fields turn the request into a POST, so an empty POST needs them too; the size is given
    // because the body may hold zero bytes.
    if (!asked.body.empty() || asked.method == "POST" || asked.method == "PUT") {
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(asked.body.size()));
        set(CURLOPT_POSTFIELDS, asked.body.c_str());
    }
    // On a connection that was used before, the library repeats what breaks off. Only a POST may not arrive twice.
    if (asked.method == "POST") set(CURLOPT_FRESH_CONNECT, 1L);
    // GET is libcurl's default and POST comes from the fields above; for PUT and DELETE the word
    // is replaced.
    if (asked.method != "GET" && asked.method != "POST") set(CURLOPT_CUSTOMREQUEST, asked.method.c_str());
    for (auto& [name, value] : asked.headers)
        transfer.headers = curl_slist_append(transfer.headers, (name + ": " + value).c_str());
    if (transfer.headers) set(CURLOPT_HTTPHEADER, transfer.headers);
    curl_multi_add_handle(_multi, easy);
}

// Called from several places, so a second call does nothing. It only marks the transfer, because
// step() may be walking the list. A 404 counts as arrived, with its status and no error; after an
// error the body is emptied, so that nobody takes a part for the whole.
void Http::finish(Transfer& transfer, std::string error) {
    if (transfer.isOver) return;
    transfer.isOver = true;
    if (transfer.easy) {
        long status = 0;
        curl_easy_getinfo(transfer.easy, CURLINFO_RESPONSE_CODE, &status);
        transfer.reply.status = int(status);
        curl_multi_remove_handle(_multi, transfer.easy);
    }
    if (transfer.reply.error.empty()) transfer.reply.error = std::move(error);
    if (!transfer.reply.arrived()) transfer.reply.body.clear();
    Object* owner = transfer.owner.get();
    if (!owner || !transfer.answer) return;
    std::function<void()> tell = [answer = std::move(transfer.answer), reply = std::move(transfer.reply)] {
        answer(reply);
    };
    if (isHeld(transfer.request))
        _held.push_back({owner, std::move(transfer.request), std::move(tell)});
    else
        _inbox.post(owner, std::move(tell));
}

// Each word must occur somewhere in method and address, in whatever order: "PUT level" fits a PUT
// to an address with level in it. Without a word everything fits.
bool Http::isHeld(const Request& request) const {
    const std::string line = request.method + " " + request.url;
    return std::any_of(_heldWords.begin(), _heldWords.end(), [&](const std::string& words) {
        std::istringstream all(words);
        bool isMeant = true;
        for (std::string word; all >> word;) isMeant = isMeant && line.find(word) != std::string::npos;
        return isMeant;
    });
}

// Drops the holds with exactly these words, or all for none, then sorts the waiting replies again:
// one that another hold still fits stays. With 3 waiting and 1 kept, 1 < 3 gives true; waiting
// keeps its size although its entries are moved out.
bool Http::letGo(const std::string& words) {
    std::erase_if(_heldWords, [&](const std::string& held) { return words.empty() || held == words; });
    auto waiting = std::exchange(_held, {});
    for (Held& held : waiting) {
        if (isHeld(held.request))
            _held.push_back(std::move(held));
        else if (held.owner)
            _inbox.post(held.owner.get(), std::move(held.tell));
    }
    return _held.size() < waiting.size();
}

void Http::step() {
    // After onDestroy() the list is empty, so the missing _multi isn't touched.
    if (_transfers.empty()) return;
    int running = 0, waiting = 0;
    curl_multi_perform(_multi, &running);
    while (const CURLMsg* message = curl_multi_info_read(_multi, &waiting)) {
        if (message->msg != CURLMSG_DONE) continue;
        // Copied, as the message is gone once finish() removes the handle.
        const CURLcode result = message->data.result;
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        // For libcurl a 404 is a success as well, so read() gets such bodies too.
        if (result == CURLE_OK && transfer->request.read) // at once when the system has no thread left
            transfer->reading = std::async(std::launch::async | std::launch::deferred, transfer->request.read,
                                           std::cref(transfer->reply.body));
        else
            finish(*transfer, result == CURLE_OK ? "" : curl_easy_strerror(result));
    }
    for (auto& transfer : _transfers) {
        if (transfer->isOver) continue;
        if (!transfer->owner || _network.isSwitchedOff()) {
            finish(*transfer, "no connection");
            continue;
        }
        if (transfer->reading.valid()) {
            // A deferred reading doesn't report a timeout: get() then runs it right here.
            if (transfer->reading.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) continue;
            try {
                transfer->reply.content = transfer->reading.get();
                finish(*transfer, "");
            } catch (const std::exception& error) {
                finish(*transfer, error.what());
            }
            continue;
        }
        curl_off_t in = 0, out = 0;
        curl_easy_getinfo(transfer->easy, CURLINFO_SIZE_DOWNLOAD_T, &in);
        curl_easy_getinfo(transfer->easy, CURLINFO_SIZE_UPLOAD_T, &out);
        // Bytes in and out count together. When the sum stays at 5000 for more than 10 seconds,
        // the default, the request ends, though its total time would allow 120.
        if (std::exchange(transfer->moved, in + out) != in + out) transfer->lastMove = Time::now();
        if (secondsSince(transfer->lastMove) > transfer->request.idleTimeout) finish(*transfer, "the server is silent");
    }
    std::erase_if(_transfers, [](auto& transfer) { return transfer->isOver; });
}

bool Http::isBusy() const {
    return std::any_of(_transfers.begin(), _transfers.end(), [](auto& transfer) { return bool(transfer->owner); });
}

void Http::wait(double seconds) {
    step();
    step();
    const auto isReading = [](auto& transfer) { return transfer->reading.valid(); };
    // The end of a reading doesn't wake libcurl's poll, so it is waited for by itself. The poll
    // takes whole milliseconds: 0.25 seconds become 250.
    if (const auto it = std::find_if(_transfers.begin(), _transfers.end(), isReading); it != _transfers.end())
        (*it)->reading.wait_for(std::chrono::duration<double>(seconds));
    else if (isBusy())
        curl_multi_poll(_multi, nullptr, 0, int(seconds * 1000), nullptr);
    step();
}
