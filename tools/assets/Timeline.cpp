/*
 * Turns a recipe into a few keyframes per layer and writes them as JSON. playRecipe works out the
 * matrix, alpha and visibility of every layer in every frame, with parents included. fitTimeline
 * cuts a layer into runs of one picture and one visibility, and fitRun covers each run with
 * keyframes that stay close to the played frames. Fitting and TimelineLayer::at both rely on
 * between, so a change of its curve changes what fits as well as what is played.
 */
#include "assets/Timeline.hpp"

#include "assets/ArtError.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

using std::numbers::pi;

namespace {

// How far a fitted frame may stray from the played one. Larger limits give fewer keyframes and
// rougher movement.
constexpr double MOST_SHIFT = 0.25; // pixels, at any corner
constexpr double MOST_FADE = 0.003;

double toward(double from, double to, double t) {
    return from + (to - from) * t;
}

Keyframe between(const Keyframe& from, const Keyframe& to, double t) {
    // A negative ease starts fast, a positive one slowly, and its size says how much of the curve
    // is mixed in. Half way, -1 gives 0.75, 0 gives 0.5 and 0.5 gives 0.375.
    const double curve = from.ease < 0 ? 1 - (1 - t) * (1 - t) : t * t;
    t = toward(t, curve, std::abs(from.ease));
    // Symbol, pivot and visibility stay those of the first keyframe; only the values below are
    // blended.
    Keyframe result = from;
    result.x = toward(from.x, to.x, t), result.y = toward(from.y, to.y, t);
    result.scaleX = toward(from.scaleX, to.scaleX, t), result.scaleY = toward(from.scaleY, to.scaleY, t);
    result.skewX = toward(from.skewX, to.skewX, t), result.skewY = toward(from.skewY, to.skewY, t);
    result.alpha = toward(from.alpha, to.alpha, t);
    return result;
}

// Length and angle of an axis. The angle goes on from the last one; where the axis turns over, its length turns
// negative instead.
void measureAxis(double x, double y, const double* before, double& length, double& angle) {
    length = std::hypot(x, y);
    // An axis without length has no direction, so it keeps the last angle.
    angle = length > 1e-6 ? std::atan2(y, x) : before ? *before : 0;
    if (!before || length <= 1e-6) return;
    // Counts the half turns to the last angle. From 3.1 to -3.1 it is 2, and the angle becomes
    // 3.18 instead of jumping back. From 0 to pi it is -1: the angle stays 0 and the length turns
    // negative, so a flip isn't blended as a rotation.
    const double halfTurns = std::round((*before - angle) / pi);
    angle += halfTurns * pi;
    if (std::abs(std::fmod(halfTurns, 2)) == 1) length = -length;
}

// The reverse of Keyframe::matrix: each column of the matrix gives a scale and an angle. The
// previous keyframe is needed to carry the angles on without jumps.
Keyframe keyframeOf(const Shown& shown, const Symbol& symbol, const Keyframe* before) {
    Keyframe result;
    const Matrix& m = shown.matrix;
    measureAxis(m.a, m.b, before ? &before->skewY : nullptr, result.scaleX, result.skewY);
    measureAxis(m.d, -m.c, before ? &before->skewX : nullptr, result.scaleY, result.skewX);
    // A symbol with a scale of 2 needs only half the scale to look the same.
    result.scaleX /= symbol.scaleX, result.scaleY /= symbol.scaleY;
    result.x = m.tx, result.y = m.ty;
    result.alpha = shown.alpha;
    result.visible = shown.visible;
    result.symbol = symbol.name;
    result.pivotX = symbol.pivotX, result.pivotY = symbol.pivotY;
    return result;
}

// Compares where the corners land, not the values themselves. Between two such matrices the shift
// is greatest at a corner, so the rest of the picture is within the limit too.
bool near(const Keyframe& one, const Keyframe& other, const Symbol& symbol) {
    if (std::abs(one.alpha - other.alpha) > MOST_FADE) return false;
    const Matrix first = one.matrix(), second = other.matrix();
    for (const Point corner : {Point{0, 0}, {symbol.width, 0}, {0, symbol.height}, {symbol.width, symbol.height}}) {
        const Point a = first * corner, b = second * corner;
        if (std::hypot(a.x - b.x, a.y - b.y) > MOST_SHIFT) return false;
    }
    return true;
}

// Frames of one picture, all visible or all hidden.
void fitRun(const std::vector<Keyframe>& frames, int first, const Symbol& symbol, std::vector<Keyframe>& result) {
    // Greedy: from each keyframe it reaches for the farthest frame that one eased movement can
    // cover, then goes on from there.
    const int last = int(frames.size()) - 1;
    // The ease that brings the middle frame to its place; NAN when the frames between don't follow.
    auto easeFor = [&](int from, int to) {
        Keyframe key = frames[from];
        key.ease = 0;
        const int middle = (from + to) / 2;
        const double t = double(middle - from) / (to - from);
        double most = 0, progress = t;
        auto consider = [&](double Keyframe::*value, double weight) {
            // The value that moves most decides the ease. The weights turn scale and skew into
            // rough pixels, so that they compare with x and y. A value that doesn't move returns
            // here, which also avoids dividing by zero.
            const double way = frames[to].*value - key.*value;
            if (std::abs(way) * weight <= most) return;
            most = std::abs(way) * weight, progress = (frames[middle].*value - key.*value) / way;
        };
        consider(&Keyframe::x, 1), consider(&Keyframe::y, 1);
        consider(&Keyframe::scaleX, symbol.width), consider(&Keyframe::scaleY, symbol.height);
        consider(&Keyframe::skewX, symbol.height), consider(&Keyframe::skewY, symbol.width);
        consider(&Keyframe::alpha, 50);
        // Solves the curve in between for the ease: with t = 0.5 and progress 0.375 it is 0.125 /
        // 0.25 = 0.5. It is rounded before the check below, so what is checked is what gets
        // written.
        if (middle > from) key.ease = std::round(std::clamp((t - progress) / (t - t * t), -1.0, 1.0) * 100) / 100;
        for (int i = from + 1; i < to; ++i)
            if (!near(between(key, frames[to], double(i - from) / (to - from)), frames[i], symbol)) return double(NAN);
        return key.ease;
    };
    for (int from = 0; from <= last;) {
        Keyframe key = frames[from];
        key.index = first + from;
        // Nothing visible changes up to the end of the run, so one keyframe holds it. The last
        // frame always passes, which ends the loop.
        const bool stays = std::all_of(frames.begin() + from, frames.end(),
                                       [&](const Keyframe& frame) { return !key.visible || near(key, frame, symbol); });
        if (stays) {
            key.duration = last - from + 1;
            // A hold over several frames must not drift toward the next run's keyframe; a single
            // frame has nothing in between to blend.
            key.tweened = key.duration == 1;
            result.push_back(key);
            return;
        }
        int to = from + 1;
        // A longer stretch may fit where a shorter one didn't, so the search goes on after a miss.
        // It gives up after ten misses at the start, or nine after a fit. Without any fit the
        // keyframe lasts one frame.
        for (int next = to + 1, misses = 0; next <= last && misses < 10; ++next, ++misses)
            if (const double ease = easeFor(from, next); !std::isnan(ease)) to = next, misses = 0, key.ease = ease;
        key.duration = to - from;
        result.push_back(key);
        // The end of one movement is the start of the next, so no frame is left uncovered.
        from = to;
    }
}

} // namespace

