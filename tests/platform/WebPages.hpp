/*
 * Hands the devtools server a function that picks the reply by the path of the request. Some
 * replies bring their own status line, the others are bare bodies or the base class's own signs
 * for staying silent or open.
 */
#pragma once

#include "devtools/Server.hpp"

// A server that answers each request by its path.
class WebPages : public Server {
public:
    // The function is static, so it can be passed before this object is built.
    WebPages() : Server(answer) {}

private:
    // A picture of two red pixels, half transparent.
    static constexpr unsigned char EGG[] = {
        0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a, 0x00, 0x00, 0x00, 0x0d, 0x49, 0x48, 0x44,
        0x52, 0x00, 0x00, 0x00, 0x02, 0x00, 0x00, 0x00, 0x01, 0x08, 0x06, 0x00, 0x00, 0x00, 0xf4,
        0x22, 0x7f, 0x8a, 0x00, 0x00, 0x00, 0x11, 0x49, 0x44, 0x41, 0x54, 0x08, 0xd7, 0x63, 0xfc,
        0xcf, 0xc0, 0x50, 0xcf, 0xc0, 0xc0, 0xc0, 0x00, 0x00, 0x0a, 0x85, 0x01, 0x80, 0x07, 0xf6,
        0xcf, 0xb3, 0x00, 0x00, 0x00, 0x00, 0x49, 0x45, 0x4e, 0x44, 0xae, 0x42, 0x60, 0x82};

    static std::string answer(const std::string& request) {
        const size_t start = request.find(' ') + 1;
        const std::string path = request.substr(start, request.find(" HTTP") - start);
        if (path == "/silent") return SILENCE;
        if (path == "/hang-up") return "";
        if (path == "/stay") return staying("hello");
        if (path == "/missing") return "HTTP/1.1 404 Not Found\r\n\r\n";
        if (path == "/moved") return "HTTP/1.1 302 Found\r\nLocation: /new\r\n\r\n";
        if (path == "/to-file") return "HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\n\r\n";
        if (path == "/large") return std::string(100'000, 'x');
        // Built from both ends, since the picture contains zero bytes at which a C string would
        // stop. The prefix lets "/egg2" fetch it too.
        if (path.starts_with("/egg")) return {std::begin(EGG), std::end(EGG)};
        return "hello from " + path;
    }
};
