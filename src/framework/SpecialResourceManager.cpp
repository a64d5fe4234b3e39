/*
 * Queues the files of all sets with an asset manager and, once they are loaded, joins each
 * animation library with its atlas. loadResources() starts this, onFileError() collects messages
 * on the way, and onFilesLoaded() builds the libraries and sends one of the two closing events.
 * What was read from a library's JSON is a mold, shared by all managers through readLibraries, so
 * a later load of the same library skips its file.
 */
#include "framework/SpecialResourceManager.hpp"

#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "framework/DeviceAdapt.hpp"
#include "platform/assets/AssetManager.hpp"

#include <set>

namespace {

// Fills in the first {0} and puts the install folder in front: with factor 2, "assets/{0}x/menu"
// becomes assets/2x/menu there. Passing another factor finds the same art in another size.
std::filesystem::path resolved(std::string path, int factor = DeviceAdapt::scaleFactor()) {
    if (const size_t at = path.find("{0}"); at != std::string::npos) path.replace(at, 3, std::to_string(factor));
    return Main::instance().launch().install / path;
}

// Screens come back, and to read their movies takes longer than to unpack their pictures: once read, they stay.
using LibraryKey = std::pair<std::filesystem::path, double>; // and what its positions were multiplied by
// The multiplier belongs to the key because the positions in a mold are already scaled by it;
// another scale factor needs its own.
std::map<LibraryKey, std::shared_ptr<LibraryMold>> readLibraries;

LibraryKey keyOf(const std::string& path) {
    return {resolved(path), DeviceAdapt::multiply()};
}

} // namespace

ResourceLoadLibrary ResourceLoadLibrary::screenWithKinoraLibByName(const std::string& name) {
    return {"assets/{0}x/" + name, {}, {{"assets/" + name + ".json", name, name}}};
}

void SpecialResourceManager::onMake() {
    _assetManager = make<AssetManager>(Main::instance().clock(), &Main::instance().http());
    _assetManager->errorEvent.addListener<&SpecialResourceManager::onFileError>(this);
    _assetManager->completeEvent.addListener<&SpecialResourceManager::onFilesLoaded>(this);
}

void SpecialResourceManager::loadResources() {
    std::set<std::string> queued; // sets may share a folder
    const auto enqueue = [&](const std::string& path, const std::string& light = {}) {
        // A path is queued once, with the light of its first mention; the light of a repeated one
        // is not looked at.
        if (path.empty() || !queued.insert(path).second) return;
        // Pictures that aren't there for a small screen are the large ones, halved.
        constexpr int LARGE = 4;
        const auto own = resolved(path), large = resolved(path, LARGE);
        // With factor 2, a missing assets/2x/menu is replaced by assets/4x/menu, halved. At factor
        // 4, or in a path without {0}, both names are equal and nothing is halved. If neither
        // exists, the own path is queued.
        const bool isHalved = own != large && !exists(own) && exists(large);
        _assetManager->enqueue(isHalved ? large : own, isHalved, light.empty() ? "" : resolved(light));
    };
    for (const ResourceLoadLibrary& set : _sets) {
        enqueue(set.atlasPath, set.light);
        for (const std::string& path : set.otherResources) enqueue(path);
        for (const KinoraLibraryLoaderData& library : set.kinoraLibraries) {
            if (!queued.insert(library.path).second) continue;
            auto& mold = _molds[library.path];
            if (const auto known = readLibraries.find(keyOf(library.path)); known != readLibraries.end()) {
                // Shares the mold read by an earlier load, so no file is queued for this library.
                mold = known->second;
                continue;
            }
            mold = std::make_shared<LibraryMold>();
            _assetManager->enqueue(resolved(library.path),
                                   [mold, mult = DeviceAdapt::multiply()](const std::string& json) {
                                       *mold = LibraryMold::fromJSON(json, mult);
                                   });
        }
        for (const std::string& url : set.serverResources) _assetManager->enqueueAddress(url);
    }
    _assetManager->load();
}

void SpecialResourceManager::onFileError(AssetManager*, const std::string& error) {
    _errors += error + "\n";
}

void SpecialResourceManager::onFilesLoaded() {
    // Libraries are made only here, after all files, because the atlas of one may come from
    // another set.
    for (const ResourceLoadLibrary& set : _sets)
        for (const KinoraLibraryLoaderData& library : set.kinoraLibraries) {
            try {
                const AtlasRef atlas = _assetManager->atlas(library.atlasName);
                _kinoraLibraries[library.name] = make<LibraryKinora>(*_molds[library.path], atlas.get());
            } catch (const std::exception& error) {
                // A library that can't be made adds its line, and the loop goes on, so the event
                // lists all failures together.
                _errors += library.path + ": " + error.what() + "\n";
            }
        }
    // One error keeps all molds of this load out of the shared store, so none that was left empty
    // or half read is used again. After an error the next manager reads the files anew.
    if (_errors.empty())
        for (const auto& [path, mold] : _molds) readLibraries[keyOf(path)] = mold;
    _molds.clear();
    if (_errors.empty())
        completeResourcesLoadEvent.dispatch();
    else
        errorLoadingEvent.dispatch(_errors);
}

LibraryKinora& SpecialResourceManager::getKinoraLibraryByName(const std::string& name) const {
    const auto it = _kinoraLibraries.find(name);
    if (it == _kinoraLibraries.end()) throw std::runtime_error("no library " + name + " is loaded");
    return *it->second;
}

void SpecialResourceManager::onDestroy() {
    // The libraries were made with pointers to atlases from the asset manager, so they go before
    // it.
    _kinoraLibraries.clear();
    _assetManager.reset();
}
