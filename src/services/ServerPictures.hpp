#pragma once

// Pictures from the makers' server. Each is fetched once and kept as a file of the player's; one that can't be read, or is no
// picture, is fetched again the next time.

#include "base/EventSender.hpp"
#include "base/TimeUtils.hpp"
#include "platform/display/Texture.hpp"

#include <filesystem>
#include <map>

class ServerPictures : public Object {
public:
    // A request that fails is made again so often, after a second each.
    explicit ServerPictures(std::filesystem::path folder, int repeats = 0)
        : _folder(std::move(folder)), _repeats(repeats) {}

    // A file written before the oldest moment doesn't count.
    void load(const std::string& file, const std::string& address, Date oldest);
    TextureRef find(const std::string& file) const;              // null: it is on its way, or there is none
    EventSender<ServerPictures, std::string> arrivedEvent{this}; // the file

    // What comes from outside becomes a part of file names and addresses: letters, digits, _ and - alone may stand there.
    static bool isPlain(const std::string& name, const char* others = "");

private:
    void fetch(const std::string& file, const std::string& address, int repeats);
    bool take(const std::string& file, const std::string& content);

    const std::filesystem::path _folder;
    const int _repeats;
    std::map<std::string, TextureRef> _pictures; // null: on its way
};
