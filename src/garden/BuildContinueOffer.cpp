#include "garden/BuildContinueOffer.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "garden/BuildButtons.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "play/PreDefeatConfig.hpp"

namespace { // design units, from the middle of the button
constexpr double BUTTON_SCALE = 0.9;
constexpr double STRIP_Y = 126, ROPE_Y = STRIP_Y - 74, GOODS_Y = STRIP_Y + 66;
constexpr double STRIP_HEIGHT = 140, STRIP_END = 60, OVERLAP = 1;
constexpr Point BADGE{44, -42};
constexpr std::uint32_t PLUS = 0x5e53d3, COUNT = 0x90022e;
} // namespace

void BuildContinueOffer::onMake() {
    createContent();
    if (_offer > 1) {
        const int more = std::min(_offer - 2, 2);
        const double width = 500 + 130 * more;
        createStrip(width, 300 + 20 * more);
        createGoods(0.94 * width);
    }
    const auto button = addChild(BuildButtons::createUseContinueButton(
        BuildArt::ofScreen().atlas, PreDefeatConfig::ofOffer(_offer).diamonds, _offer == 1, _onTouched));
    button->setName("continue");
    button->setScale(BUTTON_SCALE);
    tweenLive(button);
}

void BuildContinueOffer::createStrip(double width, double ropes) {
    const LibraryKinora& library = BuildArt::ofScreen().library;
    for (const double x : {-ropes / 2, ropes / 2})
        addChild(ImageUtil::createStaticMovie("ch_fa_pl_visyak", library, Point{x, ROPE_Y}));
    const auto add = [&](const char* name, double x, double partWidth) {
        const auto part = addChild(ImageUtil::createStaticMovie(name, library, Point{x, STRIP_Y}));
        part->setWidth(adaptSize(partWidth));
        part->setHeight(adaptSize(STRIP_HEIGHT));
    };
    add("ch_fa_pl_middle", STRIP_END - OVERLAP - width / 2, width - 2 * (STRIP_END - OVERLAP));
    add("ch_fa_pl_left", -width / 2, STRIP_END);
    add("ch_fa_pl_right", width / 2 - STRIP_END, STRIP_END);
}

void BuildContinueOffer::createGoods(double width) {
    const BuildArt art = BuildArt::ofScreen();
    std::vector<Ref<DisplayObject>> row;
    const auto moves = ImageUtil::createNewImage(art.atlas, "icon_moves", 0, 0, 0.9, 0.9);
    moves->alignPivot();
    row.push_back(moves);
    const auto& bombs = PreDefeatConfig::ofOffer(_offer).bombs;
    for (int i = 0; i < int(bombs.size()); ++i) {
        if (bombs[size_t(i)] == 0) continue;
        row.push_back(TextUtil::createTxt("+", {}, {.size = 96, .color = PLUS, .vertical = "center"}));
        const auto booster = make<Container>();
        const auto bomb =
            booster->addChild(ImageUtil::createLoopPlayMovie(Goods::of(Bomb1Id + i).movie, app().gameLib()));
        bomb->setScale(0.81);
        Main::instance().clock().add(bomb.get());
        booster->addChild(ImageUtil::createStaticMovie("bonusBack3", art.library, BADGE))->setScale(0.63);
        booster->addChild(TextUtil::createTxt(std::to_string(bombs[size_t(i)]), BADGE,
                                              {.size = 50, .color = COUNT, .vertical = "center"}));
        row.push_back(booster);
    }
    const double gap = width / double(row.size());
    for (size_t i = 0; i < row.size(); ++i)
        addChild(row[i])->setPosition(adaptSize(gap * (double(i) + 0.5) - width / 2), adaptSize(GOODS_Y));
}
