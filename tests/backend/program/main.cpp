// The stand-in for the makers' server as a program of its own: --port N, --key KEY, --log FILE, --files DIR. It tells its
// address, serves until its input ends, and takes the commands below, one a line.

#include "backend/Backend.hpp"

#include <iostream>
#include <sstream>

using Json = nlohmann::json;

int main(int argc, char** argv) {
    Backend::Options options;
    for (int i = 1; i + 1 < argc; i += 2) {
        const std::string option = argv[i], value = argv[i + 1];
        if (option == "--port") options.port = std::stoi(value);
        if (option == "--key") options.key = value;
        if (option == "--log") options.log = value;
        if (option == "--files") options.files = value;
    }
    try {
        Backend server(options);
        std::cout << Json{{"url", server.url}} << std::endl;
        for (std::string text; std::getline(std::cin, text);) {
            std::istringstream line(text);
            std::string command, first, second, rest;
            line >> command;
            const auto json = [&] {
                std::getline(line, rest);
                return Json::parse(rest);
            };
            Json answer{{"ok", true}};
            try {
                if (command == "rows" && line >> first) { // CLASS
                    answer["rows"] = server.rows(first);
                } else if (command == "add" && line >> first) { // CLASS FIELDS
                    answer["objectId"] = server.add(first, json());
                } else if (command == "change" && line >> first >> second) { // CLASS ID FIELDS
                    server.change(first, second, json());
                } else if (command == "remove" && line >> first >> second) { // CLASS ID
                    server.remove(first, second);
                } else if (command == "config") { // PARAMS
                    server.setConfig(json());
                } else if (command == "time") { // MILLISECONDS since 1970
                    server.setTime(json());
                } else if (command == "gdpr") { // true or false
                    server.setGDPR(json());
                } else if (command == "trouble") { // ["PUT classes/Player", "lose", 2]
                    const Json what = json();
                    server.trouble(what.at(0), what.at(1), what.size() > 2 ? what[2].get<int>() : 1);
                } else if (command == "requests") { // since the last call
                    answer["requests"] = server.requests();
                    server.takeRequests();
                } else {
                    answer = {{"ok", false}, {"error", "no command " + text}};
                }
            } catch (const std::exception& error) {
                answer = {{"ok", false}, {"error", error.what()}};
            }
            std::cout << answer << std::endl;
        }
    } catch (const std::exception& error) {
        std::cerr << "stand-in: " << error.what() << std::endl;
        return 1;
    }
}
