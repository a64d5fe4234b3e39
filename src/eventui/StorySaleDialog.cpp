/*
 * Lays the packs that are still to be had over the sale's picture and lets the player take them. A
 * touch goes to take, which hands the pack to the StorySaleEventManager; the pack leaves the
 * dialog only when packTakenEvent brings onTaken, so the display follows the sale and not the
 * touch. Pack 0 is free and the others are bought; the same index serves PACKS_Y, _packs and the
 * manager's calls.
 */
#include "eventui/StorySaleDialog.hpp"

#include "app/Application.hpp"
#include "events/StorySaleEventManager.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "player/BonusesBank.hpp"
#include "shop/PurchaseFlight.hpp"
#include "sound/SoundManager.hpp"
#include "store/IAPItemData.hpp"
#include "ui/DialogTitleCreator.hpp"
#include "ui/PlayOnce.hpp"

namespace {

// Design units.
constexpr double WIDTH = 1280, HEIGHT = 1703, MIDDLE = WIDTH / 2, RIBBON = 736;
constexpr SalePlace PICTURE{143, 196, 990, 1234};
constexpr double PACKS_X = 125, PACKS_Y[] = {201, 613, 1025};
constexpr Point PACK_MIDDLE{490, 211};
constexpr std::uint32_t COLOR = 0xb26e1b;

StorySaleEventManager& sale() {
    return app().get<StorySaleEventManager>();
}

} // namespace

Ref<DisplayObject> StorySaleDialog::createPicture(const std::string& name, const SalePlace& place) {
    const TextureRef texture = sale().picture(name);
    // An empty container rather than null, so callers can align, mirror or add the result without
    // a check.
    if (!texture) return make<Container>();
    const auto picture = make<Image>(texture);
    picture->setTouchable(false);
    picture->setPosition(Point{place.x, place.y} * DeviceAdapt::multiply());
    picture->setWidth(adaptSize(place.width));
    picture->setHeight(adaptSize(place.height));
    return picture;
}

void StorySaleDialog::onMake() {
    SellingDialog::onMake();
    sale().onDialogOpened();
    setSize(WIDTH, HEIGHT);
    createBlackBack();
    createDialog();
    titleCreator->ribbonWidth = RIBBON;
    createTitle(sale().texts().title);
    createDecorations();
    createTexts();
    createCloseButton();
    // Added before the packs, so that they cover it. Packs taken earlier aren't made, and their
    // entries in _packs stay null.
    _panel->addChild(createPicture(sale().CurrentEvent().imageName, PICTURE));
    for (const int pack : {1, 0, 2}) // the middle one lies below the others
        if (!sale().isTaken(pack)) createPack(pack);
    sale().packTakenEvent.addListener(this, [this](StorySaleEventManager*, int pack) { onTaken(pack); });
    createCounter();
    const double above = DeviceInfo::isPhone() ? 190 : 330; // for the decoration
    present(Action<>::of<&StorySaleDialog::startDestroy>(this), -adaptSize(above));
}

double StorySaleDialog::getPhoneScale() const {
    return IPHONE_SCALE * (DeviceInfo::isPhoneLong() ? 0.82 : 0.76);
}

void StorySaleDialog::createDecorations() {
    const StorySaleEventData& event = sale().CurrentEvent();
    if (event.decorTopData) {
        const auto top = _panel->addChild(createPicture(event.decorName, *event.decorTopData));
        // With the pivot moved, the place that the sale gives is the picture's bottom middle, not
        // its top left corner.
        top->alignPivot("center", "bottom");
    }
    if (!event.decorSideData) return;
    _panel->addChild(createPicture(event.decorSideName, *event.decorSideData));
    const auto right = _panel->addChild(createPicture(event.decorSideName, *event.decorSideData));
    // A mirror image: the negative scale draws it leftwards from its x. In a dialog 1280 wide, a
    // picture 100 wide at 20 fills 20 to 120, and its twin 1260 down to 1160.
    right->setX(_dWidth - right->x());
    right->setScaleX(-right->scaleX());
}

void StorySaleDialog::createTexts() {
    const TextStyle style{.size = 52, .color = COLOR, .maxWidth = 960, .vertical = "center"};
    addText(sale().texts().descrTop, {MIDDLE, 165}, style);
    _bottomText = addText(sale().texts().descrBottom, {MIDDLE, 1510}, style);
    _bottomText->setVisible(!sale().areAllTaken());
}

