/*
 * Turns the text of a recipe into layers with keys and waves, and works out the value of a
 * property at a given frame. RecipeReader takes the recipe line by line; its small helpers move a
 * shared cursor through the words of the line, and the statements build layers from them. The
 * first statement must give the kind and length, because later frames are checked against them.
 * Lines that begin with a frame add keys to the current layer, which the latest layer, group,
 * figure, panel or pose line has set. At the end the pictures are sorted and the chains of parents
 * checked, so that Recipe::value() and other users can rely on both.
 */
#include "assets/Recipe.hpp"

#include "assets/ArtError.hpp"
#include "assets/RecipeText.hpp"
#include "assets/WholeFile.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

using std::numbers::pi;

double eased(Easing easing, double t) {
    constexpr double OVERSHOOT = 1.70158;
    switch (easing) {
    case Easing::LINEAR: return t;
    case Easing::IN: return t * t;
    case Easing::OUT: return t * (2 - t);
    case Easing::INOUT: return (1 - std::cos(pi * t)) / 2;
    // Overshoots to about 1.1 near t = 0.58 and then settles at 1. ANTIC is its mirror image and
    // first dips to about -0.1, so results aren't confined to 0 to 1.
    case Easing::BACK: return 1 + (OVERSHOOT + 1) * std::pow(t - 1, 3) + OVERSHOOT * std::pow(t - 1, 2);
    case Easing::ANTIC: return (OVERSHOOT + 1) * t * t * t - OVERSHOOT * t * t;
    case Easing::ELASTIC:
        // At t = 1 the formula itself would give about 1.001, so the ends are fixed to meet the
        // keys exactly.
        return t <= 0 ? 0 : t >= 1 ? 1 : 1 + std::pow(2, -9 * t) * std::sin((t * 10 - 0.75) * 2 * pi / 3);
    case Easing::BOUNCE: {
        // Four parabolas that meet at 1: the value touches 1 at t = 1/2.75, falls back to 0.75,
        // then to 0.9375 and 0.984375, and ends at 1.
        constexpr double STRENGTH = 7.5625, PART = 2.75;
        if (t < 1 / PART) return STRENGTH * t * t;
        if (t < 2 / PART) return STRENGTH * (t - 1.5 / PART) * (t - 1.5 / PART) + 0.75;
        if (t < 2.5 / PART) return STRENGTH * (t - 2.25 / PART) * (t - 2.25 / PART) + 0.9375;
        return STRENGTH * (t - 2.625 / PART) * (t - 2.625 / PART) + 0.984375;
    }
    // The old value stays until the very frame of the key.
    case Easing::HOLD: return t < 1 ? 0 : 1;
    }
    return t;
}

// The cut is part of the name, so the same part of a drawing cut in two ways gives two symbols.
// Part 4 of "box" with the cut 10 12 10 12 is "box#10,12,10,12,4".
std::string PictureName::symbol() const {
    if (!limb.empty()) return drawing + "#" + limb;
    if (part < 0) return drawing;
    std::string name = drawing + "#";
    for (int side : panel) name += std::to_string(side) + ",";
    return name + std::to_string(part);
}

