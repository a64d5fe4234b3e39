#pragma once

// Loads what one dialog alone shows, when it opens. Until all is there nothing can be touched. When something is missing or
// broken, that is reported, and the dialog closes at once: others wait behind it.
//
//     _art = make<DialogArt>(ResourceLoadLibrary::screenWithKinoraLibByName("chestEvent"),
//                            Action<>::of<&WelcomeDialog::build>(this), Action<>::of<&WelcomeDialog::onRemove>(this));

#include "base/Action.hpp"
#include "framework/SpecialResourceManager.hpp"

class Shade;

class DialogArt : public Object {
public:
    DialogArt(ResourceLoadLibrary set, Action<> onLoaded, Action<> onFailed)
        : _set(std::move(set)), _onLoaded(std::move(onLoaded)), _onFailed(std::move(onFailed)) {}

    const SpecialResourceManager& assets() const { return *_assets; }

private:
    void onMake() override;
    void onDestroy() override;
    void unlock();

    const ResourceLoadLibrary _set;
    const Action<> _onLoaded, _onFailed;
    Ref<Shade> _lock;
    Owned<SpecialResourceManager> _assets;
};
