#include "services/ServerPictures.hpp"

#include "app/Main.hpp"
#include "platform/assets/TextureFile.hpp"
#include "platform/files/Files.hpp"
#include "platform/net/Http.hpp"

#include <chrono>

namespace {

constexpr int LARGEST = 4096; // pixels
constexpr size_t LARGEST_FILE = 4 * 1024 * 1024;
constexpr double PAUSE = 1; // seconds before a repeat

std::chrono::file_clock::time_point fileTime(Date date) {
    return std::chrono::file_clock::from_sys(
        std::chrono::sys_time<std::chrono::milliseconds>(std::chrono::milliseconds(date)));
}

} // namespace

bool ServerPictures::isPlain(const std::string& name, const char* others) {
    static const std::string ALLOWED = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-";
    return !name.empty() && name.find_first_not_of(ALLOWED + others) == std::string::npos;
}

TextureRef ServerPictures::find(const std::string& file) const {
    const auto it = _pictures.find(file);
    return it == _pictures.end() ? nullptr : it->second;
}

void ServerPictures::load(const std::string& file, const std::string& address, Date oldest) {
    if (!_pictures.try_emplace(file).second) return;
    try {
        const auto path = _folder / file;
        const auto isFresh = [&] { // one from tomorrow or later was written when the clock was ahead
            const auto written = last_write_time(path);
            return written >= fileTime(oldest) && written <= fileTime(TimeUtils::now() + TimeUtils::DAY);
        };
        if (exists(path) && isFresh() && take(file, Files::read(path))) return;
    } catch (const std::exception&) { // it can't be read
    }
    fetch(file, address, _repeats);
}

void ServerPictures::fetch(const std::string& file, const std::string& address, int repeats) {
    const auto take = [=, this](const Reply& reply) {
        if (reply.ok() && this->take(file, reply.body)) {
            arrivedEvent.dispatch(file);
            create_directories(_folder);
            Files::write(_folder / file, reply.body);
            last_write_time(_folder / file, fileTime(TimeUtils::now()));
        } else if (repeats > 0) {
            Main::instance().clock().call(this, PAUSE, [=, this] { fetch(file, address, repeats - 1); });
        } else {
            _pictures.erase(file);
        }
    };
    Main::instance().http().send(this, {.url = address, .largestReply = LARGEST_FILE}, take);
}

bool ServerPictures::take(const std::string& file, const std::string& content) {
    try {
        _pictures[file] = Texture::whole(pageOfPicture(content, LARGEST));
        return true;
    } catch (const std::exception&) { // no picture, or a huge one: the game can do without it
        return false;
    }
}
