#include "garden/BuildLeaveDialogs.hpp"

#include "app/Application.hpp"
#include "garden/BuildButtons.hpp"
#include "garden/BuildContinueOffer.hpp"
#include "rules/BoardState.hpp"
#include "rules/TileKind.hpp"
#include "sound/SoundManager.hpp"

namespace { // design units
constexpr double WIDTH = 1080, HEIGHT = 766, MIDDLE = WIDTH / 2;
constexpr Point SUNS{692, 100}, OFFER{MIDDLE, 688};
constexpr double WARNING_Y = 240;
constexpr std::uint32_t TERRACOTTA = 0xba5735;
constexpr double GLIDE = 0.2; // seconds
} // namespace

void BuildLeaveDialog::onMake() {
    BuildBaseDialog::onMake();
    createFrame("cf_dialog_bg_emerald_predefeat_mc1", WIDTH, HEIGHT);
    const int count = _state.goals.getTileGrabbedCount(TILE_STAR);
    const std::string suns = std::to_string(count);
    std::string warning = getText(count ? "florim_warning" : "exit_event_level");
    if (const size_t place = warning.find("{0}"); place != std::string::npos) warning.replace(place, 3, suns);
    addPart(TextUtil::createTextWithShadow(suns, {}, {.size = 110, .maxWidth = 250, .vertical = "center"}), SUNS);
    addPart(TextUtil::getTextSprite(warning, 4, {.size = 68, .color = TERRACOTTA, .maxWidth = 960}),
            {MIDDLE, WARNING_Y});
}

void BuildExitLevelDialog::onMake() {
    BuildLeaveDialog::onMake();
    const auto no = Action<>(this, [this] { onClose(); });
    createTouchButtonFullScreen(no);
    addNonTouchableImage();
    const auto add = [&](const char* textId, double x, ButtonImagesData::Id color, const Action<>& answer) {
        addButton(textId, {x, 425},
                  BuildButtons::createCaptionButton(art().atlas, color, getText(textId), 320, 230, answer));
    };
    add("yes", 320, ButtonImagesData::PINK_EVENT, Action<>::of<&BuildExitLevelDialog::onYes>(this));
    add("no", WIDTH - 320, ButtonImagesData::BLUE_EVENT, no);
    createCloseButton(no);
    present(no);
}

void BuildExitLevelDialog::onYes() {
    app().snd().playSound("ClickS");
    startDestroy();
    confirmEvent.dispatch();
}

BuildPreDefeatClose::~BuildPreDefeatClose() = default;

void BuildPreDefeatClose::onMake() {
    BuildLeaveDialog::onMake();
    addButton("exit", {MIDDLE, 422},
              BuildButtons::createCaptionButton(art().atlas, ButtonImagesData::BLUE_EVENT, getText("exit_level_button"),
                                                700, 590, Action<>::of<&BuildPreDefeatClose::onExit>(this)));
    _offer = make<BuildContinueOffer>(_state.preDefeatCount, Action<>::of<&BuildPreDefeatClose::onUseContinue>(this));
    addChild(_offer->content());
    present({});
}

void BuildPreDefeatClose::tweenDialog() {
    const double scale = _panel->scaleX();
    const Point place = _panel->position() + OFFER * (DeviceAdapt::multiply() * scale);
    Container& offer = *_offer->content();
    offer.setScale(scale);
    offer.setPosition(content()->globalToLocal(_button));
    clock().tween(&offer, GLIDE).moveTo(place.x, place.y);
    BuildLeaveDialog::tweenDialog();
}

void BuildPreDefeatClose::onDialogShowEnd() {
    BuildLeaveDialog::onDialogShowEnd();
    joinPanel();
}

void BuildPreDefeatClose::joinPanel() {
    const Ref<Container>& offer = _offer->content();
    if (offer->parent() == _panel.get()) return;
    clock().removeTweens(offer.get());
    Transform::moveToAnotherParent(offer, *_panel);
}

void BuildPreDefeatClose::startDestroy() {
    joinPanel();
    BuildLeaveDialog::startDestroy();
}

void BuildPreDefeatClose::onExit() {
    app().snd().playSound("ClickS");
    startDestroy();
    OnSelectGiveUp.dispatch();
}

void BuildPreDefeatClose::onUseContinue() {
    OnSelectContinue.dispatch();
}

void BuildPreDefeatClose::onDestroy() {
    _offer.reset();
    BuildLeaveDialog::onDestroy();
}
