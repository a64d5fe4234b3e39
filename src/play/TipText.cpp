#include "play/TipText.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "board/LevelLayers.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/Language.hpp"
#include "framework/TextUtil.hpp"
#include "play/BonusIcon.hpp"
#include "play/GameLocation.hpp"
#include "rules/levels/TipFactory.hpp"
#include "sound/SoundManager.hpp"
#include "ui/DialogBackCreator.hpp"

namespace { // design units
constexpr double LEFT_RABBIT = 78, RIGHT_RABBIT = 1118;
constexpr double CIRCLE = 320, OVERLAP = 128; // of the bubble over the circle at the left
constexpr double ABOVE_ROW = 400;             // so far above its row stands the bubble's top
constexpr double ABOVE_BANNER = 860;
constexpr double MAX_TEXT = 980, MAX_BUBBLE = 1100;
} // namespace

void TipText::onMake() {
    createContent(_level.layers().shuffling.get());
    content()->setTouchable(false);
    content()->setVisible(false);
    createBubble();
    createRabbit();
}

double TipText::bubbleTop() const {
    if (_tip.row == 0) return Main::instance().stageHeight() - adaptSize(ABOVE_BANNER) - bannerHeight();
    const double row = _level.centreOnStage({_tip.row, 0}).y - _level.cellOnStage() / 2;
    return std::max(row - adaptSize(ABOVE_ROW), DeviceInfo::safeZoneTop());
}

void TipText::createBubble() {
    const auto text =
        TextUtil::createTxt(Language::getText(_tip.textName()), {0, 50},
                            {.size = DeviceInfo::isPhone() ? 72.0 : 54.0, .color = 0x8f4501, .maxWidth = MAX_TEXT});
    const double width = std::min(text->width() + adaptSize(300), adaptSize(MAX_BUBBLE));
    const double height = text->height() + adaptSize(100);
    _bubble = addChild(make<Container>());
    _bubble->addChild(DialogBackCreator::createBubble(width, height, _tip.isRight));
    _bubble->addChild(text)->setX(width / 2);
    const double x = _tip.isRight ? adaptSize(RIGHT_RABBIT) - width : adaptSize(LEFT_RABBIT + CIRCLE - OVERLAP);
    _bubble->setPosition(x, bubbleTop());
}

void TipText::createRabbit() {
    _rabbit = addChild(make<Container>());
    for (const int right : {0, 1})
        for (const int below : {0, 1})
            _rabbit->addChild(ImageUtil::createNewImage(app().uiAtlas(), "tips_character_bg", right * int(CIRCLE),
                                                        below * int(CIRCLE), right ? -1 : 1, below ? -1 : 1));
    const auto movie =
        _rabbit->addChild(ImageUtil::createLoopPlayMovie("rabbit_tips", app().uiLib(), Point{CIRCLE / 2, 176}));
    if (_tip.isRight) movie->setScaleX(-1); // it looks into the screen
    Main::instance().clock().add(movie.get());
    _rabbit->setPosition(adaptSize(_tip.isRight ? RIGHT_RABBIT : LEFT_RABBIT), _bubble->y() + _bubble->height());
}

void TipText::show() {
    content()->setVisible(true);
    createHand();
    constexpr double MURMUR = 0.6; // of the full volume: the words are to be read
    app().snd().playSound("BuildRabbitTalkingS", 0, MURMUR);

    Clock& clock = Main::instance().clock();
    const double rabbitX = _rabbit->x(), bubbleX = _bubble->x();
    _rabbit->setX(_tip.isRight ? Main::instance().stageWidth() : -_rabbit->width());
    clock.tween(_rabbit.get(), SLIDE, Ease::outBack).to(Property::x, rabbitX);
    // The bubble opens out of the rabbit.
    if (_tip.isRight) _bubble->setX(rabbitX);
    _bubble->setScaleX(0.01);
    clock.tween(_bubble.get(), SLIDE, Ease::outBack).to(Property::scaleX, 1).to(Property::x, bubbleX);
}

void TipText::beginAgain() {
    if (!_hand) return;
    std::exchange(_hand, nullptr)->destroy();
    createHand();
}

void TipText::createHand() {
    const auto add = [this](const char* name, Point place) {
        _hand = addChild(ImageUtil::createLoopPlayMovie(name, app().uiLib()));
        _hand->setScale(_level.blockScale());
        _hand->setPosition(place);
        _level.gameClock().add(_hand.get());
    };
    const std::vector<Cell> moving = _tip.movingPoints();
    switch (_tip.kind) {
    case TipData::Kind::swap: {
        const Point from = _level.centreOnStage(moving[0]), to = _level.centreOnStage(moving[1]);
        add("hand_static_btn", from);
        swipe(from, to);
        break;
    }
    case TipData::Kind::doubleTap: add("hand_tap2_btn", _level.centreOnStage(moving[0])); break;
    case TipData::Kind::tapOnCell: add("hand_tap_btn", _level.centreOnStage(_tip.ablePoints()[0])); break;
    case TipData::Kind::booster:
        if (_icon) {
            const Rect slot = _icon->content()->bounds();
            add("hand_tap_btn", {slot.x + slot.width / 2, slot.y + slot.height / 2});
        }
        break;
    case TipData::Kind::tapAnywhere: break;
    }
}

void TipText::swipe(Point from, Point to) {
    constexpr double MOVE = 0.7, FADE = 0.4; // seconds
    _hand->setPosition(from);
    _hand->setAlpha(1);
    Clock& clock = _level.gameClock();
    clock.tween(_hand.get(), MOVE).moveTo(to.x, to.y);
    clock.tween(_hand.get(), FADE).delay(MOVE).fadeTo(0).onComplete(this, [this, from, to] { swipe(from, to); });
}