// Finds the keys on both sides of the frame, eases between them and adds the waves. The search
// stops at the first later key, so it needs the keys in order of their frames.
double Recipe::value(const RecipeLayer& layer, Property property, double frame) const {
    const std::vector<Key>& keys = layer.keys[size_t(property)];
    const double rest = layer.rest[size_t(property)];
    double value = rest;
    if (!keys.empty()) {
        // Before the first key, the value travels from the one at rest, as if that were a key at
        // frame 0.
        Key before{0, rest, Easing::LINEAR};
        // A loop returns to its beginning after the last key, with that key's easing. With 40
        // frames, 0 at rest and one linear key of 20 at frame 10, frame 5 gives 10, and frame 25
        // gives 20 - 20 * 15 / 30 = 10.
        Key after{frames, keys[0].frame == 0 ? keys[0].value : rest, keys.back().easing};
        bool ahead = loops; // without a loop the last key holds
        for (const Key& key : keys) {
            if (key.frame <= frame) {
                before = key;
            } else {
                after = key;
                ahead = true;
                break;
            }
        }
        // Visibility flips at its key, whatever easing was written; fractions in between would
        // mean nothing.
        if (property == Property::VISIBLE) after.easing = Easing::HOLD;
        value = before.value;
        // A key at the loop's very end has the same frame as the implied one, and the check keeps
        // that from dividing by 0.
        if (ahead && after.frame > before.frame)
            value += (after.value - before.value) *
                     eased(after.easing, (frame - before.frame) / (after.frame - before.frame));
    }
    // Waves add to the keyed value, also for scales. An amplitude of 4 and a period of 20 from
    // frame 0 add 4 at frame 5 and take away 4 at frame 15.
    for (const Wave& wave : layer.waves)
        if (wave.property == property) value += wave.amplitude * std::sin((frame - wave.start) / wave.period * 2 * pi);
    return value;
}

namespace {

// After a value, key() looks for these words before it looks for a property, so no property may be
// called like one of them.
const std::map<std::string, Easing> EASINGS = {
    {"linear", Easing::LINEAR},   {"in", Easing::IN},         {"out", Easing::OUT},
    {"inout", Easing::INOUT},     {"back", Easing::BACK},     {"antic", Easing::ANTIC},
    {"elastic", Easing::ELASTIC}, {"bounce", Easing::BOUNCE}, {"hold", Easing::HOLD}};

// Reads one recipe and is then used up, as read() moves the result out. It keeps a reference to
// the folder, which must outlive it.
class RecipeReader {
public:
    RecipeReader(const std::filesystem::path& file, const ArtFolder& folder) : _folder(folder) { _recipe.file = file; }

    Recipe read() {
        for (const RecipeLine& line : expandRecipe(readWhole(_recipe.file), _recipe.file)) {
            _words = line.words;
            _at = 0;
            _line = line.number;
            try {
                statement();
                // Statements may simply stop at a word they don't know. This check then refuses
                // the line, so none of them needs to report leftovers itself.
                if (_at < _words.size()) throw std::runtime_error("what is \"" + _words[_at] + "\"?");
            } catch (const ArtError&) {
                // Such an error names its own file already, for instance that of a drawing with a
                // wrong limb, and must not be blamed on this line.
                throw;
            } catch (const std::exception& error) {
                throw ArtError(_recipe.file, _line, error.what());
            }
        }
        // Also reached by a recipe that has no lines at all.
        if (!_started) throw ArtError(_recipe.file, "begins with no \"movie\", \"static\" or \"sample\"");
        finish();
        return std::move(_recipe);
    }

private:
    bool more() const { return _at < _words.size(); }
    // Moves on only if the word matches, so that callers can try one word after another.
    bool take(const char* word) {
        if (!more() || _words[_at] != word) return false;
        ++_at;
        return true;
    }
    std::string word(const char* what) {
        if (!more()) throw std::runtime_error(std::string("lacks ") + what);
        return _words[_at++];
    }
    // The whole word must be a number: "12px" isn't one. Optional numbers depend on this to leave
    // the next keyword alone.
    bool numberAhead() const {
        if (!more()) return false;
        char* end;
        std::strtod(_words[_at].c_str(), &end);
        return end != _words[_at].c_str() && *end == 0;
    }
    double number(const char* what) {
        if (!numberAhead())
            throw std::runtime_error(std::string(what) + " isn't a number: " + (more() ? _words[_at] : "nothing"));
        return std::strtod(_words[_at++].c_str(), nullptr);
    }
    // A key at the very end of a loop meets its start; otherwise it belongs to the last frame that is shown.
    int frame() {
        const double value = number("the frame");
        if (value < 0 || value > _recipe.frames)
            throw std::runtime_error("the movie has the frames 0 to " + std::to_string(_recipe.frames - 1));
        // With 40 frames, 40 stays 40 in a loop and becomes 39 without one. 39.6 is rounded to 40
        // first and goes the same way.
        return std::min(int(std::lround(value)), _recipe.loops ? _recipe.frames : _recipe.frames - 1);
    }

