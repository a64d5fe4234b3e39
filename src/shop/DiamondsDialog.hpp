#pragma once

// The shop: diamonds for money, on shelves that scroll under its awning. Every counter of diamonds with a button opens it.

#include "player/Goods.hpp"
#include "ui/Dialog.hpp"

class BasePack;
class DiamondCounter;
class PurchaseFlight;
class Movie;
class ScrollContainer;
class StarterPackShopItem;

class DiamondsDialog : public Dialog {
public:
    explicit DiamondsDialog(bool withDiamondCounter = false); // when none is in view
    ~DiamondsDialog() override;

private:
    void onMake() override;
    void onDestroy() override;
    void onClose() override;
    void adaptDialogSize(double, double) override {} // it is as large as the screen
    void tweenDialog() override;
    void tweenPanelOut() override;
    void fitStage();

    void createShelves();
    void addPack(Owned<BasePack> pack, double x);
    void createHeader();
    void createBottom();
    void onSaleEnded(StarterPackShopItem* sale);
    void onBuy(BasePack* pack);
    void onBought(const Rewards& contents, Point from);

    const bool _withDiamondCounter;
    Ref<ScrollContainer> _shelves;
    double _rowY = 0; // of the next row, design units
    std::vector<Owned<BasePack>> _packs;
    Ref<Container> _header, _bottom;
    Ref<Movie> _bird;
    Ref<DisplayObject> _adsText;
    Owned<DiamondCounter> _counter;
    Owned<PurchaseFlight> _flight;
};
