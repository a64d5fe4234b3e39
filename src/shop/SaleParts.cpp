#include "shop/SaleParts.hpp"

#include "app/Application.hpp"
#include "base/MathUtils.hpp"
#include "framework/ImageUtil.hpp"

using MathUtils::DEGREE;

Ref<TextField> SaleParts::createAmount(const std::string& text, Point place, double size, const char* horizontal) {
    return TextUtil::createTxt(
        text, place, {.size = size, .horizontal = horizontal, .vertical = "center", .font = TextUtil::AMOUNTS});
}

Ref<Container> SaleParts::createSeal(const char* art, std::span<const std::string> words, double turn) {
    constexpr double MAX_WIDTH = 130, LINE = 50; // design units
    const auto seal = make<Container>();
    seal->setRotation(turn * DEGREE);
    seal->addChild(ImageUtil::createStaticMovie(art, app().uiLib()));
    std::vector<Ref<DisplayObject>> lines;
    double y = words.size() > 1 ? -36 : 0, widest = adaptSize(MAX_WIDTH);
    for (const std::string& word : words) {
        lines.push_back(seal->addChild(
            TextUtil::createTextWithShadow(word, {0, y}, {.size = 62, .vertical = "center"}, {0x5c0a20, 0.5, {0, 4}})));
        widest = std::max(widest, lines.back()->width());
        y += LINE;
    }
    for (const auto& line : lines) line->setScaleX(adaptSize(MAX_WIDTH) / widest);
    return seal;
}

Ref<Container> SaleParts::createPrice(const std::string& price, TextStyle style, bool isOld) {
    constexpr double BEYOND = 14, TURN = -5; // design units, degrees
    const double room = adaptSize(std::exchange(style.maxWidth, 0));
    style.vertical = "center";
    style.checkGlyphs = true; // of its money
    const auto holder = make<Container>();
    const auto text = holder->addChild(TextUtil::createTxt(price, {}, style));
    const double width = text->width();
    if (isOld) {
        const auto bar = holder->addChild(ImageUtil::createNewImage(app().uiAtlas(), "price_bar"));
        bar->setWidth(width + adaptSize(2 * BEYOND));
        bar->alignPivot();
        bar->setRotation(TURN * DEGREE);
    }
    holder->setScale(std::min(1.0, room / width));
    return holder;
}
