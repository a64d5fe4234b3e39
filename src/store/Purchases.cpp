#include "store/Purchases.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "screens/GameBlocker.hpp"
#include "screens/ScreenManager.hpp"
#include "services/Banner.hpp"
#include "ui/InfoDialogs.hpp"

namespace {
constexpr const char* SALE = "_sale"; // grants what its product without it grants
constexpr const char* SAFE = "fv_goldenbasket";
} // namespace

void Purchases::itemPurchased(const std::string& productId) {
    std::string product = productId;
    if (const size_t at = product.find(SALE); at != std::string::npos) product.erase(at, std::string(SALE).size());
    Main::instance().services().state->whenActive(this, [this, product] { itemPurchasedEvent.dispatch(product); });
}

void Purchases::itemPurchaseFailed(const std::string& productId) {
    const Screen* screen = app().screens().currentScreen();
    const bool isTold = screen && screen->isHaveDialogByClass<OKInfoDialog>();
    tell(productId, isTold ? "" : "purchase_failed_desc1");
}

void Purchases::itemPurchaseCancelled(const std::string& productId) {
    tell(productId, "purchase_failed_desc2");
}

void Purchases::tell(const std::string& productId, const std::string& textId) {
    app().get<GameBlocker>().destroyBlock();
    if (!textId.empty()) _messages.push_back(textId);
    showMessages();
    if (productId == SAFE) safePurchaseFailedEvent.dispatch();
}

void Purchases::showMessages() {
    Screen* screen = app().screens().currentScreen();
    if (!screen || app().screens().isChangingProcess()) { // what opens on the old one goes with it
        app().screens().onScreenChanged.listenOnce<&Purchases::showMessages>(this);
        return;
    }
    for (const std::string& id : std::exchange(_messages, {}))
        screen->addDialog(make<OKInfoDialog>(getText(id), "purchasePopupIconMc"));
}

void Purchases::disableAds() {
    app().data().wasAnyPurchase = true;
    Banner::disable();
    if (Screen* screen = app().screens().currentScreen()) screen->updateButtonsPos();
}
