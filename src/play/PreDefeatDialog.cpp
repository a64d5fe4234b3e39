#include "play/PreDefeatDialog.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "play/AdditionalMovesEffect.hpp"
#include "play/GameLocation.hpp"
#include "play/GameModes.hpp"
#include "play/MovesOffer.hpp"
#include "services/RewardedAdsManager.hpp"
#include "shop/SpecialOfferBottomElement.hpp"
#include "sound/SoundManager.hpp"
#include "ui/DialogTitleCreator.hpp"
#include "ui/FeatureButtons.hpp"
#include "ui/RewardBigIconElement.hpp"

using MathUtils::DEGREE;

namespace { // design units

constexpr double WIDTH = 936, MIDDLE = WIDTH / 2;
constexpr double HEIGHT = 892, HEIGHT_WITH_BOMBS = 982;
constexpr Point ROPE{MIDDLE, 8};
constexpr double RING_BELOW = 298, RING_SCALE = 1.36;
constexpr double RABBIT_Y = -62, HARD_RABBIT_Y = RABBIT_Y - 92; // holds on to the red sign of a hard level
constexpr double TEXT_Y = 522, BOMBS_Y = 664;
constexpr double BUTTON_Y = 684, BUTTON_Y_WITH_BOMBS = 946; // there it hangs over the edge
constexpr double AD_BUTTON_Y = BUTTON_Y + 340;              // below the panel
constexpr double TEXT_WIDTH = 772;
constexpr double SWING = 3; // degrees to each side

} // namespace

PreDefeatDialog::PreDefeatDialog(GameLocation& level)
    : _level(&level), _offer(level.state().preDefeatCount), _config(PreDefeatConfig::ofOffer(_offer)) {}

PreDefeatDialog::~PreDefeatDialog() = default;

void PreDefeatDialog::onMake() {
    Dialog::onMake();
    const bool hasBombs = _offer > 1;
    setSize(WIDTH, hasBombs ? HEIGHT_WITH_BOMBS : HEIGHT);
    createBlackBack();
    createDialog();
    const std::string title = getText("out_of_moves");
    _level->run().mode == GameMode::HARD_LEVEL ? createTitleHardLevel(title) : createTitle(title);
    createRescue();
    const auto text = TextUtil::getTextSprite(getText(_config.description), 5, {.size = 62, .color = TEXT_COLOR});
    TextUtil::scaleXByMaxWidth(*text, TEXT_WIDTH);
    addPart(text, {MIDDLE, TEXT_Y});
    createBombs();
    const auto goOn = Action<>::of<&PreDefeatDialog::onUseContinue>(this);
    _useBtn = addButton("continue", {MIDDLE, hasBombs ? BUTTON_Y_WITH_BOMBS : BUTTON_Y},
                        FeatureButtons::createUseContinueButton(getText("play_on_for"), _config.diamonds, goOn));
    if (!hasBombs) _sale = SpecialOfferBottomElement::createBelow(*_panel, {_dWidth, _dHeight}, 1.03);
    if (!hasBombs && !_sale) createAdButton();
    const auto giveUp = Action<>::of<&PreDefeatDialog::onGiveUp>(this);
    createCloseButton(giveUp);
    app().snd().playSound("OutOfMovesS");
    present(giveUp);
    _around = make<MovesOffer>(*_level.get());
}

// On low screens the rabbit would sit among the goals.
void PreDefeatDialog::adaptDialogSize(double extraSize1, double extraSize2) {
    Dialog::adaptDialogSize(extraSize1, extraSize2);
    if (!DeviceInfo::isPhone()) _panel->setY(_panel->y() + adaptSize(100));
    if (titleCreator->isHardLevel) _panel->setY(_panel->y() + adaptSize(40));
    if (_sale) _panel->setY(_panel->y() - adaptSize(DeviceInfo::isPhone() ? 110 : 70));
}

double PreDefeatDialog::getPhoneScale() const {
    return !_sale ? Dialog::getPhoneScale() : DeviceInfo::isPhoneLong() ? 1.25 : 1.15;
}

