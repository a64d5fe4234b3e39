/*
 * Runs a small HTTP/1.1 responder on the loopback interface, on a thread of its own. The
 * constructor binds and listens, learns its port, puts it into the url and starts the accepting
 * thread last. That thread takes one connection at a time: it reads the request whole, stores it,
 * picks status and body by path, replies and closes. Destruction shuts the listening socket down,
 * which ends the accept loop, and then joins the thread.
 */
#pragma once

// An ordinary HTTP server on this machine.

#include <arpa/inet.h>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

// Answers each request by its path, and keeps what came last.
class Server {
public:
    Server() {
        sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
        socklen_t size = sizeof address;
        bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
        listen(_socket, 8);
        // Port 0 lets the system pick a free one, and this call tells which; the number comes back
        // in network order, hence ntohs.
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        _thread = std::thread([this] { serve(); });
    }
    ~Server() {
        // The shutdown wakes the thread out of accept, which then fails and ends the loop. The
        // descriptor is closed after the join, so the thread can't call accept on a number already
        // given to something else.
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        close(_socket);
    }
    std::string url;
    std::string last; // read it after the reply

private:
    // A picture of two red pixels, half transparent.
    static constexpr unsigned char EGG[] = {
        0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a, 0x00, 0x00, 0x00, 0x0d, 0x49, 0x48, 0x44,
        0x52, 0x00, 0x00, 0x00, 0x02, 0x00, 0x00, 0x00, 0x01, 0x08, 0x06, 0x00, 0x00, 0x00, 0xf4,
        0x22, 0x7f, 0x8a, 0x00, 0x00, 0x00, 0x11, 0x49, 0x44, 0x41, 0x54, 0x08, 0xd7, 0x63, 0xfc,
        0xcf, 0xc0, 0x50, 0xcf, 0xc0, 0xc0, 0xc0, 0x00, 0x00, 0x0a, 0x85, 0x01, 0x80, 0x07, 0xf6,
        0xcf, 0xb3, 0x00, 0x00, 0x00, 0x00, 0x49, 0x45, 0x4e, 0x44, 0xae, 0x42, 0x60, 0x82};

    void serve() {
        std::vector<int> silent;
        for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0;) {
            std::string asked;
            char buffer[4096];
            // A missing Content-Length gives npos, which exceeds the head's place, so the blank
            // line ends such a request. With the blank line at 50 and a length of 10, it is whole
            // from 64 bytes on.
            const auto isWhole = [&] {
                const size_t head = asked.find("\r\n\r\n"), length = asked.find("Content-Length: ");
                return head != std::string::npos &&
                       (length > head || asked.size() >= head + 4 + std::stoul(asked.substr(length + 16)));
            };
            while (!isWhole()) {
                const ssize_t count = recv(client, buffer, sizeof buffer, 0);
                if (count <= 0) break;
                asked.append(buffer, size_t(count));
            }
            last = asked;
            // In "GET /egg HTTP/1.1" the blanks stand at 3 and 8, so four characters from 4 on are
            // taken: "/egg".
            const std::string path = asked.substr(asked.find(' ') + 1, asked.find(" HTTP") - asked.find(' ') - 1);
            if (path == "/silent") {
                // Left open and unanswered until the loop ends, so that the client goes on
                // waiting.
                silent.push_back(client);
                continue;
            }
            std::string body = path == "/large"           ? std::string(100'000, 'x')
                               : path.starts_with("/egg") ? std::string(std::begin(EGG), std::end(EGG))
                                                          : "hello from " + path;
            std::string head = path == "/missing"   ? "HTTP/1.1 404 Not Found\r\n"
                               : path == "/moved"   ? "HTTP/1.1 302 Found\r\nLocation: /new\r\n"
                               : path == "/to-file" ? "HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\n"
                                                    : "HTTP/1.1 200 OK\r\n";
            head += "Connection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n";
            body = head + body;
            for (size_t sent = 0; sent < body.size();) {
                // One send may take a part of the body; MSG_NOSIGNAL turns a client that has gone
                // into an error instead of a SIGPIPE.
                const ssize_t count = ::send(client, body.data() + sent, body.size() - sent, MSG_NOSIGNAL);
                if (count <= 0) break;
                sent += size_t(count);
            }
            close(client);
        }
        for (int client : silent) close(client);
    }
    int _socket = socket(AF_INET, SOCK_STREAM, 0);
    std::thread _thread;
};