Matrix Keyframe::matrix() const {
    Matrix m{scaleX * std::cos(skewY), scaleX * std::sin(skewY), -scaleY * std::sin(skewX), scaleY * std::cos(skewX)};
    // Shifts so that the pivot lands on x, y. With scale 2, pivotX 10, x 100 and no skew, tx is
    // 80, and 2 * 10 + 80 is 100 again.
    m.tx = x - pivotX * m.a - pivotY * m.c;
    m.ty = y - pivotX * m.b - pivotY * m.d;
    return m;
}

Keyframe TimelineLayer::at(int frame) const {
    size_t i = 0;
    while (i + 1 < keyframes.size() && keyframes[i + 1].index <= frame) ++i;
    const Keyframe& key = keyframes[i];
    // Past the end of the last keyframe the layer has nothing to show. The keyframes must not be
    // empty.
    if (frame >= keyframes.back().index + keyframes.back().duration) return {};
    if (i + 1 == keyframes.size() || frame == key.index || !key.tweened) return key;
    return between(key, keyframes[i + 1], double(frame - key.index) / key.duration);
}

const PictureName& pictureAt(const RecipeLayer& layer, int frame) {
    // Takes the last picture that starts at or before the frame, or the first one if all start
    // later. The list needs at least one entry, in order of frames.
    size_t i = 0;
    while (i + 1 < layer.pictures.size() && layer.pictures[i + 1].first <= frame) ++i;
    return layer.pictures[i].second;
}

