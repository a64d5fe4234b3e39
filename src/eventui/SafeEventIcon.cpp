/*
 * Builds the map button of the safe from the amount at that moment: the "off" pot with a number
 * below the middle amount, the active one with a number from there on, and with a word instead
 * when full. Nothing here follows later changes, so a new amount needs a new icon.
 */
#include "eventui/SafeEventIcon.hpp"

#include "app/Application.hpp"
#include "events/SafeEventManager.hpp"
#include "eventui/SafeEventDialog.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "player/AppData.hpp"
#include "screens/MapArt.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AnimatedButtons.hpp"

void SafeEventIcon::onMake() {
    createContent();
    const int diamonds = app().data().diamondsInSafe();
    const bool isFull = diamonds >= SafeEventManager::MAX_DIAMONDS_IN_SAFE;
    const bool isForSale = diamonds >= SafeEventManager::MIDDLE_DIAMONDS_IN_SAFE;
    const AtlasRef atlas = MapArt::atlas();
    const auto face = make<Container>();
    face->addChild(ImageUtil::createNewImage(atlas, isForSale ? "icon_pot_active" : "icon_pot_off"));
    face->addChild(ImageUtil::createStaticMovie(isFull ? "eventCounter2BgMc" : "eventCounter3BgMc", MapArt::library(),
                                                Point{4, 166}));
    face->addChild(
        TextUtil::createTxt(isFull ? getText("full_word") : std::to_string(diamonds), {isFull ? 104.0 : 130.0, 198},
                            {.size = 50, .color = 0x904602, .maxWidth = isFull ? 160.0 : 110.0, .vertical = "center"}));
    // It lies over the rest and is unseen at alpha 0, yet still belongs to the face, so the button
    // has these 210 by 220 to touch whatever the pictures cover.
    const auto area = face->addChild(ImageUtil::createSquare(atlas, "blackBack", 1, 6, 210, 220, true, true));
    area->setAlpha(0);
    const auto open = Action<>(this, [] {
        app().snd().playSound("ClickS");
        app().screens().currentScreen()->addDialog(make<SafeEventDialog>());
    });
    addChild(make<DisplayContainerButton>(face, Point{}, open))->setName("safe");
}
