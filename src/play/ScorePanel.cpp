#include "play/ScorePanel.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "play/GameMenu.hpp"

namespace {

constexpr double MAX_TEXT_WIDTH = 190; // design units
constexpr Point SCORE{115, 104};

} // namespace

void ScorePanel::onMake() {
    createContent(&_parent);
    content()->setName("scorePanel");
    content()->setTouchable(false);
    addChild(ImageUtil::createStaticMovie("score_bg_mc", app().gameLib()));
    addChild(TextUtil::createTxt(getText("score_in_game"), {SCORE.x, 18},
                                 {.size = 52, .color = GameMenu::TEXT_COLOR, .maxWidth = MAX_TEXT_WIDTH}));
    const auto place = addChild(make<Container>());
    place->setPosition(SCORE * DeviceAdapt::multiply());
    _score = place->addChild(TextUtil::createTxt("", {}, {.size = 64, .color = GameMenu::TEXT_COLOR}));
    update(0);
}

void ScorePanel::update(int score) {
    _score->setText(std::to_string(score));
    _score->alignPivot();
    Clock& clock = Main::instance().clock();
    clock.removeTweens(_score.get());
    _score->setScale(1);
    const double scale = std::min(1.0, adaptSize(MAX_TEXT_WIDTH) / _score->width());
    _score->setScale(score > 0 ? 1.3 * scale : scale);
    clock.tween(_score.get(), 0.3, Ease::out).scaleTo(scale);
}