std::vector<std::vector<Shown>> playRecipe(const Recipe& recipe) {
    // Indexed by layer and then by frame, with layers as in recipe.layers and not as in
    // recipe.order.
    std::vector<std::vector<Shown>> result(recipe.layers.size(), std::vector<Shown>(recipe.frames));
    for (int frame = 0; frame < recipe.frames; ++frame) {
        std::vector<bool> done(recipe.layers.size());
        // Plays the parent first wherever it stands in the list. The marks in done keep a layer
        // with several children from being worked out more than once per frame.
        std::function<const Shown&(int)> play = [&](int index) -> const Shown& {
            Shown& shown = result[index][frame];
            if (done[index]) return shown;
            done[index] = true;
            const RecipeLayer& layer = recipe.layers[index];
            auto value = [&](Property property) { return recipe.value(layer, property, frame); };
            // Stretching keeps the area: 2 doubles the height and halves the width. The lower
            // limit avoids dividing by zero.
            const double turn = value(Property::TURN) * pi / 180, stretch = std::max(value(Property::STRETCH), 0.01);
            Keyframe own;
            own.x = value(Property::X), own.y = value(Property::Y);
            own.scaleX = value(Property::SCALE_X) / stretch, own.scaleY = value(Property::SCALE_Y) * stretch;
            // The same angle in both skews is a plain rotation.
            own.skewX = turn + value(Property::SKEW_X) * pi / 180,
            own.skewY = turn + value(Property::SKEW_Y) * pi / 180;
            shown.matrix = own.matrix();
            shown.alpha = std::clamp(value(Property::ALPHA), 0.0, 1.0);
            shown.visible = value(Property::VISIBLE) > 0.5;
            if (layer.parent >= 0) {
                const Shown& parent = play(layer.parent);
                // The parent stands on the left, so the layer's own movement happens within the
                // parent's space.
                shown.matrix = parent.matrix * shown.matrix;
                shown.alpha *= parent.alpha;
                shown.visible = shown.visible && parent.visible;
            }
            return shown;
        };
        for (size_t i = 0; i < recipe.layers.size(); ++i) play(int(i));
    }
    return result;
}

