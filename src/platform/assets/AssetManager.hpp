#pragma once

// A queue of files, folders and addresses of servers, read beside the running game. What it has loaded is found by file
// name, without folder and extension; pictures, atlases and texts each have names of their own. It ends with all that it
// loaded.

#include "base/EventSender.hpp"
#include "platform/display/Texture.hpp"
#include "platform/time/Clock.hpp"

#include <filesystem>

class Http;

class AssetManager : public Object, public Animatable {
public:
    explicit AssetManager(Clock& clock, Http* http = nullptr);

    // A folder stands for every file in it. Halved: the game's own pictures get half their size while they load. Light: what
    // readTexture() lays over them.
    void enqueue(const std::filesystem::path& fileOrFolder, bool isHalved = false,
                 const std::filesystem::path& light = {});
    // Its text goes to this function, on a thread that reads, and isn't kept. What that throws is the file's error.
    void enqueue(const std::filesystem::path& file, std::function<void(const std::string& text)> use);
    void enqueueAddress(const std::string& url); // of a PNG, a JPEG or a text; needs an Http
    void load();                                 // the queue; what is added later waits for the next call
    bool isLoading() const { return bool(_work); }

    // Each file that can't be read, with what is wrong; the queue goes on.
    EventSender<AssetManager, std::string> errorEvent{this};
    EventSender<AssetManager> completeEvent{this}; // once for each load(), also after errors

    AtlasRef atlas(const std::string& name) const;          // throws when there is none
    TextureRef texture(const std::string& name) const;      // a picture of its own, else one of any atlas
    const std::string* text(const std::string& name) const; // JSON, XML and other texts; null when there is none
    void clear();

    // Waits until every running load has read its files: the next steps then take them in.
    static void waitForFiles();

    void advanceTime(double) override;

private:
    struct File;
    struct Work;
    ~AssetManager() override;
    void onDestroy() override;
    void read(); // what has arrived, and all that lies on the disk
    void take(File& file);

    Link<Clock> _clock;
    Link<Http> _http;
    std::vector<File> _queue;
    std::shared_ptr<Work> _work;
    std::map<std::string, AtlasRef> _atlases;
    std::map<std::string, TextureRef> _textures;
    std::map<std::string, std::string> _texts;
};