    void statement() {
        // Needs a line with at least one word.
        const std::string first = _words[0];
        if (!_started) return start();
        // The cursor stays on the first word here, as key() reads it as the frame; start() reads
        // its own first word too.
        if (std::isdigit(first[0])) return key();
        ++_at;
        if (first == "layer")
            layer();
        else if (first == "figure")
            figure();
        else if (first == "group")
            group();
        else if (first == "panel")
            panel();
        else if (first == "pose")
            _current = find(word("the layer's name"));
        else if (first == "wave")
            wave();
        else
            throw std::runtime_error("what is \"" + first + "\"?");
    }

    void start() {
        const std::string kind = word("a kind");
        if (kind == "movie")
            _recipe.kind = Recipe::MOVIE;
        else if (kind == "static")
            _recipe.kind = Recipe::STATIC;
        else if (kind == "sample")
            _recipe.kind = Recipe::SAMPLE;
        else
            throw std::runtime_error("the first line is: movie, static or sample, then the number of frames");
        // Without a number there is one frame, and a fraction is dropped: 12.9 gives 12.
        _recipe.frames = numberAhead() ? int(number("the length")) : 1;
        if (_recipe.frames < 1 || _recipe.frames > 36000) throw std::runtime_error("needs between 1 and 36000 frames");
        _recipe.loops = take("loop");
        // One that is played once tells its end only when it gets there.
        if (_recipe.kind != Recipe::STATIC && !_recipe.loops && _recipe.frames < 2)
            throw std::runtime_error("a movie that is played once needs two frames or more");
        _started = true;
    }

    // Finds only layers that were added before. A parent given with "in" is therefore always an
    // earlier layer, and a layer can't name itself, since its settings are read before it is
    // added.
    int find(const std::string& name) const {
        for (size_t i = 0; i < _recipe.layers.size(); ++i)
            if (_recipe.layers[i].name == name) return int(i);
        throw std::runtime_error("there is no layer \"" + name + "\" above");
    }

    // Names must be unique because find() goes by them. Layers are referred to by index, as adding
    // one can move all the others in memory; the new one becomes the current one.
    int add(RecipeLayer layer) {
        for (const RecipeLayer& other : _recipe.layers)
            if (other.name == layer.name)
                throw std::runtime_error("a layer \"" + layer.name + "\" is there already, from line " +
                                         std::to_string(other.line) +
                                         (layer.kind == RecipeLayer::GROUP ? "" : "; a figure takes \"as PREFIX\""));
        layer.line = _line;
        _recipe.layers.push_back(std::move(layer));
        _current = int(_recipe.layers.size()) - 1;
        return _current;
    }

    // [in PARENT] [at X Y] [scale S | scale SX SY] [turn D] [alpha A] [tint #RRGGBB] [behind], in any order
    void settings(RecipeLayer& layer, bool& behind) {
        // Returns at the first unknown word without taking it, so that figure() and panel() can
        // try their own words there.
        while (more()) {
            if (take("in"))
                layer.parent = find(word("the parent's name"));
            else if (take("at"))
                layer.atRest(Property::X) = number("x"), layer.atRest(Property::Y) = number("y");
            else if (take("scale")) {
                layer.atRest(Property::SCALE_X) = layer.atRest(Property::SCALE_Y) = number("the scale");
                // One number counts for both axes, and a second replaces the vertical one: "scale
                // 2" gives 2 and 2, "scale 2 -1" gives 2 and -1.
                if (numberAhead()) layer.atRest(Property::SCALE_Y) = number("the scale");
            } else if (take("turn"))
                layer.atRest(Property::TURN) = number("the angle");
            else if (take("skew"))
                layer.atRest(Property::SKEW_X) = number("the skew"),
                layer.atRest(Property::SKEW_Y) = number("the skew");
            else if (take("alpha"))
                layer.atRest(Property::ALPHA) = number("alpha");
            else if (take("hide"))
                layer.atRest(Property::VISIBLE) = 0;
            else if (take("tint")) {
                layer.tint = word("the colour");
                if (layer.tint.size() != 7 || layer.tint[0] != '#' ||
                    layer.tint.find_first_not_of("0123456789abcdefABCDEF", 1) != std::string::npos)
                    throw std::runtime_error("a tint is written #RRGGBB");
            } else if (take("behind"))
                behind = true;
            else
                return;
        }
    }

