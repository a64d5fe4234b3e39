#include "devtools/Cheats.hpp"

#include "app/Application.hpp"
#include "app/CommonLoad.hpp"
#include "app/Main.hpp"
#include "devtools/CheatPanels.hpp"
#include "framework/DeviceInfo.hpp"
#include "map/LevelPack.hpp"
#include "platform/window/Window.hpp"
#include "play/GameModes.hpp"
#include "play/LevelScreen.hpp"
#include "player/AppData.hpp"
#include "screens/AppLayers.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "ui/ButtonUtil.hpp"

void Cheats::onMake() {
    createContent(app().layers().cheat.get());
    content()->setName("cheats");
    CommonLoad& load = app().get<CommonLoad>();
    load.loadedEvent.addListener<&Cheats::createCornerButton>(this);
    load.loadedUIEvent.addListener(this, [this] { _isLoaded = true; });
    Main::instance().window().keyEvent.addListener(this, [this](Window*, const Key& key) { onKey(key); });
}

void Cheats::onDestroy() {
    hide();
    View::onDestroy();
}

void Cheats::createCornerButton() {
    constexpr double SIZE = 140; // design units
    const auto corner = addChild(
        ButtonUtil::createButton("shadow", "", {}, Action<>::of<&Cheats::toggle>(this), app().gateAtlas(), false));
    corner->setName("cheatsCorner");
    corner->setWidth(adaptSize(SIZE));
    corner->setHeight(adaptSize(SIZE));
    corner->setAlpha(0);
}

void Cheats::onKey(const Key& key) {
    if (!key.isDown || key.isRepeated) return;
    switch (key.code) {
    case Key::CTRL: toggle(); break;
    case 'R': updateScreen(); break;
    default: break;
    }
}

void Cheats::toggle() {
    _menu ? hide() : show();
}

void Cheats::show() {
    if (!_isLoaded) return;
    const auto back = ButtonUtil::createInvisibleButton(Action<>::of<&Cheats::hide>(this));
    back->setAlpha(1);
    _menu = addChild(make<Container>());
    _menu->addChild(back);
    const auto buttons = _menu->addChild(make<Container>());
    buttons->setY(DeviceInfo::safeZoneTop());
    _panels.push_back(make<LeftCheatsPanel>(*this, *buttons));
    _panels.push_back(make<MiddleCheatsPanel>(*this, *buttons));
}

void Cheats::hide() {
    _panels.clear();
    if (_menu) std::exchange(_menu, nullptr)->destroy();
}

void Cheats::updateScreen() {
    ScreenManager& screens = app().screens();
    const Screen* screen = screens.currentScreen();
    if (!screen) return;
    Owned<Screen> next;
    if (dynamic_cast<const LevelScreen*>(screen))
        next = make<LevelScreen>(GameModes::onMap(app().data().levelNum));
    else if (dynamic_cast<const LevelPack*>(screen))
        next = make<LevelPack>(LevelPackInitVO{});
    else
        next = Ways::home();
    screens.changeScreen(std::move(next), false);
}
