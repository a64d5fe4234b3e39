#include "store/OVPurchases.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "services/RIZizuzuRever.hpp"
#include "store/IAPItemData.hpp"
#include "store/PurchaseManager.hpp"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace {

constexpr double LONGEST_CHECK = 30; // seconds that a purchase may keep the player from another one

Store& store() {
    return *Main::instance().services().store;
}
Attribution& attribution() {
    return *Main::instance().services().attribution;
}
RIZizuzuRever& memory() { // of the phone's services
    return app().get<RIZizuzuRever>();
}
bool isGranted(const std::string& id) {
    return std::ranges::count(app().data().grantedPurchases, id) > 0;
}

} // namespace

void OVPurchases::onMake() {
    store().openedEvent.addListener(this, [this](Store*, bool isOpen) {
        _isOpen = isOpen;
        loadProductDetails();
    });
    store().productsEvent.addListener<&OVPurchases::onProducts>(this);
    store().purchasesEvent.addListener<&OVPurchases::onPurchases>(this);
    store().errorEvent.addListener<&OVPurchases::onError>(this);
    store().restoredEvent.addListener<&OVPurchases::onRestored>(this);
    store().finishedEvent.addListener<&OVPurchases::onFinished>(this);
    store().consumedEvent.addListener<&OVPurchases::onConsumed>(this);
    attribution().validatedEvent.addListener<&OVPurchases::onValidated>(this);
}

void OVPurchases::initIAPStore() {
    handOverPending();
    store().open(Config::CONFIG.androidlicensekey);
}

// Older versions finished with the store before the game had granted. What they left has no id of the store: it gets one
// from its place in the list, until that is saved without it.
void OVPurchases::handOverPending() {
    constexpr const char* PENDING = "pending ";
    auto& granted = app().data().grantedPurchases;
    auto& pending = memory().saved().pendingPurchases;
    const std::vector<std::string> products = std::exchange(pending, {});
    for (size_t i = products.size(); i-- > 0;) {
        const std::string id = PENDING + std::to_string(i) + "/" + std::to_string(products.size());
        if (!isGranted(id) && !app().get<PurchaseManager>().itemPurchased(products[i], id))
            pending.insert(pending.begin(), products[i]); // until its contents are known
    }
    const auto isPending = [](const std::string& id) { return id.starts_with(PENDING); };
    if (std::ranges::none_of(granted, isPending)) return;
    if (!app().data().writeNow()) {
        pending = products;
    } else if (memory().saveDataNow()) {
        std::erase_if(granted, isPending);
        app().data().write();
    }
}

void OVPurchases::loadProductDetails() {
    if (_isOpen && store().canPay()) store().loadProducts(IAPItemData::iapids());
}

std::string OVPurchases::getFormattedProductPrice(const std::string& product) const {
    const auto it = _products.find(product);
    return it == _products.end() ? "" : it->second.priceText;
}

double OVPurchases::getProductPrice(const std::string& product) const {
    const auto it = _products.find(product);
    return it == _products.end() ? 0 : it->second.price;
}

std::string OVPurchases::formatPrice(double price, std::string like) {
    constexpr const char* DIGITS = "0123456789";
    const size_t begin = like.find_first_of(DIGITS), end = like.find_last_of(DIGITS) + 1;
    if (begin == std::string::npos) return "";
    const char point = end - begin > 3 ? like[end - 3] : '0';
    const bool hasCents = point == '.' || point == ',';
    char number[32];
    std::snprintf(number, sizeof number, hasCents ? "%.2f" : "%.0f", price);
    std::string written = number;
    if (hasCents) written[written.size() - 3] = point;
    return like.replace(begin, end - begin, written);
}

bool OVPurchases::purchaseProduct(const std::string& product) {
    if (_isOpen && !store().canPay()) {
        memory().showAlert("Purchases are not allowed, please check your settings.", "Store not available");
        return false;
    }
    if (_products.contains(product)) {
        _wanted = product;
        if (store().buy(product)) return true;
        endPurchase(product);
    } else {
        loadProductDetails();
    }
    app().get<PurchaseManager>().itemPurchaseFailed(product);
    return false;
}

void OVPurchases::endPurchase(const std::string& product) {
    if (_wanted == product) _wanted.clear();
}

void OVPurchases::onProducts(Store*, const std::vector<StoreProduct>& products) {
    _hasAskedPrices = true;
    if (!products.empty()) _products.clear();
    for (const StoreProduct& product : products) _products[product.id] = product;
    for (const Purchase& purchase : std::exchange(_unchecked, {})) check(purchase); // also without a price
    onPurchases(nullptr, store().unfinished());
    // What was finished and perhaps not consumed, the store only tells when it is asked to restore.
    const auto isLeft = [this](const std::string& id) { return !_underWay.contains(id); };
    if (std::ranges::any_of(app().data().grantedPurchases, isLeft)) store().restore();
}

