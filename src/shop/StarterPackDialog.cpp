#include "shop/StarterPackDialog.hpp"

#include "app/Application.hpp"
#include "base/MathUtils.hpp"
#include "cloud/ParseLog.hpp"
#include "framework/ImageUtil.hpp"
#include "player/BonusesBank.hpp"
#include "services/AdManager.hpp"
#include "services/RIZizuzuRever.hpp"
#include "shop/SaleParts.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"

using SaleParts::createAmount;

namespace { // design units

constexpr double WIDTH = 1240, HEIGHT = 1180, MIDDLE = WIDTH / 2;

constexpr struct Look {
    const char *panel, *vessel;
    Point place; // of the vessel
    std::uint32_t priceColor;
} LOOKS[] = {{"special_offer_dialog_bg2", "special_offer_vessel2", {760, 654}, 0x1b5c26},
             {"special_offer_dialog_bg3", "special_offer_vessel3", {770, 846}, 0x34146e},
             {"special_offer_dialog_bg1", "special_offer_vessel1", {770, 670}, 0x7a2f06}};

const Look& lookOf(const IAPData& sale) {
    return LOOKS[sale.packType - 1];
}

} // namespace

void StarterPackDialog::onMake() {
    Dialog::onMake();
    const LibraryKinora& library = app().uiLib();
    setSize(WIDTH, HEIGHT);
    createBlackBack();
    createPanel();
    addPart(ImageUtil::createStaticMovie("CloseButtonBack", library), {WIDTH - 140, -74});
    _panel->addChild(ImageUtil::createStaticMovie(lookOf(_sale).panel, library));
    createContents();
    const auto rabbit = addPart(ImageUtil::createLoopPlayMovie("rabbit2", library), {226, 404});
    rabbit->setScale(1.12);
    clock().add(rabbit.get());
    createTitle(getText("SPECIAL_OFFER"));
    createPrices();
    createNoAdsText();
    const double besideSash = _sale.saleType == IAPData::SALE_STARTER ? 40 : 0;
    addButton("buy", {MIDDLE - besideSash, HEIGHT - 6},
              ButtonUtil::createLargeGreenButton(620, getText("BTN_buy_now"), {},
                                                 Action<>::of<&StarterPackDialog::onYes>(this), 500));
    createCloseButton();
    const auto glints = _panel->addChild(ImageUtil::createLoopPlayMovie("glow_effect_starterPack", library));
    clock().add(glints.get());
    if (!app().get<RIZizuzuRever>().showHiddenIAPs()) createTimeContainer({360, -184}); // else there is time to look
    createCounter();
    present({}, adaptSize(-80)); // the countdown stands above it
}

// The vessel leaps up, and shows how much is in it.
void StarterPackDialog::createContents() {
    constexpr double AMOUNTS = 0.25, EACH = 0.12; // seconds
    const auto vessel = addPart(ImageUtil::createStaticMovie(lookOf(_sale).vessel, app().uiLib()), lookOf(_sale).place);
    pop(vessel, 0);
    double delay = AMOUNTS;
    const auto add = [&](const std::string& text, Point place, double size) {
        pop(_panel->addChild(createAmount(text, place, size)), delay);
        delay += EACH;
    };
    const std::string diamonds = std::to_string(Goods::countIn(_sale.contents, DiamondId));
    if (_sale.packType == IAPData::PURPLE) return add(diamonds, {770, 742}, 290);
    if (_sale.packType == IAPData::ORANGE) {
        addPart(ImageUtil::createStaticMovie("bomb1GameMenu", app().uiLib()), {330, 784});
        addPart(ImageUtil::createStaticMovie("DiamondGameMenu", app().uiLib()), {780, 790});
        add(std::to_string(Goods::countIn(_sale.contents, Bomb1Id)), {480, 790}, 170);
        add("+", {626, 788}, 129);
        return add(diamonds, {diamonds.size() > 2 ? 990.0 : 950.0, 790}, 170);
    }
    add(diamonds, {760, 570}, 230);
    for (int i = 0; i < 3; ++i) {
        if (i) add("+", {96.0 + 300 * i, 784}, 110);
        add(std::to_string(Goods::countIn(_sale.contents, Bomb1Id + i)), {310.0 + 300 * i, 832}, 108);
    }
}

void StarterPackDialog::createPrices() {
    constexpr double STAMP = 0.9; // seconds
    const std::uint32_t color = lookOf(_sale).priceColor;
    const bool hasSash = _sale.saleType == IAPData::SALE_STARTER;
    if (!_sale.priceOld.empty()) {
        const std::string saving[] = {_sale.saving()};
        const auto star = addPart(SaleParts::createSeal("bageSpecialOffers", saving), {152, 984});
        pop(star, STAMP);
        clock().call(this, TIME + STAMP + 0.5, [this, star] { tweenLive(star); });
        addPart(SaleParts::createPrice(_sale.priceOld, {.size = 76, .color = color, .maxWidth = 250}, true),
                {hasSash ? 408.0 : 430.0, 976});
    }
    addPart(SaleParts::createPrice(_sale.priceNew, {.size = 150, .color = color, .maxWidth = hasSash ? 320.0 : 500.0}),
            {hasSash ? 706.0 : 850.0, 972});
}

void StarterPackDialog::createNoAdsText() {
    if (!app().get<AdManager>().hasAds()) return;
    constexpr double SCALE = 0.9;
    const auto sash =
        addPart(ImageUtil::createStaticMovie("line_tassel_mc_2_0", app().uiLib()), {WIDTH - 356, HEIGHT - 366});
    sash->setScale(SCALE);
    const auto words = addPart(make<Container>(), {WIDTH - 356 + 168 * SCALE, HEIGHT - 366 + 168 * SCALE});
    words->setScale(SCALE);
    words->setRotation(-45 * MathUtils::DEGREE);
    words->addChild(TextUtil::createTxt(getText("lable_no_ads_part1"), {0, -22},
                                        {.size = 66, .maxWidth = 250, .vertical = "center"}));
    words->addChild(TextUtil::createTxt(getText("lable_no_ads_part2"), {0, 30},
                                        {.size = 46, .maxWidth = 300, .vertical = "center"}));
}

int StarterPackDialog::getPlace() const {
    return Economy::OFFER_DIALOG;
}

Point StarterPackDialog::heapPlace() const {
    return lookOf(_sale).place - Point{0, 240};
}

void SpecialOffersDialog::onMake() {
    StarterPackDialog::onMake();
    ParseLog::logDialogsShowing(_sale.product, "SpecialOfferNews");
}
