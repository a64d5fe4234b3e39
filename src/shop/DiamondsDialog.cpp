/*
 * Fills the whole stage with shelves of diamond packs that scroll under a fixed header and above a
 * strip at the bottom. createShelves stacks the packs from top to bottom with _rowY as the next
 * free height, and fitStage reckons the scrolling length from it. The order of _packs is also that
 * of the shelves, which the entrance relies on. A purchase goes through PurchaseManager, and once
 * received it starts a flight, after whose landing the dialog leaves. Closing without a purchase
 * may bring the offer of an advertisement.
 */
#include "shop/DiamondsDialog.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "cloud/ExternalConfig.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "services/AdManager.hpp"
#include "services/RIZizuzuRever.hpp"
#include "services/RewardedAdsManager.hpp"
#include "shop/AdsDialogs.hpp"
#include "shop/PurchaseFlight.hpp"
#include "shop/ShopPanels.hpp"
#include "sound/SoundManager.hpp"
#include "store/IAPItemData.hpp"
#include "store/PurchaseManager.hpp"
#include "store/SpecialOffersManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/DiamondCounter.hpp"
#include "ui/ScrollContainer.hpp"

namespace { // design units

constexpr double WIDTH = 1536, GAP = 16;
constexpr double FIRST_ROW = 286, SMALL_ROW = 420, BIG_ROW = 620, SALE_ROW = 560;
constexpr double HEADER = 258, SOFT_EDGE = 118;
constexpr double DARKNESS = 0.93; // little shines between the shelves
constexpr int FROM_LEVEL = 10;    // special packs are for players who have come this far

const IAPItemData& product(const std::string& id) {
    // The id must be one that IAPItemData knows, for the result is used directly.
    return *IAPItemData::getDataByProduct(id);
}

bool isOffered(const IAPItemData& item) {
    const AppData& data = app().data();
    const auto& general = ExternalConfig::general;
    // The outer configuration and its game data may both be absent; then this is no test.
    const bool isTest = general && general->gamedata && general->gamedata->specialofferstest;
    // isBought points to the member of AppData that belongs to this pack. A test shows the pack
    // even if it is bought or the level too low.
    return isTest || (!(data.*item.isBought) && data.maxDoneLevel >= FROM_LEVEL);
}

} // namespace

DiamondsDialog::DiamondsDialog(bool withDiamondCounter) : _withDiamondCounter(withDiamondCounter) {}
DiamondsDialog::~DiamondsDialog() = default;

void DiamondsDialog::onMake() {
    Dialog::onMake();
    createBlackBack(DARKNESS);
    createPanel();
    createShelves();
    createHeader();
    createBottom();
    if (_withDiamondCounter) {
        _counter = make<DiamondCounter>(DiamondCounter::topPlace(), false);
        _counter->slideIn();
    }
    // Before present, because tweenDialog takes the places it finds as the ends of its movements.
    fitStage();
    Main::instance().stage().resizeEvent.addListener<&DiamondsDialog::fitStage>(this);
    present(Action<>::of<&DiamondsDialog::onClose>(this));
}

void DiamondsDialog::createShelves() {
    const Main& main = Main::instance();
    _shelves = _panel->addChild(make<ScrollContainer>(Point{main.stageWidth(), main.stageHeight()}));
    // In design units, like the row heights, so the safe zone is converted from pixels.
    _rowY = FIRST_ROW + DeviceAdapt::deAdaptSize(DeviceInfo::safeZoneTop());
    const DealConfig* deal = app().get<RIZizuzuRever>().getIAPDealData();
    const auto small = [deal](int number) {
        const IAPItemData& item = product("fv_pack" + std::to_string(number));
        // The pack that the current deal is for, if there is one, is marked by the last argument.
        return make<ShopPanelSmall>(item, number, deal && deal->product == item.id);
    };
    const auto addPair = [&](int number) {
        addPack(small(number), GAP);
        // The left pack stands at 16, the right one at 768 + 8 = 776. Both share one _rowY, which
        // moves on only after the second.
        addPack(small(number + 1), WIDTH / 2 + GAP / 2);
        _rowY += SMALL_ROW + GAP;
    };
    const auto addSpecial = [&](const char* id, const char* art) {
        // A pack that isn't offered takes no room: the next row moves up into its place.
        if (!isOffered(product(id))) return;
        addPack(make<ShopPanelBig>(product(id), art), GAP);
        _rowY += BIG_ROW + GAP;
    };
    if (const auto sale = app().get<SpecialOffersManager>().getStarterPackOrSpecialOffers()) {
        auto pack = make<StarterPackShopItem>(*sale);
        pack->timerEndedEvent.addListener<&DiamondsDialog::onSaleEnded>(this);
        addPack(std::move(pack), GAP);
        _rowY += SALE_ROW + GAP;
    }
    addPair(1);
    addSpecial("fv_brilliant_pack", "new_shop_prop2");
    addPair(3);
    addSpecial("fv_vip_pack", "new_shop_prop3");
    addPack(small(5), GAP);
    // No gap after the last row; fitStage adds it together with the soft edge.
    _rowY += SMALL_ROW;
}

