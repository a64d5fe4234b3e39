// What is seen, and touches.

#include "driver/Driver.hpp"
#include "platform/window/Window.hpp"

#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STBI_WRITE_NO_STDIO
#include <fstream>
#include <stb/stb_image_write.h>

namespace {

// An empty name matches nothing. Otherwise it would match the many objects that have no name or no
// text.
bool goesBy(const DisplayObject& o, const std::string& name) {
    return !name.empty() && (o.name() == name || o.text() == name);
}

// Visible objects below o, in drawing order.
void walk(DisplayObject& o, const std::function<void(DisplayObject&)>& visit) {
    // A hidden or fully transparent object ends the descent here, so its children are left out
    // too, whatever their own flags say.
    if (!o.isVisible() || o.alpha() == 0) return;
    // The parent comes before its children and these follow by index. The command tapon counts its
    // matches in this order.
    visit(o);
    if (auto* container = dynamic_cast<Container*>(&o))
        for (int i = 0; i < container->numChildren(); ++i) walk(*container->childAt(i), visit);
}

Json describe(const DisplayObject& o, const Window& window) {
    const Rect r = o.bounds(nullptr);
    // Both corners are converted and then subtracted, so an offset in toWindow drops out of the
    // size. With a scale of 2 and an offset of 10, x from 5 to 8 becomes 20 to 26, a width of 6.
    const Point start = window.toWindow({r.x, r.y}), size = window.toWindow({r.right(), r.bottom()}) - start;
    Json j{{"name", o.name()},
           {"kind", o.kind()},
           {"bounds", {std::lround(start.x), std::lround(start.y), std::lround(size.x), std::lround(size.y)}}};
    // Left out for an opaque object. Rounding to thousandths hides the noise of a widened float:
    // 0.3 would otherwise print as 0.30000001192092896.
    if (o.alpha() < 1) j["alpha"] = std::round(double(o.alpha()) * 1000) / 1000;
    if (!o.text().empty()) j["text"] = o.text();
    if (o.isTouchable()) j["touchable"] = true;
    return j;
}

} // namespace

// STBI_WRITE_NO_STDIO leaves the PNG writer without file access, so it hands its bytes to the
// callback, which gets the stream back through the untyped pointer.
void savePicture(const Pixels& pixels, const std::string& file) {
    std::ofstream out(file, std::ios::binary);
    const auto write = [](void* to, void* data, int size) {
        static_cast<std::ofstream*>(to)->write(static_cast<char*>(data), size);
    };
    // Four bytes a pixel and rows without padding: a picture 768 wide has rows of 3072 bytes. The
    // encoder doesn't see a failed open or a full disk. These show only in the state of the
    // stream, hence the flush before the check.
    if (!stbi_write_png_to_func(write, &out, pixels.width, pixels.height, 4, pixels.data.data(), pixels.width * 4) ||
        !out.flush())
        throw std::runtime_error(file + ": can't be written");
}

// Goes by the visible flag and alpha alone: an object that is covered or lies outside the screen
// still counts as seen. The conditions shown and gone rest on this.
bool Driver::isSeen(const std::string& name) {
    bool isFound = false;
    walk(_main->stage(), [&](DisplayObject& o) { isFound = isFound || goesBy(o, name); });
    return isFound;
}

