#include "eventui/ChestEventInfoDialogs.hpp"

#include "app/Application.hpp"
#include "events/ChestEventManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "sound/SoundManager.hpp"
#include "ui/TimerElement.hpp"

namespace {

constexpr double RABBIT_Y = 34; // design units

Ref<DisplayObject> createRabbit() {
    return ImageUtil::createStaticMovie("ChestEvent_PauseExitIconStatic", app().uiLib());
}

} // namespace

void OneButtonInfoChestEventDialog::onMake() {
    SimpleInfoDialog::onMake();
    const auto text = TextUtil::getTextSprite(getText(_layout.text), 10, {.color = TEXT_COLOR});
    _height = _layout.textTop + DeviceAdapt::deAdaptSize(text->height()) + _layout.bottom;
    setSize(_layout.width, _height);
    createBlackBack();
    createDialog();
    TextUtil::scaleXByMaxWidth(*text, _layout.maxTextWidth);
    addPart(text, {_layout.width / 2, _layout.textTop})->alignPivot("center", "top");
    if (_layout.hasRabbit) addPart(createRabbit(), {_layout.width / 2, RABBIT_Y});
    createAdditionalElements();
    createButton();
}

void OneButtonInfoChestEventDialog::createButton() {
    const auto onOk = Action<>::of<&OneButtonInfoChestEventDialog::onClose>(this);
    addOkButton({_layout.width / 2, _height - 10}, onOk);
    present(onOk);
}

ChestEventLevelNotAvailableDialog::~ChestEventLevelNotAvailableDialog() = default;

void ChestEventLevelNotAvailableDialog::createAdditionalElements() {
    constexpr double ABOVE_BUTTON = 302;
    const double y = height() - ABOVE_BUTTON;
    addPart(ImageUtil::createStaticMovie("timer_box_bgMc", app().uiLib()), {318, y});
    _timer = make<TimerElement>(336, 78, 0x4b2a4b);
    _timer->setPosition({576, y + 22});
    _panel->addChild(_timer->content());
    _timer->TimerExpiredEvent.addListener(this, [this] { onClose(); });
    _timer->StartTimer(app().get<SpecialEventsManager>().ChestEvent().GetTimeForStartLevel(_slot));
}

void ChestEventLevelNotAvailableDialog::onDestroy() {
    _timer.reset();
    SimpleInfoDialog::onDestroy();
}

void ChestEventPauseExitDialog::onMake() {
    YesNoInfoDialog::onMake();
    addPart(createRabbit(), {526, RABBIT_Y});
}

void ChestEventPauseExitDialog::onYesHandler() {
    YesNoInfoDialog::onYesHandler();
    app().snd().playSound("ClickS");
    startDestroy();
    _leave();
}

void ChestEventPreDefeatExitDialog::createButton() {
    addButton("exit_level_button", {576, height() - 142}, {.color = ButtonImagesData::GREY, .maxTextWidth = 590},
              Action<>(this, [this] {
                  onClose();
                  _leave();
              }));
    present({});
}

void ChestEventPreDefeatExitDialog::adaptDialogSize(double, double) {
    const bool isPhone = DeviceInfo::isPhone();
    const double scale = DeviceInfo::isPhoneLong() ? 1 : isPhone ? 0.9 : 0.8, margin = adaptSize(isPhone ? 130 : 100);
    _panel->setScale(scale);
    _panel->setPosition(_panel->x() + _dWidth * (1 - scale) / 2,
                        std::min(_panel->y(), _buttonY - _dHeight * scale - margin));
}
