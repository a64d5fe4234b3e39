#pragma once

// The hallway that all rooms share: how to reach whoever lives as long as the game, and the pictures that stay. Nothing else
// stands here, so that everything may include it; whoever calls somebody includes that one's own header.

#include "base/Object.hpp"

#include <memory>
#include <stdexcept>
#include <vector>

class AppData;
class AppLayers;
class BonusesBank;
class LibraryKinora;
class MusicManager;
class ScreenManager;
class SoundManager;
class TextureAtlas;
using AtlasRef = std::shared_ptr<const TextureAtlas>;

class Application : public Object {
public:
    Application();
    static Application& instance();

    template <class T> T& get() const { // whoever onMake() has started
        if (!place<T>) throw std::logic_error("asked for before its start");
        return static_cast<T&>(*place<T>);
    }
    // Those whom everybody calls
    AppData& data() const;
    BonusesBank& bonusesBank() const;
    AppLayers& layers() const;
    ScreenManager& screens() const;
    SoundManager& snd() const;
    MusicManager& mus() const;

    bool isNotFirstLaunch() const;

    // Pictures and movies that stay for the whole run. The gate's are there first, the others before the first screen;
    // those of one screen are found through screens().
    AtlasRef gateAtlas() const;
    AtlasRef commonAtlas() const;
    AtlasRef uiAtlas() const;
    LibraryKinora& gateLib() const;
    LibraryKinora& gameLib() const;
    LibraryKinora& uiLib() const;

private:
    struct Part {
        Owned<Object> object;
        Object** place;
    };
    template <class T> static inline Object* place = nullptr;

    void onMake() override;
    void onDestroy() override;
    void onGateAssetsLoaded();
    template <class T, class... A> T& start(A&&... arguments);

    std::vector<Part> _parts; // in start order; the last one ends first
    bool _isFirstLaunch = false;
};

inline Application& app() {
    return Application::instance();
}
