#include "devtools/Cheats.hpp"

#include "app/Application.hpp"
#include "app/CommonLoad.hpp"
#include "app/Main.hpp"
#include "cloud/ErrorReports.hpp"
#include "devtools/BuildFacts.hpp"
#include "devtools/CheatDialogs.hpp"
#include "devtools/CheatPanels.hpp"
#include "devtools/DevOverlays.hpp"
#include "devtools/LayoutHelper.hpp"
#include "devtools/MemoryTracker.hpp"
#include "devtools/StatsDisplay.hpp"
#include "devtools/editor/LevelWorkshop.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/TextUtil.hpp"
#include "garden/BuildEventLocationScreen.hpp"
#include "map/LevelPack.hpp"
#include "menu/Story.hpp"
#include "platform/window/Window.hpp"
#include "play/GameLocation.hpp"
#include "play/GameModes.hpp"
#include "play/LevelScreen.hpp"
#include "player/AppData.hpp"
#include "screens/AppLayers.hpp"
#include "screens/ScreenManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/Dialog.hpp"

Cheats::~Cheats() = default;

void Cheats::onMake() {
    _workshop = make<LevelWorkshop>();
    createContent(app().layers().cheat.get());
    content()->setName("cheats");
    CommonLoad& load = app().get<CommonLoad>();
    load.loadedEvent.addListener<&Cheats::createCornerButton>(this);
    load.loadedUIEvent.addListener(this, [this] { _isLoaded = true; });
    Main::instance().window().keyEvent.addListener(this, [this](Window*, const Key& key) { onKey(key); });
    _layoutHelper = make<LayoutHelper>();
    Main::instance().errors().reportedEvent.addListener(this, [this](ErrorReports*, const ErrorRecord& error) {
        addDelayedCall(0, [this, error, where = getErrorDescription()] { // not in the middle of what has failed
            if (_isLoaded) addOverlay(make<BugDialog>(error, where));
        });
    });
}

void Cheats::onDestroy() {
    hide();
    _overlays.clear();
    _stats.reset();
    _layoutHelper.reset();
    _workshop.reset();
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
    app().screens().onScreenChanged.addListener(this, [corner](ScreenManager*, const Screen* screen) {
        corner->setVisible(screen->name() != ScreenNames::LEVEL_EDITOR);
    });
}

void Cheats::onKey(const Key& key) {
    if (!key.isDown || key.isRepeated) return;
    switch (key.code) {
    case 'S': return cheatLevel(Board::Cheat::reshuffle);
    case 'C': openDialog<CheatDialogChestEvent>(); return hide();
    case Key::CTRL: return toggle();
    case 'M': return MemoryTracker::gcAndCheck();
    case 'Q': return onQ();
    case 'R': return updateScreen();
    default: return;
    }
}

void Cheats::toggle() {
    if (!_isLoaded) return app().get<CommonLoad>().loadedUIEvent.listenOnce<&Cheats::toggle>(this);
    _menu ? hide() : show();
}

void Cheats::onQ() {
    if (!_isLoaded) return app().get<CommonLoad>().loadedUIEvent.listenOnce<&Cheats::onQ>(this);
    if (onQCheat) onQCheat();
}

void Cheats::show() {
    const Main& main = Main::instance();
    _menu = addChild(make<Container>());
    _menu->setName("cheatsMenu");
    const auto back = _menu->addChild(ButtonUtil::createInvisibleButton(Action<>::of<&Cheats::hide>(this)));
    back->setAlpha(1);
    const auto buttons = _menu->addChild(make<Container>());
    buttons->setY(DeviceInfo::safeZoneTop());
    _panels.push_back(make<LeftCheatsPanel>(*this, *buttons));
    _panels.push_back(make<MiddleCheatsPanel>(*this, *buttons));
    _panels.push_back(make<RightCheatsPanel>(*this, *buttons));
    const auto status = buttons->addChild(createStatus());
    const double room = main.stageHeight() - adaptSize(10) - buttons->y(),
                 needed = buttons->height() + status->height();
    status->setY(std::max(room, needed) - status->height());
    // All of it stands above the banner, also on a low screen.
    buttons->setScaleY((main.stageHeight() - bannerHeight()) / main.stageHeight() * std::min(room / needed, 1.));
}

Ref<DisplayObject> Cheats::createStatus() const {
    const auto known = [](const std::string& id, const char* instead) { return id.empty() ? instead : id; };
    const AppData& data = app().data();
    const auto built = BuildFacts::date();
    const std::string text = " PID: " + known(data.playerId, "no player ID") +
                             " DevId: " + known(data.deviceId, " no have dev id") + "   " +
                             (built ? BuildFacts::localText(*built) : "");
    return TextUtil::createTxt(text, {768, 0}, {.size = 48, .maxWidth = 1500});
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
    if (auto tool = LevelWorkshop::again(*screen))
        next = std::move(tool);
    else if (dynamic_cast<const LevelScreen*>(screen))
        next = Ways::levelScreen(loc() ? loc()->run() : GameModes::onMap(app().data().levelNum));
    else if (dynamic_cast<const LevelPack*>(screen))
        next = make<LevelPack>(LevelPackInitVO{});
    else if (dynamic_cast<const BuildEventLocationScreen*>(screen))
        next = make<BuildEventLocationScreen>(false);
    else if (auto* story = dynamic_cast<const Story*>(screen))
        next = make<Story>(story->exit());
    else
        next = Ways::home();
    screens.changeScreen(std::move(next), false);
}

void Cheats::toggleStats() {
    _stats ? _stats.reset() : void(_stats = make<StatsDisplay>());
}

void Cheats::showLogs() {
    std::string log;
    for (const ErrorRecord& error : Main::instance().errors().errors())
        log += (log.empty() ? "" : "\n") + error.name + ": " + error.message + " (" + error.stack + ")";
    addOverlay(make<DevLogsDialog>(DevLogsDialog::Data{.description = log.empty() ? "no errors in this run" : log}));
}

void Cheats::addOverlay(Owned<DevOverlay> overlay) {
    overlay->goneEvent.addListener(this, [this](DevOverlay* gone) {
        std::erase_if(_overlays, [gone](const auto& each) { return each.get() == gone; });
    });
    _overlays.push_back(std::move(overlay));
}

void cheatLevel(Board::Cheat what) {
    if (!loc()) return;
    const Phase phase = loc()->board().phase();
    const bool isOffered = phase == Phase::offer && what < Board::Cheat::useUpMoves; // then it can still end
    if (phase != Phase::play && !isOffered) return;
    if (what != Board::Cheat::reshuffle) // else it waits until the level goes on
        for (const auto& dialogs = app().screens().currentScreen()->dialogs(); const auto& dialog : dialogs)
            dialog->startDestroy();
    loc()->board().cheat(what);
}
