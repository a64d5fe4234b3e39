#pragma once

// What the shop has on its shelves. Each is one product, with its price on a button.

#include "framework/View.hpp"

#include "store/IAPData.hpp"
#include "store/IAPItemData.hpp"

#include <span>

class TimerElement;

class BasePack : public View {
public:
    BasePack(const IAPItemData& item, const char* art) : itemData(item), _art(art) {}

    virtual Point heap() const = 0; // where its diamonds lie, design units
    const IAPItemData itemData;
    virtual std::optional<SpecialOfferConfig> offer() const { return {}; } // when it is one
    void settle(); // when it has come to its place: the vessel gives a little
    EventSender<BasePack> buyEvent{this};

protected:
    struct Price {
        Point place;
        double width, scale, textSize; // design units
    };
    void onMake() override;
    void addCount(int count, Point place, double size);
    void addPrice(Price price, const std::string& text);
    void addSeal(const char* art, Point place, double scale, double turn, std::span<const std::string> words);

    Ref<DisplayObject> _vessel; // its origin is its foot

private:
    const char* _art;
};

// Diamonds: in a vessel that grows with them, two panels to a row, or the largest pack on a wide one.
class ShopPanelSmall : public BasePack {
public:
    ShopPanelSmall(const IAPItemData& item, int number, bool isDeal); // from 1

    Point heap() const override;

private:
    void onMake() override;
    void addBadge(Point place, double scale);

    const int _number;
    const bool _isDeal; // of the moment
};

// Diamonds and boosters, under a name of their own.
class ShopPanelBig : public BasePack {
public:
    using BasePack::BasePack;

    Point heap() const override { return {752, 230}; }

private:
    void onMake() override;
};

// The sale of the moment, above all others, until its time is over.
class StarterPackShopItem : public BasePack {
public:
    explicit StarterPackShopItem(const IAPData& sale);
    ~StarterPackShopItem() override;

    Point heap() const override { return {350, 240}; }
    std::optional<SpecialOfferConfig> offer() const override { return _sale.offer; }
    EventSender<StarterPackShopItem> timerEndedEvent{this};

private:
    void onMake() override;
    void onDestroy() override;
    void addContents();

    const IAPData _sale;
    Owned<TimerElement> _timer;
};
