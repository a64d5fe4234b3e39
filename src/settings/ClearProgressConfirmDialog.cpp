#include "settings/ClearProgressConfirmDialog.hpp"

#include "app/Application.hpp"
#include "cloud/CloudManager.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "screens/Ways.hpp"

namespace {

constexpr int LEAST_BOOSTERS = 2;

void clearProgress() {
    AppData& data = app().data();
    data.clearProgress();
    BonusesBank& bank = app().bonusesBank();
    Rewards missing;
    for (const Good& good : Goods::all())
        missing.push_back(
            {good.id, (good.id == DiamondId ? AppData::START_DIAMOND_COUNT : LEAST_BOOSTERS) - bank.count(good.id)});
    const int own = data.ownDiamondCount;
    bank.grant(missing, {Economy::UNTOLD});
    data.ownDiamondCount = own; // as with those of a new game
    app().get<CloudManager>().clearProgress();
}

} // namespace

void ClearProgressConfirmDialog::onYesHandler() {
    YesNoInfoDialog::onYesHandler();
    clearProgress();
    Ways::toMenu();
}
