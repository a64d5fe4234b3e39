#include "levelmaker/Lessons.hpp"

#include "rules/Board.hpp"
#include "rules/levels/TipFactory.hpp"

void makeTouch(Board& board, const Touch& touch) {
    if (touch.kind == Touch::Kind::swap) {
        board.swap(touch.cell, touch.to);
        return;
    }
    if (touch.kind == Touch::Kind::place) board.takeBooster(touch.booster);
    for (int taps = touch.kind == Touch::Kind::place ? 1 : 2; taps > 0; --taps) {
        board.press(touch.cell);
        board.release();
    }
}

std::vector<Touch> getLesson(int levelNum) {
    std::vector<Touch> touches;
    int booster = 0;
    for (int num = 1; const TipData* tip = TipFactory::getTipDataByLevelNumAndTipNum(levelNum, num); ++num) {
        const std::vector<Cell> lit = tip->ablePoints(), moving = tip->movingPoints();
        switch (tip->kind) {
        case TipData::Kind::swap: touches.push_back({Touch::Kind::swap, moving[0], moving[1]}); break;
        case TipData::Kind::doubleTap: touches.push_back({Touch::Kind::doubleTap, moving[0], {}}); break;
        case TipData::Kind::booster: booster = tip->booster; break;
        case TipData::Kind::tapOnCell: touches.push_back({Touch::Kind::place, lit[0], {}, booster}); break;
        case TipData::Kind::tapAnywhere: break;
        }
    }
    return touches;
}