    // The layers go in as one block and keep their order: 2 and 3 put behind 0 and 1 give 2, 3, 0,
    // 1. What comes later with "behind" thus lies behind all that was there.
    void draw(const std::vector<int>& layers, bool behind) {
        _recipe.order.insert(behind ? _recipe.order.begin() : _recipe.order.end(), layers.begin(), layers.end());
    }

    // Takes "drawing" or "drawing#limb". The result has the drawing's name as the folder returns
    // it, and a limb is accepted only if the drawing has it.
    PictureName picture(const std::string& name) const {
        const size_t hash = name.find('#');
        PictureName picture{_folder.findDrawing(name.substr(0, hash))};
        if (picture.drawing.empty()) throw std::runtime_error("there is no picture \"" + name.substr(0, hash) + "\"");
        if (hash == std::string::npos) return picture;
        picture.limb = name.substr(hash + 1);
        for (const Limb& limb : _folder.drawing(picture.drawing).limbs())
            if (limb.name == picture.limb) return picture;
        throw std::runtime_error("\"" + picture.drawing + "\" has no limb \"" + picture.limb + "\"");
    }

    void layer() {
        RecipeLayer layer;
        layer.name = word("a name");
        bool behind = false;
        // This layer has no word for a picture, so its settings follow the name directly.
        if (layer.name == "animObj") {
            if (_recipe.kind != Recipe::SAMPLE) throw std::runtime_error("only a sample movie has a layer animObj");
            layer.kind = RecipeLayer::TARGET;
        } else if (const std::string name = word("a picture"); name.starts_with("movie:")) {
            layer.kind = RecipeLayer::MOVIE;
            layer.movie = name.substr(6);
            if (!_folder.hasMovie(layer.movie)) throw std::runtime_error("there is no movie \"" + layer.movie + "\"");
        } else {
            layer.kind = RecipeLayer::PICTURE;
            layer.pictures.push_back({0, picture(name)});
        }
        settings(layer, behind);
        draw({add(layer)}, behind);
    }

    void group() {
        RecipeLayer layer;
        layer.name = word("a name");
        bool behind = false;
        settings(layer, behind);
        // Groups never enter the drawing order. They exist only to carry others, which would leave
        // "behind" without effect.
        if (behind) throw std::runtime_error("a group draws nothing: write \"behind\" on what it carries");
        add(layer);
    }

