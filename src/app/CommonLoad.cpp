#include "app/CommonLoad.hpp"

#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "framework/DeviceAdapt.hpp"
#include "framework/Language.hpp"
#include "framework/TextUtil.hpp"
#include "platform/assets/AssetManager.hpp"
#include "platform/display/Font.hpp"
#include "platform/display/OutlineFont.hpp"
#include "platform/files/Files.hpp"

namespace {

// The letters lie in an atlas, under the font's name; their description is a file beside it.
void addFont(const std::string& name, const AssetManager& assets, const std::string& atlas) {
    const auto file = Main::instance().launch().install / "assets/fonts" / (name + ".fnt");
    Font::add(name, Files::read(file, [&](const std::string& description) {
                  return std::make_shared<BitmapFont>(description, assets.atlas(atlas)->texture(name),
                                                      DeviceAdapt::multiply());
              }));
}

} // namespace

Owned<SpecialResourceManager> CommonLoad::load(std::vector<ResourceLoadLibrary> sets, void (CommonLoad::*onLoaded)()) {
    auto manager = make<SpecialResourceManager>(std::move(sets));
    const auto giveUp = [](SpecialResourceManager*, const std::string& problem) { Main::instance().giveUp(problem); };
    manager->errorLoadingEvent.addListener(this, giveUp);
    manager->completeResourcesLoadEvent.addListener(this, [this, onLoaded, giveUp] {
        try {
            (this->*onLoaded)();
        } catch (const std::exception& e) {
            giveUp(nullptr, e.what());
        }
    });
    manager->loadResources();
    return manager;
}

void CommonLoad::loadGate() {
    _gate = load({{"assets/{0}x/gate", {"assets/localization.xml"}, {{"assets/gate/gate.json", "gate", "gate"}}}},
                 &CommonLoad::onGateLoaded);
}

void CommonLoad::onGateLoaded() {
    addFont(TextUtil::GATE, _gate->assetManager(), "gate");
    Language::read(*_gate->assetManager().text("localization"));
    loadedEvent.dispatch();
}

void CommonLoad::loadUI() {
    _ui = load({{"assets/{0}x/common", {}, {{"assets/game_lib.json", "game_lib", "common"}}},
                {"assets/{0}x/ui", {}, {{"assets/ui_lib.json", "ui_lib", "ui"}}}},
               &CommonLoad::onUILoaded);
}

void CommonLoad::onUILoaded() {
    addFont(TextGetter::mainType, _ui->assetManager(), "ui");
    addFont(TextUtil::AMOUNTS, _ui->assetManager(), "ui");
    addFont(TextUtil::SCORE, _ui->assetManager(), "common");
    addFont(TextUtil::WORDS, _ui->assetManager(), "common");
    loadedUIEvent.dispatch();
}
