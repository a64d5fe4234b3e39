/*
 * Lays small sparkles along the edges of one or two cells and makes them twinkle until hide()
 * gives them back. show() places them from a fixed table, turned so that the open sides of a pair
 * face each other. step() then leads each sparkle through four phases in a circle, setting its
 * scale and rotation, which addFrame() leaves alone.
 */
#include "board/HintFrames.hpp"

#include "base/MathUtils.hpp"
#include "board/LevelLayers.hpp"
#include "board/Stock.hpp"
#include "framework/DeviceAdapt.hpp"

using MathUtils::DEGREE;

namespace {

// Design units on a cell of 152, degrees, and the phase that it begins with.
constexpr struct {
    double x, y, alpha, scale, rotation;
    int phase;
} PARTS[] = {
    {152, 150, 0.49, 1.18, 180, 2}, {134, 152, 1, 0.9, 180, 2},   {114, 150, 1, 2, 180, 2},
    {92, 146, 0.49, 0.9, 180, 4},   {78, 154, 0.49, 1.3, 180, 4}, {60, 160, 1, 0.9, 180, 4},
    {40, 152, 1, 1.8, 180, 4},      {12, 150, 1, 0.9, 180, 4},    {2, 130, 0.49, 0.96, 90, 3},
    {2, 112, 1, 0.9, 90, 3},        {12, 94, 1, 0.76, 90, 3},     {4, 80, 0.49, 0.9, 90, 3},
    {-4, 56, 1, 1.4, 90, 4},        {4, 44, 1, 0.9, 90, 2},       {2, 16, 1, 1.24, 90, 2},
    {22, 4, 0.49, 1.28, 0, 2},      {38, 8, 1, 0.9, 0, 4},        {60, 2, 1, 1.8, 0, 4},
    {80, 8, 0.49, 0.9, 0, 3},       {96, 0, 1, 1.38, 0, 3},       {112, 4, 1, 0.9, 0, 3},
    {134, 0, 0.49, 1.28, 0, 3},     {154, 2, 1, 0.9, 0, 3},       {152, 130, 0.49, 0.96, 90, 3},
    {152, 112, 1, 0.9, 90, 3},      {150, 92, 1, 1.24, -90, 2},   {154, 62, 1, 0.9, -90, 2},
    {146, 50, 1, 1.41, -90, 4},     {152, 28, 0.49, 0.9, -90, 3}, {160, 12, 1, 0.768, -90, 3},
};
// Counts from the start of PARTS, so the entries of the right edge have to stay last in the table.
constexpr int OPEN_PARTS = 23; // without the right edge

struct Phase {
    double scale, rotation; // at its beginning
    double seconds;
};
constexpr Phase PHASES[] = {{0.18, 0, 10 / 60.}, {0.798, 15, 12 / 60.}, {0.9, 30, 8 / 60.}, {0.97, 40, 5 / 60.}};
// The last phase turns on to 70 degrees while it shrinks to the first scale; the jump back to 0
// comes when the sparkle is smallest.
constexpr double LAST_ROTATION = 70;

int drawSteps(int phase) {
    // Up to 0.03 seconds more or less, so that the sparkles drift out of time with each other.
    // Phases must stay longer than that, as step() divides by the result.
    return Clock::steps(PHASES[phase].seconds + MathUtils::getRandomInt(-30, 30) / 1000.);
}

} // namespace

void HintFrames::show(Cell cell, const Cell* partner) {
    // Calling it again replaces the old frame, so sparkles don't pile up.
    hide();
    if (!partner) {
        addFrame(cell, 0, true);
        return;
    }
    const Cell way = *partner - cell;
    // The table is open to the right: a partner one column on gives 0 degrees, one row on gives
    // 90. The partner's own frame is turned by another 180 to look back.
    const double turn = std::atan2(way.i, way.j) / DEGREE; // the open side looks at the partner
    addFrame(cell, turn, false);
    addFrame(*partner, turn + 180, false);
}

void HintFrames::addFrame(Cell cell, double degrees, bool isClosed) {
    const double unit = adaptSize(1) * _stock.scale();
    const Point middle = _layers.centre(cell);
    const double c = std::cos(degrees * DEGREE), s = std::sin(degrees * DEGREE);
    for (int k = 0; k < (isClosed ? int(std::size(PARTS)) : OPEN_PARTS); ++k) {
        const auto& part = PARTS[k];
        // Taken from the middle of the 152 cell, since the turn below goes around that point.
        const Point at{(part.x - 76) * unit, (part.y - 76) * unit};
        const auto image = _stock.image("hint_e2");
        _layers.score->addChild(image);
        image->setPosition(middle + Point{c * at.x - s * at.y, s * at.x + c * at.y});
        image->setAlpha(part.alpha);
        const int phase = part.phase - 1;
        // The table counts phases from 1, PHASES from 0.
        _sparkles.push_back({image, part.scale * _stock.scale(), part.rotation + degrees, phase, 0, drawSteps(phase)});
    }
}

void HintFrames::step() {
    for (Sparkle& sparkle : _sparkles) {
        const Phase& from = PHASES[sparkle.phase];
        const int next = (sparkle.phase + 1) % 4;
        // Stays below 1, because a phase that has used up its steps is changed right away.
        const double t = double(sparkle.step) / sparkle.steps;
        const double end = next == 0 ? LAST_ROTATION : PHASES[next].rotation;
        sparkle.image->setScale((from.scale + (PHASES[next].scale - from.scale) * t) * sparkle.scale);
        sparkle.image->setRotation((from.rotation + (end - from.rotation) * t + sparkle.rotation) * DEGREE);
        if (++sparkle.step < sparkle.steps) continue;
        sparkle.phase = next;
        sparkle.step = 0;
        sparkle.steps = drawSteps(next);
    }
}

void HintFrames::hide() {
    for (Sparkle& sparkle : _sparkles) _stock.putBack(sparkle.image);
    _sparkles.clear();
}
