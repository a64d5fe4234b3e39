#include "garden/BuildCounters.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "events/BuildEventLivesData.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/Garden.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/PlayOnce.hpp"
#include "ui/TimerElement.hpp"

namespace { // design units
constexpr std::uint32_t BROWN = 0x9e590c, DARK_RED = 0x811200;
constexpr double DESCRIPTION_TEXT_SIZE = 72, COUNT_SIZE = 104;
constexpr double HEART_HEIGHT = 140;
constexpr Point HEART{43, 58}, STATUS{286, 56};
constexpr double PANEL_WIDTH = 290, TIMER_TOP = 40;
constexpr Point ICON{67, 54}, SUNS{310, 56};
constexpr double SUNS_WIDTH = 170;
constexpr double SWELL = 0.1, SETTLE = 7.0 / 30; // seconds
} // namespace

BuildCounterBack::BuildCounterBack(const AtlasRef& atlas, double middleWidth) {
    const auto part = [&](const char* name) {
        const auto image = addChild(make<Image>(atlas->texture(name)));
        image->setTouchable(false);
        return image;
    };
    const auto middle = part("top_panel_e2"), left = part("top_panel_e1"), right = part("top_panel_e1");
    middle->setX(left->width());
    middle->setWidth(adaptSize(middleWidth));
    right->setScaleX(-1);
    right->setX(middle->x() + middle->width() + left->width());
}

void BuildLivesCounter::onMake() {
    createContent();
    content()->setName("lives");
    const AtlasRef atlas = BuildArt::ofScreen().atlas;
    addChild(make<BuildCounterBack>(atlas));
    _heart = addChild(make<Container>());
    _heart->setPosition(HEART * DeviceAdapt::multiply());
    const auto picture = _heart->addChild(ImageUtil::createNewImage(atlas, "lives_christmas_fair"));
    picture->alignPivot();
    picture->setHeight(adaptSize(HEART_HEIGHT));
    picture->setScaleX(picture->scaleY());
    _count = _heart->addChild(TextUtil::createTextWithShadow("", {0, -6}, {.size = COUNT_SIZE, .vertical = "center"},
                                                             {.color = DARK_RED, .alpha = 1, .offset = {2, 6}}));
    _full = addChild(
        TextUtil::createTxt(getText("decorating_event_lives_panel"), STATUS,
                            {.size = DESCRIPTION_TEXT_SIZE, .color = BROWN, .maxWidth = 285, .vertical = "center"}));
    _unlimited = _heart->addChild(ImageUtil::createNewImage(atlas, "heart_unlimited_all"));
    _unlimited->alignPivot();
    _unlimited->setScale(1.15);
    addChild(ButtonUtil::createInvisibleButton({-40, -20, 500, 150}, Action<>(this,
                                                                              [this] {
                                                                                  app().snd().playSound("ClickS");
                                                                                  touchedEvent.dispatch();
                                                                              })))
        ->setName("lives button");
    garden().livesData().livesUpdated.addListener<&BuildLivesCounter::onUpdated>(this);
    showLivesStatus();
}

void BuildLivesCounter::showLivesStatus() {
    const BuildEventLivesData& lives = garden().livesData();
    const bool isUnlimited = lives.isUnlimitedAvailable(), isFull = !isUnlimited && lives.areLivesFull();
    _count->setText(std::to_string(lives.livesCount()));
    for (const auto& text : {_count->backTextField, _count->frontTextField}) text->alignPivot("center", "center");
    for (int i = 0; i < _heart->numChildren(); ++i)
        _heart->childAt(i)->setVisible((_heart->childAt(i) == _unlimited.get()) == isUnlimited);
    _full->setVisible(isFull);
    _timer.reset();
    if (isFull || (!isUnlimited && !lives.isRefilledByTime())) return;
    _timer = make<TimerElement>(332, DESCRIPTION_TEXT_SIZE, BROWN);
    _timer->setPosition(STATUS - Point{0, TIMER_TOP});
    addChild(_timer->content());
    _timer->TimerExpiredEvent.addListener(this, [this] {
        addDelayedCall(0, [this] { // a computer that slept has heard of no new life yet
            garden().livesData().onActivateCheckLives();
            showLivesStatus();
        });
    });
    _timer->StartTimer(isUnlimited ? lives.getUnlimitedLeftTime() : lives.getTimeForRenewLives());
}

Point BuildLivesCounter::landingPlace() const {
    return content()->localToGlobal(_heart->position());
}

// It swells and leans aside, and then shows what has changed.
void BuildLivesCounter::onUpdated() {
    constexpr double SWING = 0.2, SWOLLEN = 1.1, LEAN = -7 * MathUtils::DEGREE;
    Clock& clock = Main::instance().clock();
    clock.removeTweens(_heart.get());
    clock.tween(_heart.get(), SWING, Ease::in)
        .scaleTo(SWOLLEN)
        .to(Property::rotation, LEAN)
        .onComplete(this, [this, &clock] {
            showLivesStatus();
            clock.tween(_heart.get(), SWING, Ease::in).scaleTo(1).to(Property::rotation, 0);
        });
}

void BuildEventCurrencyCounter::onMake() {
    createContent();
    content()->setName("suns");
    const AtlasRef atlas = BuildArt::ofScreen().atlas;
    addChild(make<BuildCounterBack>(atlas, PANEL_WIDTH));
    _icon = addChild(ImageUtil::createNewImage(atlas, BuildResourcesConfig::currencyIcon));
    _icon->alignPivot();
    _icon->setPosition(ICON * DeviceAdapt::multiply());
    _shown = garden().eventData().viewCurrency();
    _text = addChild(TextUtil::createTxt(std::to_string(_shown), SUNS,
                                         {.size = DESCRIPTION_TEXT_SIZE,
                                          .color = BROWN,
                                          .maxWidth = SUNS_WIDTH,
                                          .horizontal = "right",
                                          .vertical = "center"}));
    _text->setName("sunCount");
    garden().currencyViewChanged.addListener(this, [this](BuildEventManager*, int count) { show(count); });
}

Point BuildEventCurrencyCounter::landingPlace() const {
    return content()->localToGlobal(_icon->position());
}

void BuildEventCurrencyCounter::show(int count) {
    Clock& clock = Main::instance().clock();
    const int change = count - std::exchange(_shown, count);
    _text->setText(std::to_string(count));
    TextUtil::applyMaxWidth(*_text, SUNS_WIDTH);
    _text->alignPivot("right", "center");
    if (change > 0) {
        clock.removeTweens(_icon.get());
        clock.tween(_icon.get(), SWELL).scaleTo(1.2).onComplete(this, [this, &clock] {
            clock.tween(_icon.get(), SETTLE).scaleTo(1);
        });
    } else if (change < 0 && _icon->isVisible()) {
        _icon->setVisible(false);
        Movie& burst = playOnce("candy_anim_decrease", *content(), clock, &BuildArt::ofScreen().library);
        burst.setPosition((ICON - Point{75, 72}) * DeviceAdapt::multiply());
        burst.completeEvent.addListener(this, [this] { _icon->setVisible(true); });
    }
}
