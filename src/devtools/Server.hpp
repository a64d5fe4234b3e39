/*
 * Listens on the loopback address and gives each connection a thread of its own, which reads a
 * request, keeps a copy, asks the given function for a reply and sends it. Special replies are
 * plain strings with a marker in front, which the sending code strips and obeys. One mutex guards
 * the kept requests, the silent connections and the calls of the function, which therefore run one
 * at a time. The destructor waits for all connections that are still being answered.
 */
#pragma once

// An ordinary HTTP server on this machine, in place of those outside.

#include <arpa/inet.h>
#include <chrono>
#include <functional>
#include <future>
#include <mutex>
#include <stdexcept>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

class Server {
public:
    static constexpr const char* SILENCE = "(silence)"; // never answers, and doesn't hang up

    // Answers a request, given whole, with a body or a whole reply from its status line on. An empty answer hangs up.
    // Port 0: any free one.
    explicit Server(std::function<std::string(const std::string& request)> answer, int port = 0)
        : _answer(std::move(answer)) {
        sockaddr_in address{AF_INET, htons(in_port_t(port)), {htonl(INADDR_LOOPBACK)}, {}};
        socklen_t size = sizeof address;
        const int again = 1; // a port that was in use a moment ago will do
        setsockopt(_socket, SOL_SOCKET, SO_REUSEADDR, &again, sizeof again);
        if (bind(_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(_socket, 64) != 0)
            throw std::runtime_error("port " + std::to_string(port) + " is taken");
        // With port 0 the system has chosen the port, so the real one is asked for before the
        // address is put together.
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        // Started last, when the socket is listening and the other members are ready for the
        // thread.
        _thread = std::thread([this] { serve(); });
    }
    ~Server() {
        // The order matters. The shutdown makes the waiting accept fail, which ends the loop;
        // after the join no new client can come. Clearing the futures waits for their threads, so
        // nobody adds to the silent ones while they are closed. A client on a staying connection
        // must have hung up by then, or this waits for it.
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        _clients.clear();
        for (const int client : _silent) close(client);
        close(_socket);
    }
    static std::string late(double seconds, const std::string& answer) { // meanwhile others are answered
        return LATE + std::to_string(seconds) + "\n" + answer;
    }
    static std::string staying(const std::string& answer) { // on this connection the next request may follow
        return STAYING + answer;
    }
    std::vector<std::string> requests(const std::string& start = "") const { // "POST /1/classes/Errors"
        std::lock_guard lock(_mutex);
        std::vector<std::string> found;
        for (auto& request : _requests)
            if (request.starts_with(start)) found.push_back(request);
        return found;
    }
    std::string url;

private:
    static constexpr const char* LATE = "(late) ";
    static constexpr const char* STAYING = "(staying) ";
    static constexpr auto READY = std::future_status::ready;

    void serve() {
        for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0;) {
            // Those that have finished are dropped here, so the list doesn't grow with every
            // request.
            std::erase_if(_clients, [](auto& other) { return other.wait_for(std::chrono::seconds(0)) == READY; });
            // The future has to be kept: the destructor of one from std::async waits for its task,
            // which would make the clients take turns.
            _clients.push_back(std::async(std::launch::async, [this, client] { answer(client); }));
        }
    }
    void answer(int client) {
        const std::string request = receive(client);
        if (request.empty()) { // it has hung up before it said anything
            close(client);
            return;
        }
        // Held while the function runs, so that it may use its own state without a lock. It must
        // not call requests(), which would wait for this same mutex for ever.
        std::unique_lock lock(_mutex);
        _requests.push_back(request);
        std::string reply = _answer(request);
        if (reply == SILENCE) {
            _silent.push_back(client);
            return;
        }
        // From here on a slow reply doesn't keep the others waiting.
        lock.unlock();
        if (reply.starts_with(LATE)) {
            // "(late) 1.500000\nbody" has its number from 7 up to the line break at 15. This
            // marker is looked for first, so a reply that is both is written late(1.5,
            // staying(body)).
            const size_t end = reply.find('\n'), start = std::string(LATE).size();
            std::this_thread::sleep_for(std::chrono::duration<double>(std::stod(reply.substr(start, end - start))));
            reply.erase(0, end + 1);
        }
        const bool isStaying = reply.starts_with(STAYING);
        if (isStaying) reply.erase(0, std::string(STAYING).size());
        // On a connection that stays open the client can't tell the end of the body by its
        // closing, so it needs the length. A reply with its own status line must bring that
        // itself.
        const std::string size = isStaying ? "Content-Length: " + std::to_string(reply.size()) + "\r\n" : "";
        if (!reply.empty() && !reply.starts_with("HTTP/")) reply = "HTTP/1.1 200 OK\r\n" + size + "\r\n" + reply;
        for (size_t sent = 0; sent < reply.size();) {
            // One call may take only a part, hence the loop; the flag turns a client that has gone
            // into an error instead of a signal that ends the program.
            const ssize_t count = send(client, reply.data() + sent, reply.size() - sent, MSG_NOSIGNAL);
            if (count <= 0) break;
            sent += size_t(count);
        }
        if (isStaying) return answer(client);
        close(client); // which ends the body
    }
    static std::string receive(int client) {
        std::string request;
        char buffer[4096];
        const auto isWhole = [&] {
            // Whole means the blank line has come and, if a length is given before it, that many
            // bytes after it. With the blank line at 100 and a length of 5, 109 bytes are needed.
            // Without a length the search gives npos, which is greater than any position, and the
            // headers are enough.
            const size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
            return head != std::string::npos &&
                   (length > head || request.size() >= head + 4 + std::stoul(request.substr(length + 16)));
        };
        while (!isWhole()) {
            const ssize_t count = recv(client, buffer, sizeof buffer, 0);
            if (count <= 0) break;
            request.append(buffer, size_t(count));
        }
        return request;
    }

    std::function<std::string(const std::string&)> _answer;
    mutable std::mutex _mutex;
    std::vector<std::string> _requests;
    std::vector<int> _silent;
    std::vector<std::future<void>> _clients;
    int _socket = socket(AF_INET, SOCK_STREAM, 0);
    std::thread _thread;
};