void Driver::addDisplayCommands() {
    // One touch id for all commands, so a press, a later move and a release belong to the same
    // touch.
    constexpr int FINGER = 0;
    // Takes x and y off the line and leaves the rest unread, so drag can call it twice for its two
    // points.
    const auto place = [this](std::istringstream& line) { // the game's own, of one in the window
        const double x = number(line, "x"), y = number(line, "y");
        return _main->window().toScreen({x, y});
    };
    // Makes a command from a method of Stage. Everything is captured by value, because the command
    // runs long after addDisplayCommands has returned. No game time passes in it.
    const auto touch = [this, place](void (Stage::*how)(int, double, double)) {
        return [this, place, how](auto& line) {
            const Point p = place(line);
            (_main->stage().*how)(FINGER, p.x, p.y);
            return Json::object();
        };
    };
    add("press", touch(&Stage::press));
    add("move", touch(&Stage::move));
    add("release", touch(&Stage::release));

    const auto tap = [this](Point p) {
        _main->stage().press(FINGER, p.x, p.y);
        // Three steps at 60 a second, so the game sees the finger down before it is lifted. The
        // press may end the game during them, hence the check before the release.
        run(0.05);
        if (!isOver()) _main->stage().release(FINGER, p.x, p.y);
    };
    add("tap", [tap, place](auto& line) {
        tap(place(line));
        return Json::object();
    });
    add("drag", [this, place](auto& line) {
        // The two are initialised from left to right, so the first pair on the line is the start.
        const Point from = place(line), to = place(line);
        // Half a second gives 30 steps. At least one is made, so a drag of 0 seconds still moves
        // to its end and doesn't divide by zero below.
        const int steps = std::max(1, int(std::lround(number(line, "seconds") * 60)));
        _main->stage().press(FINGER, from.x, from.y);
        for (int i = 1; i <= steps && !isOver(); ++i) {
            step();
            // The fraction runs from 1/steps to 1: the first move has already left the start and
            // the last one lies on the end.
            const Point p = from + (to - from) * (double(i) / steps);
            _main->stage().move(FINGER, p.x, p.y);
        }
        _main->stage().release(FINGER, to.x, to.y);
        return Json::object();
    });
    add("tapon", [this, tap](auto& line) {
        std::string name = rest(line, "name");
        size_t which = 1;
        // A last word of digits picks one of several matches: "Play 2" is the second object that
        // goes by "Play". A name that is one word of digits has no blank before it and stays a
        // name.
        if (const size_t blank = name.rfind(' ');
            blank != std::string::npos && name.find_first_not_of("0123456789", blank + 1) == std::string::npos) {
            which = std::stoul(name.substr(blank + 1));
            name.resize(blank);
        }
        std::vector<DisplayObject*> found;
        walk(_main->stage(), [&](DisplayObject& o) {
            if (goesBy(o, name)) found.push_back(&o);
        });
        // Refuses 0 before which - 1 could wrap around, and a number beyond the matches before
        // found is indexed.
        if (which < 1 || found.size() < which) throw std::runtime_error("not seen: " + name);
        const Rect r = found[which - 1]->bounds(nullptr);
        const Point middle{r.x + r.width / 2, r.y + r.height / 2};
        // Its own parts may lie above it, and a text or a sign is touched through what bears it.
        DisplayObject* hit = _main->stage().hitTest(middle);
        DisplayObject* wanted = found[which - 1];
        // Climbs from inner through its parents. An object contains itself, and a null inner is
        // contained in nothing.
        const auto contains = [](DisplayObject* outer, DisplayObject* inner) {
            for (; inner; inner = inner->parent())
                if (inner == outer) return true;
            return false;
        };
        // Passes when the hit lies in the wanted object or anywhere in its parent. For a text in a
        // button the hit may be the button itself, which is the parent.
        if (!hit || (!contains(wanted, hit) && !contains(wanted->parent(), hit)))
            throw std::runtime_error(name + " is covered by " +
                                     (hit ? hit->name() + " " + hit->kind() : "nothing touchable"));
        tap(middle);
        return Json::object();
    });
    add("tree", [this](auto& line) {
        std::string name;
        std::getline(line >> std::ws, name);
        Json objects = Json::array();
        walk(_main->stage(), [&](DisplayObject& o) {
            // Without a name, everything that has a name or a text is listed; with one, only what
            // goes by it.
            if (name.empty() ? !o.name().empty() || !o.text().empty() : goesBy(o, name))
                objects.push_back(describe(o, _main->window()));
        });
        return Json{{"objects", objects}};
    });
    add("shot", [this](auto& line) {
        const std::string file = rest(line, "file");
        savePicture(_main->window().picture(_main->stage()), file);
        return Json::object();
    });
}
