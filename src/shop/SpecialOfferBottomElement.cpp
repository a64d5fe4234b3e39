#include "shop/SpecialOfferBottomElement.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "shop/PurchaseFlight.hpp"
#include "shop/SaleParts.hpp"
#include "sound/SoundManager.hpp"
#include "store/IAPItemData.hpp"
#include "store/PurchaseManager.hpp"
#include "store/SpecialOffersManager.hpp"
#include "ui/TexturedButton.hpp"

namespace {
constexpr double WIDTH = 880, HIDDEN = 220, MIDDLE = 320; // its upper half lies behind the panel; design units
constexpr double CLOSED = -SpecialOfferBottomElement::ROOM;
} // namespace

SpecialOfferBottomElement::~SpecialOfferBottomElement() = default;

Owned<SpecialOfferBottomElement> SpecialOfferBottomElement::createBelow(Container& panel, Point size, double scale,
                                                                        const LibraryKinora* art) {
    const auto sale = app().get<SpecialOffersManager>().getStarterPackOrSpecialOffers();
    if (!sale) return {};
    auto drawer = make<SpecialOfferBottomElement>(*sale, art ? *art : app().uiLib());
    const Ref<Container>& view = panel.addChild(drawer->content(), 0);
    view->setScale(scale);
    view->setPosition((size.x - adaptSize(WIDTH) * scale) / 2, size.y - adaptSize(HIDDEN) * scale);
    return drawer;
}

void SpecialOfferBottomElement::onMake() {
    createContent();
    _drawer = addChild(make<Container>());
    createContents();
    const ButtonStyle style{.maxTextWidth = 140, .width = 236, .textSize = 60, .scale = 0.66, .isCentered = true};
    const auto button =
        _drawer->addChild(make<TexturedButton>(TouchButton::inStageUnits(Point{762, MIDDLE + 2}), _sale.priceNew, style,
                                               Action<>::of<&SpecialOfferBottomElement::onBuyTouched>(this)));
    button->setName("buy " + _sale.product);
    tweenLive(button);
    _drawer->setY(adaptSize(CLOSED));
    slideTo(0, Ease::outBack, 0.7);
    app().get<PurchaseManager>().itemPurchasedEvent.addListener(this,
                                                                [this](PurchaseManager*, const BoughtProduct& bought) {
                                                                    if (bought.item.id == _sale.product) close();
                                                                });
}

void SpecialOfferBottomElement::createContents() {
    constexpr const char* BACKS[] = {"pre_defeat_bottom_bg2", "pre_defeat_bottom_bg3", "pre_defeat_bottom_bg1"};
    const auto add = [this](const std::string& text, Point place, double size, const char* horizontal = "center") {
        _drawer->addChild(SaleParts::createAmount(text, place, size, horizontal));
    };
    const auto picture = [this](const char* name, double x) {
        const auto image = _drawer->addChild(ImageUtil::createStaticMovie(name, app().uiLib(), Point{x, MIDDLE}));
        image->setScale(0.9);
    };
    _drawer->addChild(ImageUtil::createStaticMovie(BACKS[_sale.packType - 1], _art));
    const std::string diamonds = std::to_string(Goods::countIn(_sale.contents, DiamondId));
    switch (_sale.packType) {
    case IAPData::GREEN:
        add(diamonds, {218, MIDDLE}, 92, "left");
        for (int i = 0; i < 3; ++i)
            add(std::to_string(Goods::countIn(_sale.contents, Bomb1Id + i)), {464.0 + 80 * i, MIDDLE + 34}, 64);
        break;
    case IAPData::PURPLE: add(diamonds, {490, MIDDLE}, 130); break;
    case IAPData::ORANGE:
        picture("bomb1GameMenu", 184);
        add(std::to_string(Goods::countIn(_sale.contents, Bomb1Id)), {290, MIDDLE}, 96);
        add("+", {372, MIDDLE}, 60);
        picture("DiamondGameMenu", 452);
        add(diamonds, {568, MIDDLE}, 96);
        break;
    }
    const std::string saving[] = {_sale.saving()};
    const auto star = _drawer->addChild(SaleParts::createSeal("bageSpecialOffers", saving));
    star->setPosition(adaptSize(60), adaptSize(MIDDLE - 14));
    star->setScale(0.65);
}

void SpecialOfferBottomElement::close() {
    _drawer->setTouchable(false);
    slideTo(adaptSize(CLOSED), Ease::inBack, 0.5);
}

void SpecialOfferBottomElement::slideTo(double y, Easing easing, double delay) {
    Main::instance().clock().tween(_drawer.get(), 0.4, easing).delay(delay).to(Property::y, y);
}

void SpecialOfferBottomElement::onBuyTouched() {
    app().snd().playSound("ClickS");
    app().get<PurchaseManager>().tryToPurchaseProduct(
        _sale.product, Action<>::of<&SpecialOfferBottomElement::onBought>(this), 0, _sale.offer);
}

void SpecialOfferBottomElement::onBought() {
    const Point place{adaptSize(180), adaptSize(MIDDLE)};
    _flight = make<PurchaseFlight>(_sale.contents, _drawer->localToGlobal(place), false);
}

void SpecialOfferBottomElement::onDestroy() {
    _flight.reset();
    View::onDestroy();
}