// The others move up, once they have come to their places.
void DiamondsDialog::onSaleEnded(StarterPackShopItem* sale) {
    // The entrance finds packs by their index, so none may be erased while it runs. With six rows
    // it lasts at most 0.45 + 5 * 0.04 = 0.65 seconds, less than the one waited. The call is
    // delayed even by 0, so the pack isn't destroyed in the middle of its own event.
    addDelayedCall(isDialogFinishedAppearing() ? 0 : 1, [this, sale] {
        std::erase_if(_packs, [sale](auto& pack) { return pack.get() == sale; });
        // The sale is always the first row, so each remaining pack moves up by the same height,
        // and the scrolling length shrinks with it.
        _rowY -= SALE_ROW + GAP;
        for (const auto& pack : _packs) {
            Container* view = pack->content().get();
            // A tween still at work on the pack would pull against the new one.
            clock().removeTweens(view);
            clock().tween(view, TIME, Ease::inOut).to(Property::y, view->y() - adaptSize(SALE_ROW + GAP));
        }
        fitStage();
    });
}

void DiamondsDialog::addPack(Owned<BasePack> pack, double x) {
    pack->buyEvent.addListener<&DiamondsDialog::onBuy>(this);
    pack->setPosition({x, _rowY});
    // The shelves show the content, while _packs owns the pack itself.
    _shelves->inside().addChild(pack->content());
    _packs.push_back(std::move(pack));
}

void DiamondsDialog::createHeader() {
    const LibraryKinora& library = app().uiLib();
    _header = _panel->addChild(make<Container>());
    const double top = DeviceAdapt::deAdaptSize(DeviceInfo::safeZoneTop());
    // Begins at -top because fitStage sets the header below the safe zone: so the area reaches the
    // upper edge of the screen.
    const auto area = ImageUtil::createSquare(app().uiAtlas(), "blackBack", 0, -top, WIDTH, HEADER + top, true, true);
    area->setAlpha(0); // the shelves below it can't be touched
    _header->addChild(area);
    _header->addChild(ImageUtil::createStaticMovie("shop_header", library));
    _header->addChild(TextUtil::createTxt(getText("get_diamonds"), {768, 186},
                                          {.size = 84, .color = 0x0066a6, .maxWidth = 600, .vertical = "center"}));
    _bird = _header->addChild(ImageUtil::createLoopPlayMovie("bird_dialog_animation2", library, Point{150, 96}));
    clock().add(_bird.get());
    _closeBtn = _header->addChild(
        ButtonUtil::createButton("btn_close_shop", "", Point{1440, 188}, Action<>::of<&DiamondsDialog::onClose>(this)));
    _closeBtn->setName("close");
}

void DiamondsDialog::createBottom() {
    // A child of the dialog, not of the panel, so it has to be moved out separately. Its parts
    // have negative y, for its origin is the lower edge of the stage.
    _bottom = addChild(make<Container>());
    const double banner = DeviceAdapt::deAdaptSize(bannerHeight());
    const auto strip = [&](const char* name, double y, double height) {
        _bottom->addChild(ImageUtil::createSquare(app().uiAtlas(), name, 0, y, WIDTH, height, true, true));
    };
    strip("shop_mask_el", -banner - SOFT_EDGE, SOFT_EDGE);
    strip("shop_mask_el2", -banner, banner);
    // Without ads _adsText stays null, which onBought checks.
    if (!app().get<AdManager>().hasAds()) return;
    _adsText = _bottom->addChild(TextUtil::createTextWithShadow(getText("ads_desc"), {768, -banner - 34},
                                                                {.size = 64, .maxWidth = 1400, .vertical = "center"},
                                                                {.color = 0x1c1145, .alpha = 0.6, .offset = {0, 4}}));
}

