/*
 * Plays the web service for a test: it accepts connections on a loopback port, hands each request
 * to the test's function and sends the result back as the body of a 200 reply. Requests are
 * handled one at a time on a thread of its own and recorded in order. The record is shared with
 * the test's thread, so both sides take the mutex.
 */
#pragma once

// An ordinary HTTP server on this machine, in place of the makers'.

#include <arpa/inet.h>
#include <functional>
#include <mutex>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

class Backend {
public:
    // Answers a request, given whole; an empty answer hangs up without a word.
    explicit Backend(std::function<std::string(const std::string& request)> answer) : _answer(std::move(answer)) {
        // The port is left to the system, so several can run at once; the real number goes into
        // the url.
        sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
        socklen_t size = sizeof address;
        bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
        listen(_socket, 8);
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/1/";
        // Started last, when the socket listens and the url is complete.
        _thread = std::thread([this] { serve(); });
    }
    ~Backend() {
        // Makes the waiting accept() fail, without which join() would wait forever.
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        close(_socket);
    }
    std::vector<std::string> requests(const std::string& start) const { // "POST /1/classes/Errors"
        std::lock_guard lock(_mutex);
        std::vector<std::string> found;
        for (auto& request : _requests)
            if (request.starts_with(start)) found.push_back(request);
        return found;
    }
    std::string url;

private:
    void serve() {
        // Closing in the loop's last part also covers the continue below: that is how an empty
        // answer hangs up.
        for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0; close(client)) {
            std::string request;
            char buffer[4096];
            const auto isWhole = [&] {
                const size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
                // find() gives npos for a missing length, which is greater than head, so such a
                // request is whole at its blank line. The 16 skips "Content-Length: " itself.
                return head != std::string::npos &&
                       (length > head || request.size() >= head + 4 + std::stoul(request.substr(length + 16)));
            };
            while (!isWhole()) {
                const ssize_t count = recv(client, buffer, sizeof buffer, 0);
                // The client left or the read failed; what came so far is still recorded and
                // answered.
                if (count <= 0) break;
                request.append(buffer, size_t(count));
            }
            std::string body;
            {
                std::lock_guard lock(_mutex);
                _requests.push_back(request);
                // Called under the lock: an answer that asked for requests() would block itself.
                body = _answer(request);
            }
            if (body.empty()) continue;
            body = "HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) +
                   "\r\n\r\n" + body;
            send(client, body.data(), body.size(), MSG_NOSIGNAL);
        }
    }

    std::function<std::string(const std::string&)> _answer;
    mutable std::mutex _mutex;
    std::vector<std::string> _requests;
    int _socket = socket(AF_INET, SOCK_STREAM, 0);
    std::thread _thread;
};
