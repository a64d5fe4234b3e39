#include "events/StorySaleEventManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "app/Offered.hpp"
#include "base/Fields.hpp"
#include "cloud/Parse.hpp"
#include "cloud/ParseLog.hpp"
#include "events/EventConfigs.hpp"
#include "framework/DeviceAdapt.hpp"
#include "platform/files/Records.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "services/ServerPictures.hpp"
#include "store/IAPItemData.hpp"
#include "store/PurchaseManager.hpp"

using TimeUtils::now;

namespace {

constexpr int REPEATS = 3;                      // of a request for a picture
constexpr Date AHEAD = 15 * TimeUtils::MINUTE;  // so early the pictures are fetched
constexpr const char* PLACE_NAME = "ss_dialog"; // in the makers' statistics

std::filesystem::path folder() {
    return Main::instance().records().folder() / "storysale";
}
std::string fileOf(const std::string& picture) {
    return picture + ".png";
}

} // namespace

const std::vector<StorySalePack>& StorySaleEventManager::packs() {
    using D = AppData;
    static const std::vector<StorySalePack> packs{
        {{"fv_pack1_storysale", 0}, {"fv_pack1_storysale", 0}, &D::boughtPack1StorySale, nullptr},
        {{"fv_pack2_storysale_not_paid", 60},
         {"fv_pack2_storysale_paid", 40},
         &D::boughtPack2StorySale,
         &D::loggedToFlurryStorySalePack2Tap},
        {{"fv_pack3_storysale_not_paid", 70},
         {"fv_pack3_storysale_paid", 50},
         &D::boughtPack3StorySale,
         &D::loggedToFlurryStorySalePack3Tap},
    };
    return packs;
}

void StorySaleEventManager::onMake() {
    makePictures();
    app().get<PurchaseManager>().itemPurchasedEvent.addListener(
        this, [this](PurchaseManager*, const BoughtProduct& bought) {
            for (size_t i = 0; i < packs().size(); ++i)
                if (bought.item.id == packs()[i].usual.product || bought.item.id == packs()[i].paid.product)
                    take(int(i), bought.item.id);
        });
}

void StorySaleEventManager::makePictures() {
    _pictures = make<ServerPictures>(folder(), REPEATS);
    _pictures->arrivedEvent.addListener(this, [this](ServerPictures*, const std::string& file) {
        if (_event && file == fileOf(_event->iconName)) iconArrivedEvent.dispatch();
    });
}

void StorySaleEventManager::setDataFromConfig(const nlohmann::json& config) {
    StorySaleEventData event;
    if (!ConfigValidator::isConfigFitsByVersion(config) || !Stored::read(config, event) || !event.isComplete()) return;
    _event = std::move(event);
    if (_event->iteration != app().data().storySaleIteration) startIteration();
    fixTimes();
    if (now() < _end && now() >= _start - AHEAD) loadPictures();
}

void StorySaleEventManager::startIteration() {
    AppData& data = app().data();
    for (const StorySalePack& pack : packs()) {
        data.*pack.isTaken = false;
        if (pack.isTapped) data.*pack.isTapped = false;
    }
    data.isPaidForStorySale = data.seenStorySaleDialog = false;
    data.loggedToFlurryStorySaleShow = data.loggedToFlurryStorySaleTap = false;
    data.storySaleStartDate = -1;
    data.lastSeenStorySaleDate = data.firstStorySalePurchaseDate = TimeUtils::NEVER;
    data.storySaleIteration = _event->iteration;
    data.write();
    std::error_code ignored; // what can't be removed is old, and replaced
    std::filesystem::remove_all(folder(), ignored);
    makePictures();
}

