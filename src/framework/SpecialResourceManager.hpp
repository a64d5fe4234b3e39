#pragma once

// Loads what belongs together, for one screen or for the whole run: files, and the animation libraries made from them.
// All of it ends with the manager. One manager serves one load.

#include "base/EventSender.hpp"
#include "kinora/LibraryKinora.hpp"

class AssetManager;

struct KinoraLibraryLoaderData {
    std::string path;      // assets/library.json
    std::string name;      // the file's name, without folder and extension
    std::string atlasName; // may come from any set of the same load
};

// Paths are files or folders beside the game, with {0} for the scale factor.
struct ResourceLoadLibrary {
    std::string atlasPath;
    std::vector<std::string> otherResources;
    std::vector<KinoraLibraryLoaderData> kinoraLibraries;
    std::vector<std::string> serverResources; // addresses of pictures and texts
    std::string light;                        // file of the light over what lies at atlasPath

    // The folder assets/{0}x/name, and the library assets/name.json on the atlas of the same name.
    static ResourceLoadLibrary screenWithKinoraLibByName(const std::string& name);
};

class SpecialResourceManager : public Object {
public:
    explicit SpecialResourceManager(std::vector<ResourceLoadLibrary> sets) : _sets(std::move(sets)) {}

    void loadResources();

    // Each load ends with one of them: everything is there, or what is missing or broken, a line each with its path.
    EventSender<SpecialResourceManager> completeResourcesLoadEvent{this};
    EventSender<SpecialResourceManager, std::string> errorLoadingEvent{this};

    const AssetManager& assetManager() const { return *_assetManager; }
    LibraryKinora& getKinoraLibraryByName(const std::string& name) const; // throws when there is none

private:
    void onMake() override;
    void onDestroy() override;
    void onFileError(AssetManager*, const std::string& error);
    void onFilesLoaded();

    std::vector<ResourceLoadLibrary> _sets;
    std::map<std::string, std::shared_ptr<LibraryMold>> _molds; // by path; filled by the threads that read
    Owned<AssetManager> _assetManager;
    std::map<std::string, Owned<LibraryKinora>> _kinoraLibraries;
    std::string _errors;
};