void StorySaleDialog::createPack(int pack) {
    // The index is the reward's good, so a pack may hold only goods 0 to 5; a further one needs a
    // place here.
    constexpr double COUNTS_X[] = {0, 116, 312, 707, 902, 508}; // by good
    const auto holder = _packs[pack] = addPart(make<Container>(), {PACKS_X, PACKS_Y[pack]});
    const bool isFree = pack == 0;
    const auto frame = holder->addChild(
        ImageUtil::createLoopPlayMovie(isFree ? "simple_shop_frame6" : "simple_shop_frame7", app().uiLib()));
    clock().add(frame.get());
    const auto write = [&](const std::string& text, Point place, const TextStyle& style) {
        holder->addChild(TextUtil::createTxt(text, place, style));
    };
    const TextStyle counts{.size = 72, .color = TEXT_COLOR, .vertical = "center"};
    // The button's action keeps this reference, and so does the purchase callback in take, so the
    // offer has to outlive both.
    const StorySalePack::Offer& offer = sale().offerOf(pack);
    std::string label = sale().texts().buttonFree;
    if (isFree) {
        write("1", {508, 62}, counts);
    } else {
        const IAPItemData& item = *IAPItemData::getDataByProduct(offer.product);
        for (const Reward& reward : item.contents)
            write(std::to_string(reward.count), {COUNTS_X[reward.good], 62}, counts);
        holder->addChild(TextUtil::createTextWithShadow("-" + std::to_string(offer.discount) + "%", {-62, 194},
                                                        {.size = 78, .maxWidth = 146, .vertical = "center"},
                                                        {0x5c0a20, 0.5, {0, 4}}));
        label = item.formattedPrice();
    }
    const auto onTouched = Action<>(this, [this, pack, &offer] { take(pack, offer); });
    const auto button = make<TexturedButton>(
        TouchButton::inStageUnits(Point{510, 322}), label,
        ButtonStyle{.maxTextWidth = 290, .width = 370, .textSize = 84, .isCentered = true}, onTouched);
    button->setName("pack" + std::to_string(pack + 1));
    tweenLive(holder->addChild(button));
}

void StorySaleDialog::take(int pack, const StorySalePack::Offer& offer) {
    // The rewards fly from the middle of the pack, in the dialog's units: pack 1 gives (125 + 490,
    // 613 + 211) = (615, 824).
    const Point middle = Point{PACKS_X, PACKS_Y[pack]} + PACK_MIDDLE;
    app().snd().playSound("ClickS");
    // A bought pack sends its rewards flying only in the callback, the free one at once.
    if (pack > 0)
        return sale().buyPack(pack, offer, Action<>(this, [this, middle, &offer] {
                                  fly(IAPItemData::getDataByProduct(offer.product)->contents, middle);
                              }));
    app().snd().playSound("BuyS");
    sale().takeFreePack();
    fly(StorySaleEventManager::FREE_PACK, middle);
}

// It shrinks into its middle.
void StorySaleDialog::onTaken(int pack) {
    constexpr double DELAY = 1, SHRINK = 1; // seconds
    constexpr int LAST = 2;
    _bottomText->setVisible(!sale().areAllTaken());
    const Ref<Container> holder = _packs[pack];
    // Null when the pack was taken before the dialog opened.
    if (!holder) return;
    // The pack stays in sight for DELAY + SHRINK, two seconds, and mustn't be touched again
    // meanwhile.
    holder->setTouchable(false);
    app().snd().playSound("StorySaleOpenS");
    const Point middle = PACK_MIDDLE * DeviceAdapt::multiply();
    Movie& effect = playOnce("effect_dessapiar", *_panel, clock());
    effect.setTouchable(false);
    effect.setPosition(holder->position() + middle);
    // Position and pivot move by the same amount, so the pack stays where it is but shrinks
    // towards its middle. The effect is placed first, as it needs the old position.
    holder->setPosition(holder->position() + middle);
    holder->setPivot(middle.x, middle.y);
    clock().tween(holder.get(), SHRINK, Ease::inBack).delay(DELAY).scaleTo(0).onComplete(this, [pack] {
        if (pack == LAST) app().snd().playSound("StorySaleCompleteS");
    });
}