// Goes through the layers in recipe.order and adds the labels last. Pictures are told apart by the
// address of their Symbol, so symbolOf has to give the same object for the same picture, or runs
// are cut needlessly.
Timeline fitTimeline(const std::string& id, const Recipe& recipe, const std::vector<std::vector<Shown>>& shown,
                     const std::function<const Symbol&(const PictureName&)>& symbolOf) {
    // What a nested movie or an object of the game covers isn't known here.
    Symbol other{"", 0, 0, 200, 200};
    Timeline timeline{id, recipe.kind, recipe.frames, {}};
    for (int index : recipe.order) {
        const RecipeLayer& layer = recipe.layers[index];
        const std::vector<Shown>& frames = shown[index];
        // A layer that can't be seen in any frame is left out.
        if (std::none_of(frames.begin(), frames.end(),
                         [](const Shown& frame) { return frame.visible && frame.alpha > 0; }))
            continue;
        TimelineLayer result{layer.name, {}};
        std::vector<Keyframe> run;
        int first = 0;
        const Symbol* symbol = &other;
        auto finishRun = [&] {
            if (!run.empty()) fitRun(run, first, *symbol, result.keyframes);
            run.clear();
        };
        for (int frame = 0; frame < recipe.frames; ++frame) {
            other.name = layer.kind == RecipeLayer::MOVIE ? layer.movie : layer.name;
            const Symbol* now = layer.kind == RecipeLayer::PICTURE ? &symbolOf(pictureAt(layer, frame)) : &other;
            // The run must be finished before symbol changes, since fitRun measures it with the
            // old picture's size.
            if (now != symbol || (!run.empty() && run.back().visible != frames[frame].visible)) finishRun();
            if (run.empty()) first = frame;
            symbol = now;
            // The first frame of a run has no predecessor, so its angles start afresh.
            run.push_back(keyframeOf(frames[frame], *symbol, run.empty() ? nullptr : &run.back()));
            run.back().tint = layer.tint;
        }
        finishRun();
        timeline.layers.push_back(std::move(result));
    }
    // Labels have a layer to themselves, or several when some stand on one frame.
    std::multimap<int, std::string> labels = recipe.labels;
    // Each pass builds one layer and takes at most one label per frame. With a and b on frame 0
    // and c on 5, the first layer gets a and c, the second b.
    while (!labels.empty()) {
        TimelineLayer result{"labels" + std::to_string(timeline.layers.size()), {{}}};
        for (auto it = labels.begin(); it != labels.end();) {
            Keyframe& before = result.keyframes.back();
            if (!before.label.empty() && before.index == it->first) {
                ++it;
                continue;
            }
            // Frame 0 uses the keyframe that is already there. A first label on 24 leaves that one
            // empty, lasting 24 frames.
            if (it->first > 0) {
                before.duration = it->first - before.index;
                result.keyframes.emplace_back().index = it->first;
            }
            result.keyframes.back().label = it->second;
            it = labels.erase(it);
        }
        result.keyframes.back().duration = recipe.frames - result.keyframes.back().index;
        timeline.layers.push_back(std::move(result));
    }
    if (timeline.layers.empty()) throw ArtError(recipe.file, "shows nothing");
    return timeline;
}

namespace {

double rounded(double value) {
    const double result = std::round(value * 10000) / 10000;
    // Turns -0 into 0, so that no "-0.0" is written.
    return result == 0 ? 0 : result;
}

void addPair(nlohmann::json& json, const char* key, double first, double second, double standard) {
    // Rounded before comparing, so a value that would be written as the standard is left out. If
    // only one of the two differs, both are written.
    first = rounded(first), second = rounded(second);
    if (first != standard || second != standard) json[key] = {first, second};
}

} // namespace

// Values at their standard are mostly left out to keep the file short, so whoever reads it has to
// assume the same standards.
nlohmann::json toJson(const Timeline& timeline) {
    nlohmann::json layers = nlohmann::json::array();
    for (const TimelineLayer& layer : timeline.layers) {
        nlohmann::json keyframes = nlohmann::json::array();
        for (const Keyframe& key : layer.keyframes) {
            nlohmann::json json{{"index", key.index}, {"duration", key.duration}};
            if (!key.label.empty()) json["label"] = key.label;
            // Keyframes of label layers have no symbol and get only index, duration and label.
            if (!key.symbol.empty()) {
                json["ref"] = key.symbol;
                json["tintColor"] = key.tint.empty() ? "0xFFFFFF" : key.tint;
                addPair(json, "loc", key.x, key.y, 0);
                addPair(json, "scale", key.scaleX, key.scaleY, 1);
                addPair(json, "skew", key.skewX, key.skewY, 0);
                addPair(json, "pivot", key.pivotX, key.pivotY, 0);
                if (rounded(key.alpha) != 1) json["alpha"] = rounded(key.alpha);
                if (key.ease != 0) json["ease"] = key.ease;
                if (!key.visible) json["visible"] = false;
                if (!key.tweened) json["tweened"] = false;
            }
            keyframes.push_back(std::move(json));
        }
        layers.push_back({{"name", layer.name}, {"keyframes", std::move(keyframes)}});
    }
    return {{"id", timeline.id},
            {"isLevelMapHelper", false},
            {"isLevelMapIcon", false},
            {"isStaticMovie", timeline.kind == Recipe::STATIC},
            {"isSampleMovie", timeline.kind == Recipe::SAMPLE},
            {"layers", std::move(layers)}};
}