    // Adds a group for the whole figure and a picture layer for each limb, placed so that every
    // limb turns about its own pivot.
    void figure() {
        const PictureName whole = picture(word("a drawing"));
        const Drawing& drawing = _folder.drawing(whole.drawing);
        if (drawing.limbs().empty()) throw std::runtime_error("\"" + whole.drawing + "\" has no limbs");
        RecipeLayer root;
        root.name = std::filesystem::path(whole.drawing).filename().string();
        bool behind = false;
        std::string prefix;
        while (more()) {
            const size_t before = _at;
            settings(root, behind);
            // With "as hero" the limb "arm" becomes "hero.arm" and the group "hero". Without it
            // limbs have their bare names, so a second figure with the same limbs needs a prefix.
            if (take("as")) root.name = word("a prefix"), prefix = root.name + ".";
            // Nothing was taken in this round, so the next word is unknown. No layer has been
            // added yet, and read() reports the word.
            if (_at == before) return;
        }
        // The group shows no picture itself, so its tint passes to the limbs.
        const std::string tint = std::exchange(root.tint, "");
        const int rootIndex = add(root);

        std::map<std::string, int> places;
        std::vector<int> drawn;
        for (const Limb& limb : drawing.limbs()) {
            RecipeLayer layer;
            layer.name = prefix + limb.name;
            layer.kind = RecipeLayer::PICTURE;
            layer.pictures.push_back({0, {whole.drawing, limb.name}});
            layer.tint = tint;
            // A hidden limb gets its layer all the same, so that a key can show it later.
            layer.atRest(Property::VISIBLE) = !limb.hidden;
            places[limb.name] = add(layer);
            drawn.push_back(places[limb.name]);
        }
        // Needs a second pass, because a limb may hang on one that comes later in the drawing and
        // has no index until all are added.
        for (const Limb& limb : drawing.limbs()) {
            // The reference holds because this loop adds no layers.
            RecipeLayer& layer = _recipe.layers[places[limb.name]];
            const Point pivot = drawing.limbPivot(limb);
            // A limb without a parent is placed relative to the pivot of the whole drawing.
            Point parent = drawing.pivot();
            layer.parent = rootIndex;
            if (!limb.parent.empty()) {
                auto it = places.find(limb.parent);
                if (it == places.end())
                    throw ArtError(drawing.file(),
                                   "limb \"" + limb.name + "\": no limb \"" + limb.parent + "\" to hang on");
                layer.parent = it->second;
                for (const Limb& other : drawing.limbs())
                    if (other.name == limb.parent) parent = drawing.limbPivot(other);
            }
            // Pivots are points in the drawing, while a layer's place counts from its parent: a
            // pivot at 50 80 under one at 40 30 gives 10 50.
            layer.atRest(Property::X) = pivot.x - parent.x, layer.atRest(Property::Y) = pivot.y - parent.y;
        }
        draw(drawn, behind);
        // add() has left the last limb as the current layer; the keys that follow are meant for
        // the whole figure.
        _current = rootIndex;
    }

    // panel PICTURE [in PARENT] at X Y size W H cut L T R B: corners keep their size, the rest is stretched.
    void panel() {
        const PictureName whole = picture(word("a picture"));
        const Drawing& drawing = _folder.drawing(whole.drawing);
        RecipeLayer root;
        // The count of layers so far keeps the names of several panels apart.
        root.name = "panel" + std::to_string(_recipe.layers.size());
        bool behind = false;
        double width = 0, height = 0;
        std::array<int, 4> sides{};
        while (more()) {
            const size_t before = _at;
            settings(root, behind);
            if (take("size")) width = number("the width"), height = number("the height");
            // Each side is rounded to an even number, so 7 becomes 8.
            if (take("cut"))
                for (int& side : sides) side = int(std::lround(number("a side") / 2)) * 2; // whole at half size too
            if (_at == before) return;
        }
        if (width <= 0 || height <= 0) throw std::runtime_error("lacks: size W H");
        // The middle of the drawing that is left to be stretched. It must be at least 1, as the
        // scales are divided by it.
        const int cutWidth = int(drawing.width()) - sides[0] - sides[2],
                  cutHeight = int(drawing.height()) - sides[1] - sides[3];
        if (cutWidth < 1 || cutHeight < 1) throw std::runtime_error("the cut leaves nothing between the sides");
        // The space for the middle in the finished panel. It may be 0, and the middle parts are
        // then left out.
        const double middleWidth = width - sides[0] - sides[2], middleHeight = height - sides[1] - sides[3];
        if (middleWidth < 0 || middleHeight < 0) throw std::runtime_error("the panel is smaller than its corners");
        const std::string tint = std::exchange(root.tint, "");
        const int rootIndex = add(root);
        std::vector<int> drawn;
        for (int part = 0; part < 9; ++part) {
            const int column = part % 3, row = part / 3;
            // A drawing 60 wide with 20 cut off left and right, shown 200 wide, stretches its
            // middle from 20 to 160, thus by 8. The three columns begin at 0, 20 and 180.
            const double across = column == 1 ? middleWidth / cutWidth : sides[column] > 0 ? 1 : 0;
            // Sides are stored as left, top, right, bottom: columns 0 and 2 find theirs at the
            // same index, rows 0 and 2 one further on.
            const double down = row == 1 ? middleHeight / cutHeight : sides[row + 1] > 0 ? 1 : 0;
            // A side of 0 has no parts, so a panel can have fewer than nine layers.
            if (across == 0 || down == 0) continue;
            RecipeLayer layer;
            layer.name = root.name + "." + std::to_string(part);
            layer.kind = RecipeLayer::PICTURE;
            layer.parent = rootIndex;
            layer.tint = tint;
            layer.pictures.push_back({0, {whole.drawing, "", sides, part}});
            layer.atRest(Property::X) = column == 0 ? 0 : column == 1 ? sides[0] : width - sides[2];
            layer.atRest(Property::Y) = row == 0 ? 0 : row == 1 ? sides[1] : height - sides[3];
            layer.atRest(Property::SCALE_X) = across, layer.atRest(Property::SCALE_Y) = down;
            drawn.push_back(add(layer));
        }
        draw(drawn, behind);
        // Keys after this line move the whole panel, not its last part.
        _current = rootIndex;
    }