void StorySaleEventManager::fixTimes() {
    constexpr double LONGEST = 24 * 365; // hours
    _start = *TimeUtils::fromIso(_event->startTime);
    _end = *TimeUtils::fromIso(_event->endTime);
    if (*_event->duration < 0) return;
    AppData& data = app().data();
    const bool hasBegun = data.storySaleStartDate >= 0 && data.storySaleStartDate <= now(); // else the clock was ahead
    if (!hasBegun && _start < now() && now() < _end) {
        data.storySaleStartDate = now();
        data.write();
    }
    if (data.storySaleStartDate < 0) return;
    _start = data.storySaleStartDate;
    _end = _start + Date(std::min(*_event->duration, LONGEST) * TimeUtils::HOUR);
}

void StorySaleEventManager::loadPictures() {
    const Date oldest = TimeUtils::fromIso(_event->imagesRefreshData).value_or(0);
    const std::string address = (_event->isFullURL ? "" : Parse::staticsAddress() + "/") + _event->dataURL +
                                (DeviceAdapt::scaleFactor() > 2 ? "4x/" : "2x/");
    for (const std::string& name : {_event->iconName, _event->imageName, _event->decorName, _event->decorSideName})
        if (ServerPictures::isPlain(name)) _pictures->load(fileOf(name), address + fileOf(name), oldest);
}

TextureRef StorySaleEventManager::picture(const std::string& name) const {
    return _pictures->find(fileOf(name));
}

Date StorySaleEventManager::timeLeft() const {
    return _event && _start < now() && now() < _end ? _end - now() : 0;
}

bool StorySaleEventManager::IsEventReady() const {
    return Offered::purchases() && timeLeft() > 0 && app().data().maxDoneLevel >= _event->availableFromLevel &&
           picture(_event->iconName);
}

const SaleTexts& StorySaleEventManager::texts() const {
    const auto& all = _event->localization;
    const size_t language = size_t(app().data().currLangNum());
    return all[language < all.size() ? language : 0];
}

bool StorySaleEventManager::canShowDialog() const {
    return IsEventReady() && !areAllTaken() && !TimeUtils::isTheSameDays(app().data().lastSeenStorySaleDate, now());
}

void StorySaleEventManager::onDialogShown() {
    app().data().lastSeenStorySaleDate = now();
    app().data().write();
}

void StorySaleEventManager::onDialogOpened() {
    AppData& data = app().data();
    if (std::exchange(data.seenStorySaleDialog, true)) return;
    data.isPaidForStorySale = data.wasAnyPurchase;
    onDialogShown();
}

const StorySalePack::Offer& StorySaleEventManager::offerOf(int pack) const {
    return app().data().isPaidForStorySale ? packs()[size_t(pack)].paid : packs()[size_t(pack)].usual;
}

bool StorySaleEventManager::isTaken(int pack) const {
    return app().data().*packs()[size_t(pack)].isTaken;
}

bool StorySaleEventManager::areAllTaken() const {
    return isTaken(0) && isTaken(1) && isTaken(2);
}

void StorySaleEventManager::take(int pack, const std::string& product) {
    AppData& data = app().data();
    if (!isTaken(0) && !isTaken(1) && !isTaken(2)) data.firstStorySalePurchaseDate = now();
    data.*packs()[size_t(pack)].isTaken = true;
    ParseLog::boosterPurchased(product, PLACE_NAME);
    packTakenEvent.dispatch(pack);
}

void StorySaleEventManager::takeFreePack() {
    AppData& data = app().data();
    if (isTaken(0)) return;
    take(0, offerOf(0).product);
    data.lastBoostersPurchasedDate = now();
    const int item = Economy::STORY_PACK + (data.isPaidForStorySale ? 3 : 0);
    app().bonusesBank().grantPack(FREE_PACK, {Economy::GOT, item, 1, Economy::STORY_SALE});
}

void StorySaleEventManager::buyPack(int pack, const StorySalePack::Offer& offer, Action<> onBought) {
    AppData& data = app().data();
    if (!std::exchange(data.*packs()[size_t(pack)].isTapped, true)) data.write();
    app().get<PurchaseManager>().tryToPurchaseProduct(offer.product, std::move(onBought));
}

void StorySaleEventManager::onDestroy() {
    _pictures.reset();
}
