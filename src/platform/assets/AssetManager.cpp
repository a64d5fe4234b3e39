#include "platform/assets/AssetManager.hpp"

#include "platform/assets/TextureFile.hpp"
#include "platform/files/Files.hpp"
#include "platform/files/Worker.hpp"
#include "platform/net/Http.hpp"

#include <atomic>
#include <future>
#include <nlohmann/json.hpp>
#if __has_include(<malloc.h>)
#include <malloc.h>
#endif

struct AssetManager::File {
    std::filesystem::path path;
    bool isHalved = false;
    std::filesystem::path light;
    std::string url; // empty: it lies on the disk
    std::string text;
    Pixels pixels;
    std::string error;
    std::function<void(const std::string&)> use;

    void read(bool isSeen);
};

// Shared with the threads that read; it outlives a manager that ends in the middle.
struct AssetManager::Work {
    std::vector<File> files;
    long awaited = 0; // that servers still send
    size_t taken = 0; // by the game, once all are read
    std::atomic<bool> isDone = false;
    std::atomic<bool> isCancelled = false;
};

namespace {

Worker& reader() { // of one load after the other
#ifdef M_MMAP_THRESHOLD
    // Or the memory that pictures take while they load stays with the program.
    [[maybe_unused]] static const int atOnce = mallopt(M_MMAP_THRESHOLD, 1 << 20);
#endif
    static Worker one;
    return one;
}

bool isTexture(const std::filesystem::path& path) {
    return path.extension() == ".tex";
}
bool isAtlas(const std::filesystem::path& path) {
    return path.extension() == ".atlas";
}
bool isPicture(const std::filesystem::path& path) {
    return path.extension() == ".png" || path.extension() == ".jpg" || path.extension() == ".jpeg";
}

} // namespace

AssetManager::AssetManager(Clock& clock, Http* http) : _clock(&clock), _http(http) {}
AssetManager::~AssetManager() = default;

void AssetManager::enqueue(const std::filesystem::path& path, bool isHalved, const std::filesystem::path& light) {
    std::error_code error;
    if (!std::filesystem::is_directory(path, error)) {
        _queue.push_back({path, isHalved, light});
        return;
    }
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(path, error))
        if (entry.is_regular_file()) files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    for (auto& file : files) _queue.push_back({file, isHalved, light});
}

void AssetManager::enqueue(const std::filesystem::path& file, std::function<void(const std::string&)> use) {
    _queue.push_back({.path = file, .use = std::move(use)});
}

void AssetManager::enqueueAddress(const std::string& url) {
    if (!_http) throw std::logic_error("AssetManager: no way to " + url);
    _queue.push_back({.path = url.substr(0, url.find_first_of("?#")), .url = url});
}

void AssetManager::load() {
    if (_work) throw std::logic_error("AssetManager: already loading");
    _work = std::make_shared<Work>();
    _work->files = std::exchange(_queue, {});
    _clock->add(this);
    _work->awaited =
        std::count_if(_work->files.begin(), _work->files.end(), [](auto& file) { return !file.url.empty(); });
    if (!_work->awaited) return read();
    for (File& file : _work->files)
        if (!file.url.empty())
            _http->get(this, file.url, [this, &file, work = _work](const Reply& reply) {
                file.text = reply.body;
                if (!reply.ok())
                    file.error = file.url + ": " + (reply.arrived() ? std::to_string(reply.status) : reply.error);
                if (--work->awaited == 0) read();
            });
}

void AssetManager::File::read(bool isSeen) {
    if (!error.empty()) return;
    try {
        if (isTexture(path))
            pixels = isSeen ? readTexture(path, isHalved, light) : readTextureSize(path, isHalved);
        else if (url.empty())
            text = Files::read(path);
        if (isPicture(path)) pixels = decodePicture(text);
        if (use) use(std::exchange(text, {}));
    } catch (const std::exception& e) {
        error = e.what();
        if (error.find(path.string()) == std::string::npos) error = path.string() + ": " + error;
    }
}

