#include "ui/DialogArt.hpp"

#include "app/Application.hpp"
#include "screens/AppLayers.hpp"
#include "ui/Shade.hpp"

void DialogArt::onMake() {
    _lock = app().layers().superDialog->addChild(make<Shade>());
    _assets = make<SpecialResourceManager>(std::vector{_set});
    _assets->completeResourcesLoadEvent.addListener(this, [this] {
        unlock();
        _onLoaded();
    });
    _assets->errorLoadingEvent.addListener(this, [this](SpecialResourceManager*, const std::string& problem) {
        unlock();
        Errors::boundary("art of a dialog", [&] { throw std::runtime_error(problem); });
        _onFailed();
    });
    _assets->loadResources();
}

void DialogArt::unlock() {
    if (_lock) std::exchange(_lock, nullptr)->destroy();
}

void DialogArt::onDestroy() {
    unlock();
    _assets.reset();
}
