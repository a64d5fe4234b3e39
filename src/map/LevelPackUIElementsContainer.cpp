#include "map/LevelPackUIElementsContainer.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "player/AppData.hpp"
#include "screens/AppLayers.hpp"
#include "screens/ScreenManager.hpp"
#include "settings/SettingsDialog.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/Dialog.hpp"
#include "ui/DiamondCounter.hpp"

namespace { // design units
constexpr int COUNTERS_Y_POS = 18;
constexpr double STARS_X = 20;
constexpr double BOTTOM_SAFE_ZONE = 64, BUTTON_HEIGHT = 200, SETTINGS_X = 138;
constexpr int TOTAL_STAR_COUNT = 3 * AppData::LEVEL_COUNT;
} // namespace

void LevelPackUIElementsContainer::onMake() {
    createContent();
    const double y = adaptSize(COUNTERS_Y_POS) + DeviceInfo::safeZoneTop();
    createStarsCounter(y);
    _diamondCounter = make<DiamondCounter>(DiamondCounter::topPlace(), true);
    app().layers().diamonds->addChild(_diamondCounter->content());
    createButtons();
}

void LevelPackUIElementsContainer::createButtons() {
    _settingsButton = ButtonUtil::createButton("btn_b_b", "icon_settings", Point{SETTINGS_X, 0},
                                               Action<>::of<&LevelPackUIElementsContainer::onSettings>(this));
    _settingsButton->setName("settings");
    addChild(_settingsButton, true);
    updateButtonsPositions();
}

void LevelPackUIElementsContainer::onSettings() {
    app().snd().playSound("ClickS");
    app().screens().currentScreen()->addDialog(make<SettingsDialog>());
}

void LevelPackUIElementsContainer::updateButtonsPositions() {
    _settingsButton->setY(Main::instance().stageHeight() - bannerHeight() -
                          adaptSize(BOTTOM_SAFE_ZONE + BUTTON_HEIGHT / 2));
}

void LevelPackUIElementsContainer::onDestroy() {
    _diamondCounter.reset();
    View::onDestroy();
}

void LevelPackUIElementsContainer::createStarsCounter(double y) {
    constexpr Point STAR{40, 52}, TEXT{236, 56};
    constexpr double MAX_WIDTH = 240, STAR_SCALE = 0.4;
    const auto counter = addChild(make<Container>());
    counter->setPosition(adaptSize(STARS_X), y);
    counter->addChild(ImageUtil::createStaticMovie("topPanelBgMc", app().uiLib()));
    for (const int side : {1, -1}) { // drawn as its left half
        const auto half = counter->addChild(ImageUtil::createNewImage(app().uiAtlas(), "star_e", int(STAR.x),
                                                                      int(STAR.y), side * STAR_SCALE, STAR_SCALE));
        half->alignPivot("right", "center");
    }
    const std::string count = std::to_string(app().data().getTotalStarCount()) + "/" + std::to_string(TOTAL_STAR_COUNT);
    counter->addChild(TextUtil::createTxt(
        count, TEXT, {.size = 66, .color = Dialog::TEXT_COLOR, .maxWidth = MAX_WIDTH, .vertical = "center"}));
}