void AssetManager::read() {
    // Without a renderer, pages are unpacked when they are drawn.
    reader().add([work = _work, isSeen = TexturePage::hasRenderer()] {
        constexpr size_t THREADS = 4; // pages take their time to unpack
        std::atomic<size_t> next = 0;
        const auto readSome = [&] {
            for (size_t i; !work->isCancelled && (i = next++) < work->files.size();) work->files[i].read(isSeen);
        };
        std::vector<std::future<void>> helpers; // deferred, so idle, when the system has no thread left
        for (size_t i = 1; i < std::min(THREADS, work->files.size()); ++i)
            helpers.push_back(std::async(std::launch::async | std::launch::deferred, readSome));
        readSome();
        helpers.clear(); // waits for them
        // Atlases come last: they need their page.
        std::stable_partition(work->files.begin(), work->files.end(), [](auto& file) { return !isAtlas(file.path); });
        work->isDone = true;
    });
}

void AssetManager::waitForFiles() {
    reader().wait();
}

void AssetManager::advanceTime(double) {
    const auto work = _work;
    if (!work || !work->isDone) return;
    while (work->taken < work->files.size()) {
        File& file = work->files[work->taken++];
        const bool isPage = file.pixels.width > 0;
        try {
            if (file.error.empty()) take(file);
        } catch (const std::exception& e) {
            file.error = file.path.string() + ": " + e.what();
        }
        if (!file.error.empty()) errorEvent.dispatch(file.error);
        if (isDestroyed() || isPage) return; // one page a step: to hand it to the renderer takes a while
    }
    _work = nullptr;
    _clock->remove(this);
    completeEvent.dispatch();
}

void AssetManager::take(File& file) {
    const std::string name = file.path.stem().string();
    if (isTexture(file.path) || isPicture(file.path)) {
        std::function<Pixels()> source = [path = file.path, isHalved = file.isHalved, light = file.light] {
            return readTexture(path, isHalved, light);
        };
        if (isPicture(file.path)) source = [text = std::move(file.text)] { return decodePicture(text); };
        auto page = std::make_shared<TexturePage>(file.pixels.width, file.pixels.height, std::move(source));
        if (!file.pixels.data.empty()) page->upload(file.pixels);
        file.pixels = {};
        _textures[name] = Texture::whole(std::move(page));
    } else if (isAtlas(file.path)) {
        const auto page = _textures.find(name);
        if (page == _textures.end()) throw std::runtime_error("its picture isn't there");
        auto atlas = std::make_shared<TextureAtlas>(name, page->second->page);
        const auto description = nlohmann::json::parse(file.text);
        const int part = file.isHalved ? 2 : 1; // places are even, sizes may be odd
        for (const auto& [region, place] : description.at("textures").items()) {
            const auto length = [&place = place, part](int at) {
                return float((place.at(at).get<int>() + part - 1) / part);
            };
            atlas->addRegion(region, length(0), length(1), length(2), length(3));
        }
        _textures.erase(page);
        _atlases[name] = std::move(atlas);
    } else if (!file.use) {
        _texts[name] = std::move(file.text);
    }
}

AtlasRef AssetManager::atlas(const std::string& name) const {
    const auto it = _atlases.find(name);
    if (it == _atlases.end()) throw std::runtime_error("no atlas " + name);
    return it->second;
}

TextureRef AssetManager::texture(const std::string& name) const {
    if (const auto it = _textures.find(name); it != _textures.end()) return it->second;
    for (auto& [key, atlas] : _atlases)
        if (auto texture = atlas->find(name)) return texture;
    return nullptr;
}

const std::string* AssetManager::text(const std::string& name) const {
    const auto it = _texts.find(name);
    return it == _texts.end() ? nullptr : &it->second;
}

void AssetManager::clear() {
    _atlases.clear();
    _textures.clear();
    _texts.clear();
}

void AssetManager::onDestroy() {
    if (_work) _work->isCancelled = true;
    _work.reset();
    clear();
}
