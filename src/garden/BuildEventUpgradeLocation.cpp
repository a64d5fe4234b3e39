#include "garden/BuildEventUpgradeLocation.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/ImageUtil.hpp"
#include "garden/BuildEventUpgradeElement.hpp"
#include "garden/BuildPopUp.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/Garden.hpp"
#include "sound/SoundManager.hpp"
#include "ui/PlayOnce.hpp"

namespace {
constexpr double BUTTERFLY_START = 150, FIREWORKS_Y = -524; // design units
} // namespace

void BuildEventUpgradeLocation::onMake() {
    createContent();
    _layerUpgrades = addChild(make<Container>());
    _layerAbove = addChild(make<Container>());
    _layerAbove->setTouchable(false);
    _layerBuyButtons = addChild(make<Container>());
    _rules = &garden();
    _rules->checkForSaveCompatibility();
    for (const auto& config : BuildEventUpgradeObjectsConfig::objectsConfig()) {
        _upgradeObjects.push_back(make<BuildEventUpgradeElement>(config, *this));
        _layerUpgrades->addChild(_upgradeObjects.back()->content());
    }
    startButterfly(MathUtils::getRandomInt(0, 1) ? 1 : -1);
}

void BuildEventUpgradeLocation::onDestroy() {
    if (_rules) _rules->stopLoopedBuildingSound(true);
    _popUp.reset();
    _upgradeObjects.clear();
    View::onDestroy();
}

void BuildEventUpgradeLocation::update() {
    for (auto& object : _upgradeObjects) object->update();
}

BuildEventUpgradeElement* BuildEventUpgradeLocation::getBuildUpgradeElement(int id) const {
    for (auto& object : _upgradeObjects)
        if (object->elementId() == id) return object.get();
    return nullptr;
}

bool BuildEventUpgradeLocation::hasNews() const {
    return std::ranges::any_of(_upgradeObjects, [](auto& object) { return object->hasNews(); });
}

bool BuildEventUpgradeLocation::isChanging() const {
    return std::ranges::any_of(_upgradeObjects, [](auto& object) { return object->isChanging(); });
}

void BuildEventUpgradeLocation::animateNext() {
    const auto next = std::ranges::find_if(_upgradeObjects, [](auto& object) { return object->hasNews(); });
    if (next != _upgradeObjects.end()) (*next)->startAnimation();
}

void BuildEventUpgradeLocation::createInfoPopUp(const char* textId, Point place) {
    _popUp = make<BuildPopUp>(textId, place);
    addChild(_popUp->content());
    _popUp->destroyEvent.addListener(this, [this] { _popUp.reset(); });
}

void BuildEventUpgradeLocation::playFireworks() {
    if (_fireworks) _fireworks->destroy();
    app().snd().playSound("FireworksLightS");
    _fireworks = &playOnce("fairwork_animation", *_layerAbove, movieClock(), &BuildArt::locationLibrary());
    _fireworks->setY(adaptSize(FIREWORKS_Y));
    _fireworks->labelPassed.addListener(this, [](Timeline*, const std::string& label) {
        if (label == "explode") app().snd().playSound("FireworkExplS");
    });
}

// It crosses the garden, rests beside the screen and comes back.
void BuildEventUpgradeLocation::startButterfly(int direction) {
    const Main& main = Main::instance();
    Movie& butterfly = playOnce("baterfly_animation", *_layerAbove, movieClock(), &BuildArt::locationLibrary());
    butterfly.setScaleX(direction);
    butterfly.setPosition(-direction * (main.stageWidth() / 2 + adaptSize(BUTTERFLY_START)),
                          (0.5 * MathUtils::random().unit() - 0.15) * main.stageHeight());
    butterfly.completeEvent.addListener(this, [this, direction] {
        addDelayedCall(2 + 3 * MathUtils::random().unit(), [this, direction] { startButterfly(-direction); });
    });
}
