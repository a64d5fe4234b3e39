#pragma once

// The story sale: whom it is offered to and until when, its pictures, and which of its three packs the player has. The first
// one is free, the others are cheaper for those who have never paid.

#include "base/Action.hpp"
#include "base/EventSender.hpp"
#include "events/StorySaleEventData.hpp"
#include "framework/Controller.hpp"
#include "platform/display/Texture.hpp"
#include "player/Goods.hpp"

#include <nlohmann/json_fwd.hpp>

class AppData;
class ServerPictures;

struct StorySalePack {
    struct Offer {
        const char* product; // of the store
        int discount;        // percent
    };
    Offer usual, paid; // for a player who had paid before the sale
    bool AppData::*isTaken;
    bool AppData::*isTapped; // for the makers
};

class StorySaleEventManager : public Controller {
public:
    static const std::vector<StorySalePack>& packs(); // numbered from 0
    static const inline Rewards FREE_PACK{{Bomb1Id, 1}};

    void setDataFromConfig(const nlohmann::json& config); // at the start, and whenever one has come

    bool IsEventReady() const; // for this player, now, and the picture of its icon is there
    Date timeLeft() const;     // 0 outside of the sale
    const SaleTexts& texts() const;
    const StorySaleEventData& CurrentEvent() const { return *_event; } // while it is ready
    TextureRef picture(const std::string& name) const;                 // null: it hasn't come

    bool canShowDialog() const; // by itself: once a day, as long as there is a pack
    void onDialogShown();       // by itself
    void onDialogOpened();      // the first time fixes the player's prices

    const StorySalePack::Offer& offerOf(int pack) const;
    bool isTaken(int pack) const;
    bool areAllTaken() const;
    void takeFreePack();
    void buyPack(int pack, const StorySalePack::Offer& offer, Action<> onBought);

    EventSender<StorySaleEventManager> iconArrivedEvent{this}; // its picture
    EventSender<StorySaleEventManager, int> packTakenEvent{this};

private:
    void onMake() override;
    void onDestroy() override;
    void makePictures();
    void startIteration();
    void fixTimes();
    void loadPictures();
    void take(int pack, const std::string& product);

    std::optional<StorySaleEventData> _event;
    Date _start = 0, _end = 0;
    Owned<ServerPictures> _pictures;
};