// Also when the window has changed.
void DiamondsDialog::fitStage() {
    const Main& main = Main::instance();
    _panel->setY(0);
    _header->setY(DeviceInfo::safeZoneTop());
    _bottom->setY(main.stageHeight());
    // The shelves cover the full stage, also behind header and strip.
    _shelves->setSize({main.stageWidth(), main.stageHeight()});
    // The last shelf can be scrolled clear of the soft edge and the banner. The banner's height is
    // already in pixels and stays outside adaptSize.
    _shelves->setInsideSize({main.stageWidth(), adaptSize(_rowY + SOFT_EDGE + GAP) + bannerHeight()});
}

// The shelves come from above, the lowest first; header and strip from beyond their edges.
void DiamondsDialog::tweenDialog() {
    constexpr double DROP = 0.45, EACH = 0.04; // seconds
    const double stageHeight = Main::instance().stageHeight();
    double delay = 0;
    // Counts down with an unsigned index, so the test comes before the decrement.
    for (size_t i = _packs.size(); i-- > 0;) {
        Container* pack = _packs[i]->content().get();
        const double y = pack->y();
        // Packs below the screen would not be seen moving and simply stay in place.
        if (y > stageHeight) continue;
        pack->setY(y - stageHeight);
        clock().tween(pack, DROP, Ease::outBack).delay(delay).to(Property::y, y).onComplete(this, [this, i] {
            _packs[i]->settle();
        });
        // The pack above hasn't been moved yet, so its y is still its true place. Equal heights
        // mean the same row and no further delay.
        if (i > 0 && _packs[i - 1]->content()->y() != y) delay += EACH; // those of a row together
    }
    const double y = _header->y();
    _header->setY(y - adaptSize(HEADER));
    clock().tween(_header.get(), DROP, Ease::out).to(Property::y, y);
    _bottom->setY(stageHeight + _bottom->height());
    clock().tween(_bottom.get(), TIME).to(Property::y, stageHeight);
    // By now delay is that of the topmost row, which starts last, so this comes when it has
    // landed.
    addDelayedCall(DROP + delay, [this] { onDialogShowEnd(); });
}

void DiamondsDialog::tweenPanelOut() {
    if (_counter) _counter->slideOut();
    // The player may close while the strip is still coming in; its old tween must not hold it
    // back.
    clock().removeTweens(_bottom.get());
    clock().tween(_bottom.get(), TIME).to(Property::y, Main::instance().stageHeight() + _bottom->height());
    Dialog::tweenPanelOut();
}

// By the time it is bought, a sale may be over and its pack have gone.
void DiamondsDialog::onBuy(BasePack* pack) {
    // The heap is given in design units within the pack and becomes a point of the screen here,
    // while the pack surely exists. The contents are copied for the same reason.
    const Point from = pack->content()->localToGlobal(pack->heap() * DeviceAdapt::multiply());
    const auto onReceived =
        Action<>(this, [this, contents = pack->itemData.contents, from] { onBought(contents, from); });
    app().get<PurchaseManager>().tryToPurchaseProduct(pack->itemData.id, onReceived, 0, pack->offer());
}

void DiamondsDialog::onBought(const Rewards& contents, Point from) {
    const double y = _bird->y();
    clock().tween(_bird.get(), 0.15, Ease::out).to(Property::y, y - adaptSize(24)); // it hops for joy
    // Starts just as the hop ends, and returns to the y noted before it.
    clock().tween(_bird.get(), 0.3, Ease::outBounce).delay(0.15).to(Property::y, y);
    // No second pack can be touched, and the shelves stand still, while the diamonds fly.
    _shelves->setTouchable(false);
    _shelves->stopScrolling();
    if (_adsText) clock().tween(_adsText.get(), TIME).fadeTo(0);
    _flight = make<PurchaseFlight>(contents, from, false);
    // Leaves through startDestroy and not through onClose, so a player who has just bought isn't
    // offered an advertisement.
    _flight->landedEvent.addListener(this, [this] { addDelayedCall(0.3, [this] { startDestroy(); }); });
}

void DiamondsDialog::onClose() {
    Dialog::onClose();
    auto& ads = app().get<RewardedAdsManager>();
    Screen& screen = *app().screens().currentScreen();
    // Added after the base class has closed the shop, and only on the level pack screen, when such
    // ads are allowed there and one is ready.
    if (screen.name() == ScreenNames::LEVEL_PACK && ads.canShowAdOnLevelPack && ads.isAdForDiamondsAvailable())
        screen.addDialog(make<WatchAdDialog>());
}

void DiamondsDialog::onDestroy() {
    // Flight, counter and packs are let go while the dialog's own parts still exist; the base
    // class takes those down last.
    _flight.reset();
    _counter.reset();
    _packs.clear();
    Dialog::onDestroy();
}
