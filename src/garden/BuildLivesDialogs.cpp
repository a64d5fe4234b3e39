#include "garden/BuildLivesDialogs.hpp"

#include "app/Application.hpp"
#include "events/BuildEventLivesData.hpp"
#include "events/BuildLivesController.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "garden/BuildEventLocationScreen.hpp"
#include "garden/Garden.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/RowButton.hpp"
#include "ui/TimerElement.hpp"

namespace { // design units
constexpr double WIDTH = 946, MIDDLE = WIDTH / 2;
constexpr std::uint32_t TIME_LEFT = 0xfbff96, DESCRIPTION = 0x9f3827;
constexpr TextShadow SHADOW{.color = 0, .alpha = 0.35, .offset = {2, 6}};

BuildEventLivesData& lives() {
    return garden().livesData();
}

// A heart with so many lives, what they are for, and what they cost.
Ref<TexturedButton> createLivesButton(const AtlasRef& atlas, int color, int count, const char* textId,
                                      std::vector<Ref<DisplayObject>> price, Action<> onTouched) {
    constexpr int BUTTON_WIDTH = 700, CAPTION_WIDTH = 300;
    const auto heart = make<Container>();
    const auto picture = heart->addChild(ImageUtil::createNewImage(atlas, "lives_christmas_fair", 0, 0, 0.58, 0.58));
    heart->addChild(TextUtil::createTxt("+" + std::to_string(count), {}, {.size = 54, .vertical = "center"}))
        ->setPosition(picture->width() / 2, picture->height() * 0.46);
    const ButtonStyle style{
        .color = color, .maxTextWidth = CAPTION_WIDTH, .width = BUTTON_WIDTH, .textSize = 66, .isCentered = true};
    return make<RowButton>(std::nullopt, Language::getText(textId), style, RowButton::Row{{heart}, std::move(price)},
                           std::move(onTouched));
}
} // namespace

Owned<Dialog> makeBuildLivesDialog(BuildEventLocationScreen& garden) {
    if (lives().isUnlimitedAvailable()) return make<BuildLivesTimerInfoDialog>();
    if (lives().areLivesFull()) return make<BuildLivesInfoDialog>();
    return make<BuildLivesShopDialog>(garden);
}

void BuildLivesInfoDialog::onMake() {
    BuildBaseDialog::onMake();
    const auto close = Action<>(this, [this] { onClose(); });
    createFrame(dialogBackName(), WIDTH, 884);
    createTitle(getText("decorating_event_lives_panel"));
    createInnerContent();
    addButton("BTN_OK", {MIDDLE, okButtonY()}, largeButton(ButtonImagesData::GREEN, 440), close);
    createCloseButton(close);
    present(close);
}

void BuildLivesInfoDialog::createInnerContent() {
    createHeart({476, 326}, 330);
}

void BuildLivesInfoDialog::createHeart(Point light, double y) {
    constexpr double HEART = 1.07;
    addGlow(light);
    const auto heart = addPart(make<Container>(), {464, y});
    heart->setScale(HEART);
    heart->addChild(ImageUtil::createNewImage(art().atlas, "lives_christmas_fair"))->alignPivot();
    createInsideHeart(*heart);
}

void BuildLivesInfoDialog::createInsideHeart(Container& heart) {
    heart.addChild(TextUtil::createTextWithShadow(std::to_string(BuildEventConfig::LIVES_MAX_COUNT), {0, -10},
                                                  {.size = 160, .vertical = "center"}, SHADOW));
}

BuildLivesTimerInfoDialog::BuildLivesTimerInfoDialog() = default;
BuildLivesTimerInfoDialog::~BuildLivesTimerInfoDialog() = default;

void BuildLivesTimerInfoDialog::onMake() {
    BuildLivesInfoDialog::onMake();
    _timer->TimerExpiredEvent.addListener(this, [this] { // they are full, and that is said next
        afterClosedFunction =
            Action<>(this, [] { app().screens().currentScreen()->addDialog(make<BuildLivesInfoDialog>()); });
        startDestroy();
    });
    _timer->StartTimer(lives().getUnlimitedLeftTime(), {.mode = TimerData::TIME_VIEW_MODE_SHORT});
}

void BuildLivesTimerInfoDialog::onDestroy() {
    _timer.reset();
    BuildLivesInfoDialog::onDestroy();
}

void BuildLivesTimerInfoDialog::createInnerContent() {
    createHeart({476, 316}, 310);
    _timer = make<TimerElement>(460, 86, TIME_LEFT);
    _timer->setPosition({MIDDLE, 474});
    _panel->addChild(_timer->content());
}

