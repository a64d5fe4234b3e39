#include "play/Confetti.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"

using MathUtils::getRandomInt;

void Confetti::throwPiece(Container& layer, Clock& clock, int number) {
    static constexpr const char* PIECES[] = {"completed_particl_anim_G", "completed_particl_anim_R",
                                             "completed_particl_anim_w"};
    const int width = int(Main::instance().stageWidth()), height = int(Main::instance().stageHeight());
    const auto add = [&](const char* name, double x, double y) {
        const auto movie = layer.addChild(ImageUtil::createOnePlayMovie(name, app().uiLib()));
        movie->setPosition(x, y);
        movie->completeEvent.addListener(movie.get(), [](Timeline* movie) { movie->destroy(); });
        clock.add(movie.get());
        return movie.get();
    };
    Movie* piece = add(PIECES[number % 3], getRandomInt(0, width), 0);
    piece->setScaleX(getRandomInt(100, 160) / 100.);
    piece->setScaleY(getRandomInt(100, 160) / 100. * (DeviceInfo::isPhone() ? 1.2 : 1));
    if (number % 3 == 0) add("particl_star_2", getRandomInt(0, width), getRandomInt(0, height - int(adaptSize(300))));
}
