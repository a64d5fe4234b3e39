/*
 * Listens on a loopback port and answers each request with what the test's function returns,
 * keeping the requests for later checks. One thread takes the connections one after the other: it
 * reads a request, records it, asks for the reply, sends it and hangs up. The test's thread reads
 * the record through requests(), under the same mutex.
 */
#pragma once

// An ordinary HTTP server on this machine, in place of those outside.

#include <arpa/inet.h>
#include <functional>
#include <mutex>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

class Server {
public:
    static constexpr const char* SILENCE = "(silence)"; // never answers, and doesn't hang up

    // Answers a request, given whole, with a body or a whole reply from its status line on. An empty answer hangs up.
    explicit Server(std::function<std::string(const std::string& request)> answer) : _answer(std::move(answer)) {
        // Port 0 lets the system pick a free one; getsockname() then reads it back for the url.
        sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
        socklen_t size = sizeof address;
        bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
        listen(_socket, 8);
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        _thread = std::thread([this] { serve(); });
    }
    ~Server() {
        // Wakes the thread from accept(), whose failure ends serve(). The descriptors are closed
        // only after the join, when nobody uses them any more.
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        for (const int client : _silent) close(client);
        close(_socket);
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
    void serve() {
        for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0;) {
            const std::string request = receive(client);
            std::string reply;
            {
                // The answer runs on the server's thread with the lock held, so it must not call
                // requests().
                std::lock_guard lock(_mutex);
                _requests.push_back(request);
                reply = _answer(request);
            }
            if (reply == SILENCE) {
                // Kept open until the destructor; needs no lock, as only this thread touches the
                // list before the join.
                _silent.push_back(client);
                continue;
            }
            if (!reply.empty() && !reply.starts_with("HTTP/")) reply = "HTTP/1.1 200 OK\r\n\r\n" + reply;
            for (size_t sent = 0; sent < reply.size();) {
                // May take only a part, hence the loop. MSG_NOSIGNAL keeps a client that has hung
                // up from ending the test with SIGPIPE.
                const ssize_t count = send(client, reply.data() + sent, reply.size() - sent, MSG_NOSIGNAL);
                if (count <= 0) break;
                sent += size_t(count);
            }
            close(client); // which ends the body
        }
    }
    static std::string receive(int client) {
        std::string request;
        char buffer[4096];
        const auto isWhole = [&] {
            const size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
            // Without a length in the head, the request ends with the head. Otherwise, a head of
            // 100 bytes and a length of 20 make 100 + 4 + 20 = 124.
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
    int _socket = socket(AF_INET, SOCK_STREAM, 0);
    std::thread _thread;
};