    // The reference is good only until the next layer is added.
    RecipeLayer& current() {
        if (_current < 0) throw std::runtime_error("belongs to no layer");
        return _recipe.layers[_current];
    }

    void addKey(Property property, Key key) {
        std::vector<Key>& keys = current().keys[size_t(property)];
        // Lines may give their frames in any order; inserting in place keeps the keys sorted for
        // Recipe::value().
        const auto place = std::lower_bound(keys.begin(), keys.end(), key.frame,
                                            [](const Key& other, int frame) { return other.frame < frame; });
        // Frames are compared after frame() has adjusted them, so in an unlooped movie of 40
        // frames the keys 39 and 40 collide.
        if (place != keys.end() && place->frame == key.frame)
            throw std::runtime_error("frame " + std::to_string(key.frame) + " has a key of this property already");
        keys.insert(place, key);
    }

    // FRAME PROPERTY VALUE… [EASING]: an easing counts for all that stands before it.
    void key() {
        if (_recipe.kind == Recipe::STATIC) throw std::runtime_error("a static movie doesn't move");
        const int at = frame();
        if (!more()) throw std::runtime_error("lacks a property");
        std::vector<std::pair<Property, double>> values;
        // In "10 at 5 5 out alpha 0 in" the first easing stores x and y with OUT and empties the
        // list, and the second then stores only alpha, with IN.
        auto store = [&](Easing easing) {
            for (auto [property, value] : values) addKey(property, {at, value, easing});
            values.clear();
        };
        while (more()) {
            // An easing with no value before it isn't taken as one; change() gets the word as a
            // property and refuses it.
            if (auto it = EASINGS.find(_words[_at]); it != EASINGS.end() && !values.empty()) {
                ++_at;
                store(it->second);
            } else {
                change(at, values);
            }
        }
        // Values with no easing after them are linear. After a label or picture alone, the list is
        // empty and nothing happens.
        store(Easing::LINEAR);
    }

