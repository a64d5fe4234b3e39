#include "eventui/ChestEventIcons.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "events/SpecialEventsManager.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "ui/AnimatedButtons.hpp"
#include "ui/PlayOnce.hpp"

namespace {

// It squashes around its middle, and its art stays where it is.
Ref<TouchButton> createButton(const Ref<DisplayObject>& art, const std::string& name, const Action<>& onTouched) {
    const auto button = make<DisplayContainerButton>(art, std::nullopt, onTouched, true);
    button->setPosition(button->pivotX(), button->pivotY());
    button->setName(name);
    return button;
}

ChestEventManager& event() {
    return app().get<SpecialEventsManager>().ChestEvent();
}

} // namespace

void EventCountdown::createCountdown(Point place, double size, std::uint32_t color, double maxWidth, Date timeLeft) {
    _maxWidth = maxWidth;
    _text = addChild(TextUtil::createTxt("", place, {.size = size, .color = color}));
    createTimer(timeLeft);
}

void EventCountdown::updateTimerText(const std::string& text) {
    _text->setText(text);
    TextUtil::scaleXByMaxWidth(*_text, _maxWidth);
    _text->alignPivot();
}

EventLevelIcon::EventLevelIcon(int slot, Action<> onTouched)
    : _slot(slot), _state(event().GetLevelIconState(slot)), _onTouched(std::move(onTouched)) {}

void EventLevelIcon::onMake() {
    createContent();
    const bool isActive = _state == IconStates::Active;
    const char* picture = isActive                     ? "btnPlayEventActive"
                          : _state == IconStates::Done ? "btnPlayEventCompleted"
                                                       : "btnPlayEventDisable";
    const auto art = ImageUtil::createStaticMovie(picture, app().uiLib(), {}, true);
    addChild(createButton(art, "eventLevel" + std::to_string(_slot + 1), _onTouched), isActive);
    if (_state != IconStates::DisableAndTimer) return;
    addChild(ImageUtil::createStaticMovie("eventCounterBgMc", app().uiLib(), Point{-2, 108}));
    createCountdown({-2, 106}, 58, 0x8e4300, 200, event().GetTimeForStartLevel(_slot));
}

void ChestIcon::onMake() {
    createContent();
    addChild(ImageUtil::createStaticMovie("EventXmas_box_EggbgMc", app().uiLib(), Point{-150, -200}));
    _closed = addChild(make<Container>());
    const bool canOpen = event().canOpenChest(_chest);
    const std::string name = "event_box" + std::to_string(_chest + 1);
    const auto movie = ImageUtil::createLoopPlayMovie(canOpen ? name + "_ready" : name, app().uiLib(), {}, true);
    if (canOpen) {
        movie->goTo(MathUtils::getRandomInt(0, movie->numFrames() - 1)).loop(); // no two in step
        Main::instance().clock().add(movie.get());
    }
    _closed->addChild(createButton(movie, "chest" + std::to_string(_chest + 1), _onTouched));
    if (const Date wait = event().GetTimeForOpenChest(_chest)) createCountdown({0, 156}, 52, 0xcf8e47, 200, wait);
}

void ChestIcon::open() {
    constexpr double UNTIL_CLOSED = 0.9; // seconds
    playOnce(("event_box" + std::to_string(_chest + 1) + "_open").c_str(), *content(), Main::instance().clock());
    _closed->setVisible(false);
    addDelayedCall(UNTIL_CLOSED, [this] { _closed->setVisible(true); });
}
