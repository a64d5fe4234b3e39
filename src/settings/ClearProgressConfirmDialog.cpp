#include "settings/ClearProgressConfirmDialog.hpp"

#include "app/Application.hpp"
#include "cloud/CloudManager.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "screens/Ways.hpp"
#include "sound/SoundManager.hpp"

namespace {

constexpr int LEAST_DIAMONDS = 30, LEAST_BOOSTERS = 2;

void clearProgress() {
    AppData& data = app().data();
    data.clearProgress();
    BonusesBank& bank = app().bonusesBank();
    Rewards missing;
    for (const Good& good : Goods::all())
        missing.push_back({good.id, (good.id == DiamondId ? LEAST_DIAMONDS : LEAST_BOOSTERS) - bank.count(good.id)});
    bank.grant(missing, {Economy::GOT, Economy::LEVEL_MAP});
    app().get<CloudManager>().clearProgress();
}

} // namespace

void ClearProgressConfirmDialog::onYesHandler() {
    YesNoInfoDialog::onYesHandler();
    app().snd().playSound("ClickS");
    clearProgress();
    Ways::toMenu();
}
