/*
 * Lays out one sale from the data that the base class keeps in _sale: its text, the diamonds in
 * it, the old price if there is one, and the new price on the button. The sale's own text is
 * optional, and without it the dialog gets shorter and the parts below move up by the same amount,
 * given by raised. Buying, closing and the countdown rest on the base class.
 */
#include "shop/AwesomeDealDialog.hpp"

#include "app/Application.hpp"
#include "base/MathUtils.hpp"
#include "cloud/Locations.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "player/BonusesBank.hpp"
#include "shop/SaleParts.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"

namespace {
constexpr double WIDTH = 1008, HEIGHT = 1206, MIDDLE = WIDTH / 2; // design units
constexpr double WORDS_HEIGHT = 140;
} // namespace

void AwesomeDealDialog::onMake() {
    constexpr int BEHIND = 0;
    Dialog::onMake();
    // 1206 with a text, 1206 - 140 = 1066 without.
    setSize(WIDTH, HEIGHT - raised());
    createBlackBack();
    createDialog();
    const auto bird = ImageUtil::createLoopPlayMovie("bird_dialog_animation1", app().uiLib(), Point{118, 40});
    bird->setRotation(-20 * MathUtils::DEGREE);
    // Index 0 puts the bird under the frame that createDialog has already added, so that it looks
    // out from behind.
    _panel->addChild(bird, BEHIND);
    clock().add(bird.get());
    createTitle(getText("awesome_deal"));
    const auto text = TextUtil::getTextSprite(_sale.text, 6, {.size = 60, .color = TEXT_COLOR});
    // The words come with the sale and may be of any length, so the sprite is fitted to 780 of the
    // 1008 units.
    TextUtil::scaleXByMaxWidth(*text, 780);
    addPart(text, {MIDDLE, 236});
    createPack();
    // Label and old price come or go together; the button keeps its place either way.
    if (!_sale.priceOld.empty()) {
        addText(getText("standard_price"), {MIDDLE + 52, 846 - raised()},
                {.size = 60, .maxWidth = 440, .horizontal = "right", .vertical = "center"});
        addPart(SaleParts::createPrice(_sale.priceOld, {.size = 78, .color = TEXT_COLOR, .maxWidth = 280}, true),
                {MIDDLE + 220, 846 - raised()});
    }
    addButton("buy", {MIDDLE, 994 - raised()},
              ButtonUtil::createLargeGreenButton(560, _sale.priceNew, {}, Action<>::of<&AwesomeDealDialog::onYes>(this),
                                                 440));
    createCloseButton();
    createTimeContainer({MIDDLE - 260, -164});
    createCounter();
    present(Action<>::of<&AwesomeDealDialog::onClose>(this), adaptSize(-80)); // the countdown stands above it
}

void AwesomeDealDialog::createPack() {
    const auto pack = addPart(make<Container>(), {MIDDLE, 562 - raised()});
    const auto back = pack->addChild(ImageUtil::createStaticMovie("simple_pushSaleBg", app().uiLib()));
    // Set directly on a child, a position is in pixels and needs adaptSize, while addPart above
    // takes design units.
    back->setPosition(adaptSize(-400), adaptSize(-210));
    pop(pack, 0);
    // Counts only the diamonds of the sale; other goods in its contents are not shown here.
    pop(_panel->addChild(SaleParts::createAmount(std::to_string(Goods::countIn(_sale.contents, DiamondId)),
                                                 {MIDDLE, 498 - raised()}, 220)),
        0.25);
    const std::string words[] = {getText("badge_best_d_word"), getText("badge_deal_word")};
    // Added after the back and the amount, so the seal lies over both.
    const auto seal = addPart(SaleParts::createSeal("shop_part1", words, -10), {MIDDLE - 316, 436 - raised()});
    seal->setScale(1.1);
    pop(seal, 0.5);
}

// Without words from the makers the rest moves up.
double AwesomeDealDialog::raised() const {
    // To be taken from the y of each part below the text and from the height alike. The button
    // then stays 212 above the lower edge: 1206 - 994 or 1066 - 854.
    return _sale.text.empty() ? WORDS_HEIGHT : 0;
}

Point AwesomeDealDialog::heapPlace() const {
    // Stays 38 below the pack's own place: 600 against 562, or 460 against 422 without a text.
    // Move both together.
    return {MIDDLE, 600 - raised()};
}

double AwesomeDealDialog::getPhoneScale() const {
    // A phone that isn't long has less height for its width, so the dialog is a tenth smaller
    // there.
    return IPHONE_SCALE * (DeviceInfo::isPhoneLong() ? 1 : 0.9);
}

int AwesomeDealDialog::getPlace() const {
    const int place = Locations::getLocation();
    // Only the level map is replaced by a place of its own; from elsewhere the location is passed
    // on as it is.
    return place == Economy::LEVEL_MAP ? Economy::DEAL_DIALOG : place;
}