void BuildLivesTimerInfoDialog::createInsideHeart(Container& heart) {
    const auto sign = heart.addChild(ImageUtil::createNewImage(art().atlas, "icon_for_heart"));
    sign->alignPivot();
    sign->setScale(0.85);
    sign->setPosition(0, adaptSize(-18));
}

BuildLivesShopDialog::BuildLivesShopDialog(BuildEventLocationScreen& garden) : _garden(&garden) {}
BuildLivesShopDialog::~BuildLivesShopDialog() = default;

void BuildLivesShopDialog::onMake() {
    constexpr Point RABBIT{MIDDLE, 284};
    constexpr double RABBIT_SCALE = 0.88;
    BuildBaseDialog::onMake();
    const auto close = Action<>(this, [this] { onClose(); });
    createFrame("cf_dialog_bg_emerald_more_lives_mc3", WIDTH, 1100);
    createTitle(getText("decorating_event_lives_title"));
    addHero("rabbit_lives", RABBIT, RABBIT, "BuildRabbitInloveS")->setScale(RABBIT_SCALE);
    _panel->addChild(TextUtil::createTextWithShadow(std::to_string(lives().livesCount()), {MIDDLE, 347},
                                                    {.size = 110, .vertical = "center"}, SHADOW));
    if (lives().getTimeForRenewLives() > 0) createTimer();

    const AtlasRef atlas = art().atlas;
    const bool hasAd = garden().livesController().isAdsAvailable();
    if (hasAd)
        addButton("watch", {MIDDLE, 700},
                  createLivesButton(atlas, ButtonImagesData::BLUE, 1, "decorating_event_lives_btn_watch",
                                    {ImageUtil::createNewImage(atlas, "cf_clapperboard")},
                                    Action<>::of<&BuildLivesShopDialog::onWatch>(this)));
    const int missing = BuildEventConfig::LIVES_MAX_COUNT - lives().livesCount();
    addButton("refill", {MIDDLE, hasAd ? 884.0 : 786.0},
              createLivesButton(atlas, ButtonImagesData::GREEN, missing, "decorating_event_lives_btn_refil_all",
                                {ImageUtil::createNewImage(app().commonAtlas(), "diamond", 0, 0, 0.78, 0.78),
                                 TextUtil::createTxt(std::to_string(BuildEventConfig::LIVES_REFILL_PRICE), {})},
                                Action<>::of<&BuildLivesShopDialog::onRefill>(this)));
    createCloseButton(close);
    present(close);
}

void BuildLivesShopDialog::createTimer() {
    const auto plate = addPart(ImageUtil::createStaticMovie("time_line_bg_mc1", art().library), {0, 492});
    plate->setX((_dWidth - plate->width()) / 2);
    addText(getText("decorating_event_lives_time"), {MIDDLE, 468},
            {.size = 50, .color = DESCRIPTION, .maxWidth = 570, .vertical = "center"});
    _timer = make<TimerElement>(380, 72, TIME_LEFT);
    _timer->setPosition({MIDDLE, 508});
    _panel->addChild(_timer->content());
    _timer->TimerExpiredEvent.addListener(this, [this] {
        lives().onActivateCheckLives();
        refresh();
    });
    _timer->StartTimer(lives().getTimeForRenewLives(), {.mode = TimerData::TIME_VIEW_MODE_SHORT});
}

void BuildLivesShopDialog::onWatch() {
    constexpr double AT_MOST = 2; // seconds; one that isn't there tells nothing
    if (!std::exchange(_isResponsive, false)) return;
    app().snd().playSound("ClickS");
    addDelayedCall(AT_MOST, [this] { _isResponsive = true; });
    garden().livesController().watchAdForLive(this, [this](bool isWatched) {
        _isResponsive = true;
        if (isWatched) refresh();
    });
}

void BuildLivesShopDialog::onRefill() {
    if (!std::exchange(_isResponsive, false)) return;
    app().snd().playSound("ClickS");
    garden().livesController().buyLivesForDiamonds(this, [this](BonusesBank::Answer answer) {
        _isResponsive = true;
        if (answer == BonusesBank::Answer::paid) {
            app().snd().playSound("BuyS");
            refresh();
        } else if (answer == BonusesBank::Answer::tooFewDiamonds && _garden) {
            _garden->openShop();
        }
    });
}

void BuildLivesShopDialog::refresh() {
    if (isClosing()) return;
    if (_garden) afterClosedFunction = Action<>::of<&BuildEventLocationScreen::showLivesDialog>(_garden.get());
    startDestroy();
}

void BuildLivesShopDialog::onDestroy() {
    _timer.reset();
    BuildBaseDialog::onDestroy();
}
