#include "shop/SpecialOfferIAPsCheat.hpp"

#include "app/Application.hpp"
#include "screens/ScreenManager.hpp"
#include "shop/ShopDiscountsDialogBase.hpp"
#include "store/SpecialOffersManager.hpp"

void SpecialOfferIAPsCheat::onMake() {
    SpecialCheatDialog::onMake();
    const auto add = [this](const std::string& caption, int count, const std::string& product, auto find) {
        for (int i = 1; i <= count; ++i)
            createSimpleCheatButton(caption + std::to_string(i), [find, id = product + std::to_string(i)] {
                if (const auto sale = (app().get<SpecialOffersManager>().*find)(id)) // else it isn't sold
                    app().screens().currentScreen()->addDialog(ShopDiscountsDialogBase::create(*sale));
            });
    };
    add("starter ", 3, "fv_newstarter_", &SpecialOffersManager::getPushSaleByProduct);
    add("offer ", 8, "fv_specialoffer_", &SpecialOffersManager::getSpecialOfferItemByProduct);
    present({});
}
