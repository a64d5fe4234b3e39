#include "garden/BuildEventGate.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/TextUtil.hpp"
#include "garden/BuildEventLocationScreen.hpp"
#include "garden/BuildLevelScreen.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/Garden.hpp"
#include "screens/ScreenManager.hpp"

Gate::GateData BuildEventGate::gateData() const {
    return {&_library, "gateMc", "gate_exitMc", false, 1780};
}

Ref<DisplayObject> BuildEventGate::createText() const {
    constexpr std::uint32_t DARK_ROSE = 0x7d1448;
    return TextUtil::createTextWithShadow(getText("loading") + "...", {}, {.size = 80, .font = TextUtil::GATE},
                                          {.color = DARK_ROSE, .alpha = 1, .offset = {0, 7}});
}

void BuildEventGateArt::onMake() {
    app().screens().onScreenChanged.addListener(this,
                                                [this](ScreenManager*, const Screen* screen) { follow(*screen); });
}

void BuildEventGateArt::onDestroy() {
    _art.reset();
}

Owned<Gate> BuildEventGateArt::makeGate() const {
    if (!_isLoaded) return make<Gate>();
    return make<BuildEventGate>(BuildArt::gateLibrary(*_art));
}

void BuildEventGateArt::follow(const Screen& screen) {
    const bool isMap = screen.name() == ScreenNames::LEVEL_PACK;
    const bool isNear = dynamic_cast<const BuildEventLocationScreen*>(&screen) ||
                        dynamic_cast<const BuildLevelScreen*>(&screen) || (isMap && garden().canShowBuildEventIcon());
    if (isNear && _art) return;
    _isLoaded = false;
    _art.reset();
    if (!isNear) return;
    _art = make<SpecialResourceManager>(std::vector{BuildResourcesConfig::createResourceForGate()});
    _art->completeResourcesLoadEvent.addListener(this, [this] { _isLoaded = true; });
    _art->errorLoadingEvent.addListener(this, [this](SpecialResourceManager*, const std::string& problem) {
        _art.reset(); // the next screen tries again
        throw std::runtime_error(problem);
    });
    _art->loadResources();
}
