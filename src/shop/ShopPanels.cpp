#include "shop/ShopPanels.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "shop/SaleParts.hpp"
#include "sound/SoundManager.hpp"
#include "ui/TexturedButton.hpp"
#include "ui/TimerElement.hpp"

namespace { // design units

constexpr int LARGEST = 5; // the pack that has a whole row
constexpr std::uint32_t NAME_COLOR = 0x0066a6;

// How each vessel stands on its shelf.
constexpr struct { double scale, foot; } HEAPS[] = {{1.06, 292}, {1.04, 292}, {0.98, 292}, {0.88, 296}};

} // namespace

void BasePack::onMake() {
    createContent();
    content()->setName(itemData.id);
    addChild(ImageUtil::createStaticMovie(_art, app().uiLib()));
}

void BasePack::settle() {
    if (!_vessel) return;
    const double scale = _vessel->scaleX();
    _vessel->setScaleY(0.92 * scale);
    Main::instance().clock().tween(_vessel.get(), 0.5, Ease::outElastic).to(Property::scaleY, scale);
}

void BasePack::addCount(int count, Point place, double size) {
    addChild(SaleParts::createAmount(std::to_string(count), place, size));
}

void BasePack::addPrice(Price price, const std::string& text) {
    constexpr double ENDS = 160; // of the button, which its scale changes
    const ButtonStyle style{.maxTextWidth = int(price.width - 90 * price.scale),
                            .width = int(price.width + ENDS * (1 - price.scale)),
                            .textSize = price.textSize * price.scale,
                            .scale = price.scale,
                            .isCentered = true};
    const auto onTouched = Action<>(this, [this] {
        app().snd().playSound("ClickS");
        buyEvent.dispatch();
    });
    addChild(make<TexturedButton>(TouchButton::inStageUnits(price.place), text, style, onTouched))
        ->setName("buy " + itemData.id);
}

void BasePack::addSeal(const char* art, Point place, double scale, double turn, std::span<const std::string> words) {
    const auto seal = addChild(SaleParts::createSeal(art, words, turn));
    seal->setPosition(place * DeviceAdapt::multiply());
    seal->setScale(scale);
}

ShopPanelSmall::ShopPanelSmall(const IAPItemData& item, int number, bool isDeal)
    : BasePack(item, number == LARGEST ? "new_shop_prop5" : "new_shop_prop4"), _number(number), _isDeal(isDeal) {}

Point ShopPanelSmall::heap() const {
    return _number == LARGEST ? Point{752, 230} : Point{372, 130};
}

void ShopPanelSmall::onMake() {
    BasePack::onMake();
    const int diamonds = Goods::countIn(itemData.contents, DiamondId);
    if (_number == LARGEST) {
        addCount(diamonds, {752, 190}, 220);
        addPrice({{752, 348}, 440, 0.9, 96}, itemData.formattedPrice());
        return addBadge({150, 110}, 1.1);
    }
    const auto& [scale, foot] = HEAPS[_number - 1];
    _vessel =
        addChild(ImageUtil::createStaticMovie("shop_heap" + std::to_string(_number), app().uiLib(), Point{372, foot}));
    _vessel->setScale(scale);
    addCount(diamonds, {372, 208}, 136);
    addPrice({{372, 348}, 400, 0.84, 96}, itemData.formattedPrice());
    if (_isDeal) addBadge({104, 88}, 0.9);
}

void ShopPanelSmall::addBadge(Point place, double scale) {
    const bool isBestPrice = _number == LARGEST && !_isDeal;
    const std::string words[] = {getText("badge_best_d_word"),
                                 getText(isBestPrice ? "badge_price_word" : "badge_deal_word")};
    addSeal("shop_part1", place, scale, -10, words);
}

void ShopPanelBig::onMake() {
    BasePack::onMake();
    addChild(TextUtil::createTxt(getText(itemData.titleId), {752, 66},
                                 {.size = 84, .color = NAME_COLOR, .maxWidth = 600, .vertical = "center"}));
    addChild(ImageUtil::createStaticMovie("shop_booster_group1", app().uiLib(), Point{182, 132}))->setScale(1.14);
    constexpr int ORDER[] = {Bomb3Id, Bomb2Id, DiamondId, Bomb1Id, MittenId};
    for (int i = 0; i < int(std::size(ORDER)); ++i)
        addCount(Goods::countIn(itemData.contents, ORDER[i]), {296.0 + 228 * i, 358},
                 ORDER[i] == DiamondId ? 140 : 104);
    addPrice({{752, 498}, 520, 1, 92}, itemData.formattedPrice());
    const std::string saving[] = {"-50%"};
    addSeal("bageSpecialOffers", {1404, 104}, 1, -8, saving);
}

StarterPackShopItem::StarterPackShopItem(const IAPData& sale)
    : BasePack({.id = sale.product, .price = 0, .code = 0, .contents = sale.contents},
               sale.packType == IAPData::GREEN    ? "starter_pack_new_dialog_bg3"
               : sale.packType == IAPData::PURPLE ? "starter_pack_new_dialog_bg2"
                                                  : "starter_pack_new_dialog_bg1"),
      _sale(sale) {}

StarterPackShopItem::~StarterPackShopItem() = default;

void StarterPackShopItem::onMake() {
    BasePack::onMake();
    addContents();
    addPrice({{1046, 444}, 560, 1.05, 96}, _sale.priceNew);
    _timer = make<TimerElement>(300, 66, 0xffffff);
    _timer->TimerExpiredEvent.addListener(this, [this] { timerEndedEvent.dispatch(); });
    _timer->setPosition({376, 32});
    addChild(_timer->content());
    _timer->StartTimer(_sale.timeLeft());
}

void StarterPackShopItem::addContents() {
    const auto add = [this](const std::string& text, Point place, double size, const char* horizontal = "center") {
        addChild(SaleParts::createAmount(text, place, size, horizontal));
    };
    const auto picture = [this](const char* name, Point place) {
        addChild(ImageUtil::createStaticMovie(name, app().uiLib(), place));
    };
    const std::string diamonds = std::to_string(Goods::countIn(_sale.contents, DiamondId));
    switch (_sale.packType) {
    case IAPData::GREEN:
        add(diamonds, {976, 128}, 190, "left");
        for (int i = 0; i < 3; ++i) {
            if (i) add("+", {686.0 + 240 * i, 272}, 100);
            add(std::to_string(Goods::countIn(_sale.contents, Bomb1Id + i)), {868.0 + 240 * i, 322}, 96);
        }
        break;
    case IAPData::PURPLE: add(diamonds, {1130, 214}, 250); break;
    case IAPData::ORANGE:
        picture("bomb1GameMenu", {800, 188});
        add(std::to_string(Goods::countIn(_sale.contents, Bomb1Id)), {944, 196}, 136);
        add("+", {1062, 196}, 90);
        picture("DiamondGameMenu", {1180, 190});
        add(diamonds, {1326, 196}, 136);
        break;
    }
}

void StarterPackShopItem::onDestroy() {
    _timer.reset();
    View::onDestroy();
}