void OVPurchases::onPurchases(Store*, const std::vector<Purchase>& purchases) {
    for (const Purchase& purchase : purchases) takeUp(purchase);
}

void OVPurchases::takeUp(const Purchase& purchase) {
    if (_underWay.contains(purchase.id)) return;
    auto& game = app().get<PurchaseManager>();
    switch (purchase.state) {
    case PurchaseState::purchasing: return;
    case PurchaseState::deferred: // paid later, somewhere else
        if (_wanted == purchase.product) game.itemPurchaseDelayed();
        return endPurchase(purchase.product);
    case PurchaseState::purchased:
    case PurchaseState::restored: break;
    default:
        finish(purchase);
        endPurchase(purchase.product);
        if (purchase.state == PurchaseState::failed) game.itemPurchaseFailed(purchase.product);
        if (purchase.state == PurchaseState::cancelled) game.itemPurchaseCancelled(purchase.product);
        return;
    }
    _underWay.insert(purchase.id);
    addDelayedCall(LONGEST_CHECK, [this, purchase] {
        if (_underWay.contains(purchase.id)) endPurchase(purchase.product);
    });
    if (isGranted(purchase.id)) return provide(purchase);
    if (_hasAskedPrices) return check(purchase); // asking again brings no price for what isn't sold any more
    _unchecked.push_back(purchase);
    loadProductDetails();
}

void OVPurchases::check(const Purchase& purchase) {
    const auto it = _products.find(purchase.product);
    const StoreProduct* product = it == _products.end() ? nullptr : &it->second;
    _checking.push_back(purchase);
    attribution().validate({.publicKey = Config::CONFIG.androidlicensekey,
                            .signature = purchase.signature,
                            .data = purchase.data,
                            .price = product ? nlohmann::json(product->price).dump() : "",
                            .currency = product ? product->currency : "",
                            .parameters = ""});
}

void OVPurchases::onValidated(Attribution*, bool isValid) {
    if (_checking.empty()) return;
    const Purchase purchase = _checking.front();
    _checking.pop_front();
    if (isValid) return Main::instance().services().state->whenActive(this, [this, purchase] { provide(purchase); });
    leave(purchase);
    app().get<PurchaseManager>().itemPurchaseFailed(purchase.product);
}

void OVPurchases::leave(const Purchase& purchase) {
    _underWay.erase(purchase.id);
    endPurchase(purchase.product);
}

void OVPurchases::provide(const Purchase& purchase) {
    auto& game = app().get<PurchaseManager>();
    const bool isProvided = isGranted(purchase.id) || game.itemPurchased(purchase.product, purchase.id);
    if (isProvided && app().data().writeNow()) return finish(purchase);
    if (!isProvided && _wanted == purchase.product) game.itemPurchaseDelayed();
    leave(purchase);
}

void OVPurchases::finish(const Purchase& purchase) {
    _finishing.push_back(purchase);
    if (_finishing.size() == 1) store().finish(purchase);
}

void OVPurchases::onFinished(Store*, bool isFinished) {
    if (_finishing.empty()) return;
    if (isFinished && isGranted(_finishing.front().id))
        store().consume(_finishing.front());
    else
        finishNext();
}

void OVPurchases::onConsumed(Store*, bool isConsumed) {
    if (_finishing.empty()) return;
    const Purchase& purchase = _finishing.front();
    if (isConsumed) {
        std::erase(app().data().grantedPurchases, purchase.id);
        app().data().write();
        setPayingUser();
    }
    finishNext();
}

void OVPurchases::finishNext() {
    leave(_finishing.front());
    _finishing.pop_front();
    if (!_finishing.empty()) store().finish(_finishing.front());
}

void OVPurchases::onError(Store*, const PurchaseError& error) {
    if (error.code == "7") { // owned already: it comes back as a restored one
        _isRestoring = true;
        return store().restore();
    }
    std::string product = "unknown";
    if (!error.purchases.empty()) {
        product = error.purchases[0].product;
        finish(error.purchases[0]);
    }
    _wanted.clear();
    auto& game = app().get<PurchaseManager>();
    const bool isCancelled = error.code == "1" || error.code == "-1005";
    isCancelled ? game.itemPurchaseCancelled(product) : game.itemPurchaseFailed(product);
}

void OVPurchases::onRestored(Store*, const std::string& problem) {
    if (!std::exchange(_isRestoring, false)) return;
    _wanted.clear();
    app().get<PurchaseManager>().purchasesRestored();
    if (problem.empty())
        memory().showAlert("Your purchases have been restored!", "Purchases Restored");
    else
        memory().showAlert("Restoring purchases failed: " + problem, "Store Error");
}

bool OVPurchases::isPayingUser() const {
    return memory().saved().payinguser;
}

void OVPurchases::setPayingUser() {
    memory().saved().payinguser = true;
    memory().saveData();
}