    void change(int at, std::vector<std::pair<Property, double>>& values) {
        const std::string name = word("a property");
        // Labels belong to the movie and are handled before current(), so they need no layer.
        if (name == "label") {
            // In a loop, frame() lets the length itself through for keys, but no shown frame could
            // carry a label there.
            if (at == _recipe.frames) throw std::runtime_error("the last frame is " + std::to_string(at - 1));
            const std::string label = word("the label");
            _recipe.labels.insert({at, label});
            _recipe.labelLines[label] = _line;
            return;
        }
        RecipeLayer& layer = current();
        if (name == "picture") {
            if (layer.kind != RecipeLayer::PICTURE) throw std::runtime_error("the layer shows no picture");
            // Pictures stay in the order they were written until finish() sorts them.
            layer.pictures.push_back({at, picture(word("a picture"))});
            return;
        }
        if (name == "show" || name == "hide") {
            values.push_back({Property::VISIBLE, name == "show"});
            return;
        }
        // All other properties begin with a number, which is read before the name is checked.
        const double x = number(name.c_str());
        auto two = [&](Property first, Property second) {
            values.push_back({first, x});
            values.push_back({second, number(name.c_str())});
        };
        if (name == "at")
            two(Property::X, Property::Y);
        else if (name == "skew")
            two(Property::SKEW_X, Property::SKEW_Y);
        else if (name == "move") {
            // Counts from the place at rest, not from the key before: with x 100 at rest, two keys
            // of "move 10 0" both mean 110.
            values.push_back({Property::X, layer.atRest(Property::X) + x});
            values.push_back({Property::Y, layer.atRest(Property::Y) + number("move")});
        } else if (name == "scale") {
            values.push_back({Property::SCALE_X, x});
            values.push_back({Property::SCALE_Y, numberAhead() ? number("the scale") : x});
        } else
            values.push_back({single(name), x});
    }

    static Property single(const std::string& name) {
        static const std::map<std::string, Property> PROPERTIES = {{"x", Property::X},
                                                                   {"y", Property::Y},
                                                                   {"turn", Property::TURN},
                                                                   {"alpha", Property::ALPHA},
                                                                   {"stretch", Property::STRETCH}};
        auto it = PROPERTIES.find(name);
        if (it == PROPERTIES.end()) throw std::runtime_error("there is no property \"" + name + "\"");
        return it->second;
    }

    void wave() {
        const std::string name = word("a property");
        // A wave of the scale is stored twice, once for each axis; the copy for y follows below.
        Wave wave{name == "scale" ? Property::SCALE_X : single(name)};
        wave.amplitude = number("the amplitude");
        wave.period = number("the period");
        wave.start = numberAhead() ? number("the start") : 0;
        if (wave.period <= 0) throw std::runtime_error("the period must be above 0");
        // A loop must hold whole turns of the wave, or it would jump where it starts again: 60
        // frames with a period of 20 make 3 turns, but 25 makes 2.4 and is refused. The tolerance
        // lets a rounded period such as 33.3333 pass for 100 frames.
        const double turns = _recipe.frames / wave.period;
        if (_recipe.loops && std::abs(turns - std::round(turns)) > 1e-4)
            throw std::runtime_error("the loop of " + std::to_string(_recipe.frames) +
                                     " frames isn't a multiple of the period");
        current().waves.push_back(wave);
        if (name == "scale") {
            wave.property = Property::SCALE_Y;
            current().waves.push_back(wave);
        }
    }

    void finish() {
        // The sort is stable, so pictures given for the same frame keep the order in which they
        // were written.
        for (RecipeLayer& layer : _recipe.layers)
            std::stable_sort(layer.pictures.begin(), layer.pictures.end(),
                             [](auto& a, auto& b) { return a.first < b.first; });
        for (size_t i = 0; i < _recipe.layers.size(); ++i) { // limbs may name a parent that hangs on themselves
            int steps = 0;
            // The count includes the layer itself, so a proper chain takes no more steps than
            // there are layers. Going beyond that means the chain runs in a circle, which would
            // never end for anyone following it.
            for (int parent = int(i); parent >= 0; parent = _recipe.layers[parent].parent)
                if (++steps > int(_recipe.layers.size()))
                    throw ArtError(_recipe.file, _recipe.layers[i].line,
                                   "layer \"" + _recipe.layers[i].name + "\" hangs on itself");
        }
    }

    const ArtFolder& _folder;
    Recipe _recipe;
    bool _started = false;
    std::vector<std::string> _words;
    // The next word to read in _words; both are set anew for each line.
    size_t _at = 0;
    int _line = 0;
    // An index into the layers, or -1 before the first one is added.
    int _current = -1;
};

} // namespace

Recipe readRecipe(const std::filesystem::path& file, const ArtFolder& folder) {
    return RecipeReader(file, folder).read();
}
