#include "shop/ShopDiscountsDialogBase.hpp"

#include "app/Application.hpp"
#include "shop/AwesomeDealDialog.hpp"
#include "shop/StarterPackDialog.hpp"
#include "sound/SoundManager.hpp"
#include "store/PurchaseManager.hpp"
#include "store/SpecialOffersManager.hpp"
#include "ui/TimerElement.hpp"

Owned<ShopDiscountsDialogBase> ShopDiscountsDialogBase::create(const IAPData& sale) {
    switch (sale.saleType) {
    case IAPData::SALE_STARTER: return make<StarterPackDialog>(sale);
    case IAPData::SALE_SPECIAL_OFFER: return make<SpecialOffersDialog>(sale);
    case IAPData::SALE_AWESOME: return make<AwesomeDealDialog>(sale);
    }
    throw std::invalid_argument("Wrong push sale dialog input data");
}

ShopDiscountsDialogBase::ShopDiscountsDialogBase(const IAPData& sale) : _sale(sale) {}
ShopDiscountsDialogBase::~ShopDiscountsDialogBase() = default;

void ShopDiscountsDialogBase::createTimeContainer(Point place) {
    _eventTimer = make<TimerBlockWithBack>();
    _eventTimer->TimerExpiredEvent.addListener<&ShopDiscountsDialogBase::startDestroy>(this);
    addPart(_eventTimer->content(), place);
}

void ShopDiscountsDialogBase::tweenDialog() {
    Dialog::tweenDialog();
    if (_eventTimer) _eventTimer->StartTimer(_sale.timeLeft()); // which may be over by now
}

void ShopDiscountsDialogBase::pop(const Ref<DisplayObject>& part, double delay) {
    const double scaleX = part->scaleX(), scaleY = part->scaleY();
    part->setScale(0);
    clock()
        .tween(part.get(), 0.4, Ease::outBack)
        .delay(TIME + delay)
        .to(Property::scaleX, scaleX)
        .to(Property::scaleY, scaleY);
}

void ShopDiscountsDialogBase::onYes() {
    app().snd().playSound("ClickS");
    app().get<SpecialOffersManager>().onBuyTouched();
    app().get<PurchaseManager>().tryToPurchaseProduct(
        _sale.product, Action<>::of<&ShopDiscountsDialogBase::onBought>(this), getPlace(), _sale.offer);
}

void ShopDiscountsDialogBase::onBought() {
    flyAndClose(_sale.contents, heapPlace());
}

void ShopDiscountsDialogBase::onDestroy() {
    _eventTimer.reset();
    SellingDialog::onDestroy();
}
