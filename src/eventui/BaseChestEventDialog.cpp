#include "eventui/BaseChestEventDialog.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "events/ChestEventManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "screens/AppLayers.hpp"
#include "ui/DialogTitleCreator.hpp"

namespace {

// Design units
constexpr Point COUNTER{32, 18}, KEY{74, 44}, COUNT{213, 53};
constexpr double COUNT_WIDTH = 186;
constexpr double TITLE_WIDTH = 1000, TITLE_TEXT_WIDTH = 780;
constexpr double SLIDE = 0.3; // seconds

class ChestEventDialogsTitle : public DialogTitleCreator {
    std::uint32_t getTextColor() const override { return 0x005e00; }
    void createTitleBackArea() override {
        addChild(ImageUtil::createStaticMovie("Event_Title_dialog", app().uiLib()));
        _titleWidth = adaptSize(TITLE_WIDTH);
        textMaxWidth = TITLE_TEXT_WIDTH;
    }
};

} // namespace

void KeysCounter::onMake() {
    createContent(app().layers().diamonds.get(), Point{adaptSize(COUNTER.x), 0});
    content()->setName("keys");
    addChild(ImageUtil::createStaticMovie("key_counter_body_Mc", app().uiLib()));
    _key = addChild(ImageUtil::createOnePlayMovie("KeySpentAnimation", app().uiLib(), KEY));
    _count = addChild(TextUtil::createTxt("", COUNT, {.size = 68, .color = 0x9f2534, .vertical = "center"}));
    update();
    auto& event = app().get<SpecialEventsManager>().ChestEvent();
    event.EventKeysChanged.addListener<&KeysCounter::update>(this);
    event.EventDecreasingKeys.addListener(this, [this] {
        Clock& clock = Main::instance().clock();
        clock.remove(_key.get());
        clock.add(_key.get());
        _key->goTo(0).playOnce();
    });
    content()->setY(-content()->height());
    Main::instance()
        .clock()
        .tween(content().get(), SLIDE, Ease::outBack)
        .to(Property::y, adaptSize(COUNTER.y) + DeviceInfo::safeZoneTop());
}

void KeysCounter::update() {
    _count->setText(std::to_string(app().get<SpecialEventsManager>().ChestEvent().KeysCount() - _onTheirWay));
    TextUtil::scaleXByMaxWidth(*_count, COUNT_WIDTH);
    _count->alignPivot();
}

Point KeysCounter::landingPlace() const {
    return content()->localToGlobal(KEY * DeviceAdapt::multiply());
}

void KeysCounter::land() {
    _onTheirWay = 0;
    update();
}

void KeysCounter::slideOut() {
    Clock& clock = Main::instance().clock();
    clock.removeTweens(content().get());
    clock.tween(content().get(), SLIDE, Ease::inBack).to(Property::y, -content()->height());
}

BaseChestEventDialog::~BaseChestEventDialog() = default;

Owned<DialogTitleCreator> BaseChestEventDialog::makeTitleCreator() {
    return make<ChestEventDialogsTitle>();
}

void BaseChestEventDialog::startDestroy() {
    if (_keysCounter && !isClosing()) _keysCounter->slideOut();
    Dialog::startDestroy();
}

void BaseChestEventDialog::onDestroy() {
    _keysCounter.reset();
    Dialog::onDestroy();
}