void PreDefeatDialog::createRescue() {
    const int behindTitle = _panel->childIndex(titleCreator->content().get());
    _rope = make<Container>();
    _panel->addChild(_rope, behindTitle);
    _rope->setPosition(ROPE * DeviceAdapt::multiply());
    const auto shine =
        ImageUtil::createLoopPlayMovie("dialog_shine", app().uiLib(), Point{MIDDLE, ROPE.y + RING_BELOW});
    _panel->addChild(shine, behindTitle);
    clock().add(shine.get());
    const auto rope = _rope->addChild(ImageUtil::createNewImage(app().uiAtlas(), "rescue_rope"));
    rope->setX(-rope->width() / 2);
    _moves = make<AdditionalMovesEffect>(5);
    _rope->addChild(_moves->content());
    _moves->setPosition({0, RING_BELOW});
    _moves->content()->setScale(RING_SCALE);
    _rope->setRotation(-SWING * DEGREE);
    swing(1);
    _rabbit = addPart(ImageUtil::createLoopPlayMovie("rabbit_rescue", app().uiLib()), rabbitPlace());
    clock().add(_rabbit.get());
}

Point PreDefeatDialog::rabbitPlace() const {
    return {MIDDLE, titleCreator->isHardLevel ? HARD_RABBIT_Y : RABBIT_Y};
}

void PreDefeatDialog::swing(int side) {
    clock()
        .tween(_rope.get(), 1.6, Ease::inOutSine)
        .to(Property::rotation, side * SWING * DEGREE)
        .onComplete(this, [this, side] { swing(-side); });
}

void PreDefeatDialog::createBombs() {
    constexpr double GAP = 220, ICON = 262, SCALE = 0.74;
    const int kinds =
        int(std::count_if(_config.bombs.begin(), _config.bombs.end(), [](int count) { return count > 0; }));
    double x = MIDDLE - GAP * (kinds - 1) / 2 - ICON * SCALE / 2;
    for (int i = 0; i < int(_config.bombs.size()); ++i) {
        if (_config.bombs[i] == 0) continue;
        addPart(make<BoosterIcon>(Goods::of(Bomb1Id + i).movie, _config.bombs[i]), {x, BOMBS_Y})->setScale(SCALE);
        x += GAP;
    }
}

void PreDefeatDialog::createAdButton() {
    auto& ads = app().get<RewardedAdsManager>();
    if (_level->run().mode == GameMode::CHEST_EVENT || !ads.isAdForDiamondsAvailable()) return;
    const auto watch = Action<>(this, [&ads] {
        app().snd().playSound("ClickS");
        ads.tryToShowRewardedAd(RewardedAdsManager::AD_FOR_DIAMONDS, RewardedAdsManager::REWARD_AD_LOCATION_PREDEFEAT);
    });
    const auto button = addButton("watch", {MIDDLE, AD_BUTTON_Y}, FeatureButtons::createRewardedAdFreeButton(watch));
    ads.adsWatchedEvent.addListener(button.get(), [button = button.get()] { button->destroy(); });
}

void PreDefeatDialog::onUseContinue() {
    _around->buy(Action<>::of<&PreDefeatDialog::onPaid>(this));
}

void PreDefeatDialog::onPaid() {
    _level->continueLevel(std::move(_moves), _config.bombs);
    _rabbit->destroy();
    const auto rabbit = ImageUtil::createLoopPlayMovie("rabbit_cheer", app().uiLib(), rabbitPlace());
    _panel->addChild(rabbit, 0);
    clock().add(rabbit.get());
    clock().call(&app(), 0.3, [] { app().snd().playSound("FlorimCompleteS"); }); // after the clink
    leave();
}

void PreDefeatDialog::onGiveUp() {
    _giveUpIsSelected = true;
    app().snd().playSound("ClickS");
    leave();
}

void PreDefeatDialog::leave() {
    _around->leave();
    startDestroy();
}

void PreDefeatDialog::onRemove() {
    if (_giveUpIsSelected && _level) _level->board().giveUp(); // its loss opens the next dialog
    Dialog::onRemove();
}

void PreDefeatDialog::onDestroy() {
    _sale.reset();
    _around.reset();
    _moves.reset();
    Dialog::onDestroy();
}
