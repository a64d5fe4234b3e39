#include "map/StarterPackIcon.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "screens/MapArt.hpp"
#include "screens/ScreenManager.hpp"
#include "shop/SaleParts.hpp"
#include "shop/ShopDiscountsDialogBase.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AnimatedButtons.hpp"
#include "ui/TimerElement.hpp"

StarterPackIcon::~StarterPackIcon() = default;

void StarterPackIcon::onMake() {
    createContent();
    const auto face = make<Container>();
    face->addChild(createPicture());
    if (_sale.saleType != IAPData::SALE_AWESOME && _sale.packType == IAPData::PURPLE) {
        const std::string saving[] = {_sale.saving()};
        const auto star = face->addChild(SaleParts::createSeal("bageSpecialOffers", saving));
        star->setPosition(adaptSize(168), adaptSize(48));
        star->setScale(0.5);
    }
    const auto area = face->addChild(ImageUtil::createSquare(MapArt::atlas(), "blackBack", 0, 0, 220, 260, true, true));
    area->setAlpha(0);
    addChild(make<DisplayContainerButton>(face, Point{}, Action<>::of<&StarterPackIcon::onTouched>(this)))
        ->setName("sale " + _sale.product);
    addChild(ImageUtil::createStaticMovie("sale_icon_pl", MapArt::library(), Point{5, 186}));
    _timer = make<TimerElement>(150, 44, 0xffffff);
    _timer->TimerExpiredEvent.addListener(this, [this] { saleHasExpired.dispatch(); });
    _timer->setPosition({106, 196});
    addChild(_timer->content());
}

Ref<DisplayObject> StarterPackIcon::createPicture() {
    if (_sale.saleType == IAPData::SALE_AWESOME) return ImageUtil::createNewImage(MapArt::atlas(), "ic_sale_el1");
    const auto movie =
        ImageUtil::createLoopPlayMovie("SpecialOffer_pack" + std::to_string(_sale.packType), MapArt::library());
    movieClock().add(movie.get());
    return movie;
}

void StarterPackIcon::start() {
    _timer->StartTimer(_sale.timeLeft());
}

void StarterPackIcon::onTouched() {
    app().snd().playSound("ClickS");
    app().screens().currentScreen()->addDialog(ShopDiscountsDialogBase::create(_sale));
}

void StarterPackIcon::onDestroy() {
    _timer.reset();
    View::onDestroy();
}
