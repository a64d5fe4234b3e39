#include "play/TipShadow.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "board/LevelLayers.hpp"
#include "framework/ImageUtil.hpp"
#include "play/BonusIcon.hpp"
#include "play/GameLocation.hpp"
#include "rules/levels/TipFactory.hpp"
#include "sound/SoundManager.hpp"

TipShadow::TipShadow(GameLocation& level, const TipData& tip, BonusIcon* icon)
    : _level(level), _tip(tip), _icon(icon) {}

void TipShadow::onMake() {
    createContent(_level.layers().gameMenu.get());
    content()->setAlpha(0);
    content()->touchEvent().addListener(this, [this](DisplayObject*, const Touch& touch) {
        if (touch.phase != TouchPhase::began) return;
        app().snd().playSound("BadMoveS");
        _level.moveRefusedEvent.dispatch();
    });
    const double width = Main::instance().stageWidth(), height = Main::instance().stageHeight();
    if (_icon) {
        darken(0, 0, width, height);
        Container& slot = *_icon->content();
        _iconParent = slot.parent();
        _iconPlace = slot.position();
        Transform::moveToAnotherParent(_icon->content(), *_level.layers().gameMenu);
        return;
    }
    const BoardState& state = _level.state();
    const double half = _level.cellOnStage() / 2;
    const Point first = _level.centreOnStage({0, 0}) - Point{half, half};
    const Point last = _level.centreOnStage({state.rowCount() - 1, state.colCount() - 1}) + Point{half, half};
    darken(0, 0, width, first.y);
    darken(0, first.y, first.x, last.y);
    darken(last.x, first.y, width, last.y);
    darken(0, last.y, width, height);

    // A piece of several cells is lit as a whole, by its first one; an empty cell is dark. Dark neighbours are one piece.
    const std::vector<Cell> lit = _tip.ablePoints();
    for (int i = 0; i < state.rowCount(); ++i)
        for (int j = 0, start = 0; j <= state.colCount(); ++j) {
            const Tile* tile = j < state.colCount() ? state.tileAt({i, j}) : nullptr;
            const bool isDark = j < state.colCount() && !(tile && std::count(lit.begin(), lit.end(), tile->cell()));
            if (isDark) continue;
            const Point from = _level.centreOnStage({i, start}), to = _level.centreOnStage({i, j});
            if (j > start) darken(from.x - half, from.y - half, to.x - half, from.y + half);
            start = j + 1;
        }
}

void TipShadow::darken(double left, double top, double right, double bottom) {
    // Whole pixels: where half-dark pieces meet within one, a seam shows.
    const double scale = Main::instance().scale();
    const auto whole = [&](double v) { return std::round(v * scale) / scale; };
    left = whole(left), top = whole(top), right = whole(right), bottom = whole(bottom);
    if (right <= left || bottom <= top) return;
    addChild(ImageUtil::createSquare(app().uiAtlas(), "blackBack", left, top, right - left, bottom - top, false, true));
}

void TipShadow::show() {
    _level.gameClock().tween(content().get(), 0.3).fadeTo(1);
    if (_icon) _icon->makeAnimation();
}

void TipShadow::onDestroy() {
    if (_icon && _iconParent) {
        _iconParent->addChild(_icon->content());
        _icon->content()->setPosition(_iconPlace);
        _icon->removeAnimation();
    }
    View::onDestroy();
}
