#include "play/Confetti.hpp"

#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/DeviceAdapt.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/View.hpp"
#include "kinora/Movie.hpp"
#include "ui/PlayOnce.hpp"

using MathUtils::getRandomInt;

void Confetti::throwPiece(Container& layer, Clock& clock, int number) {
    static constexpr const char* PIECES[] = {"completed_particl_anim_G", "completed_particl_anim_R",
                                             "completed_particl_anim_w"};
    constexpr double ABOVE_BOTTOM = 300; // of the stars, design units
    const int width = int(Main::instance().stageWidth()), height = int(Main::instance().stageHeight());
    Movie& piece = playOnce(PIECES[number % 3], layer, clock);
    piece.setX(getRandomInt(0, width));
    piece.setScaleX(getRandomInt(100, 160) / 100.);
    piece.setScaleY(getRandomInt(100, 160) / 100. * (DeviceInfo::isPhone() ? 1.2 : 1));
    if (number % 3 != 0) return;
    const double y = getRandomInt(0, height - int(adaptSize(ABOVE_BOTTOM))), x = getRandomInt(0, width);
    playOnce("particl_star_2", layer, clock).setPosition(x, y);
}

void Confetti::rain(const View& dialog, double delay, int pieces) {
    constexpr double GAP = 0.12; // seconds
    constexpr int ABOVE_SHADE = 1;
    const auto sky = make<Container>();
    dialog.content()->addChild(sky, ABOVE_SHADE);
    Clock& clock = Main::instance().clock();
    for (int i = 0; i < pieces; ++i)
        clock.call(sky.get(), delay + i * GAP, [&clock, sky = sky.get(), i] { throwPiece(*sky, clock, i); });
}
