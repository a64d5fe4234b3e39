// What is seen, and touches.

#include "driver/Driver.hpp"

#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STBI_WRITE_NO_STDIO
#include <fstream>
#include <stb/stb_image_write.h>

namespace {

std::string goesBy(const DisplayObject& o, const std::string& name) {
    return o.name() == name ? name : !o.text().empty() && o.text() == name ? name : std::string();
}

// Visible objects below o, in drawing order.
void walk(DisplayObject& o, const std::function<void(DisplayObject&)>& visit) {
    if (!o.isVisible() || o.alpha() == 0) return;
    visit(o);
    if (auto* container = dynamic_cast<Container*>(&o))
        for (int i = 0; i < container->numChildren(); ++i) walk(*container->childAt(i), visit);
}

Json describe(const DisplayObject& o) {
    const Rect r = o.bounds(nullptr);
    const auto whole = [](double v) { return std::lround(v); };
    Json j{
        {"name", o.name()}, {"kind", o.kind()}, {"bounds", {whole(r.x), whole(r.y), whole(r.width), whole(r.height)}}};
    if (o.alpha() < 1) j["alpha"] = std::round(o.alpha() * 1000) / 1000;
    if (!o.text().empty()) j["text"] = o.text();
    if (o.isTouchable()) j["touchable"] = true;
    return j;
}

void savePicture(const Pixels& pixels, const std::string& file) {
    std::ofstream out(file, std::ios::binary);
    const auto write = [](void* to, void* data, int size) {
        static_cast<std::ofstream*>(to)->write(static_cast<char*>(data), size);
    };
    if (!stbi_write_png_to_func(write, &out, pixels.width, pixels.height, 4, pixels.data.data(), pixels.width * 4) ||
        !out.flush())
        throw std::runtime_error(file + ": can't be written");
}

} // namespace

bool Driver::isSeen(const std::string& name) {
    bool isFound = false;
    walk(_main->stage(), [&](DisplayObject& o) { isFound = isFound || !goesBy(o, name).empty(); });
    return isFound;
}

void Driver::addDisplayCommands() {
    constexpr int FINGER = 0;
    const auto touch = [this](void (Stage::*how)(int, double, double)) {
        return [this, how](auto& line) {
            const double x = number(line, "x"), y = number(line, "y");
            (_main->stage().*how)(FINGER, x, y);
            return Json::object();
        };
    };
    add("press", touch(&Stage::press));
    add("move", touch(&Stage::move));
    add("release", touch(&Stage::release));

    const auto tap = [this](double x, double y) {
        _main->stage().press(FINGER, x, y);
        run(0.05);
        _main->stage().release(FINGER, x, y);
    };
    add("tap", [tap](auto& line) {
        const double x = number(line, "x"), y = number(line, "y");
        tap(x, y);
        return Json::object();
    });
    add("drag", [this](auto& line) {
        const double x1 = number(line, "x1"), y1 = number(line, "y1"), x2 = number(line, "x2"), y2 = number(line, "y2");
        const int steps = std::max(1, int(std::lround(number(line, "seconds") * 60)));
        Stage& stage = _main->stage();
        stage.press(FINGER, x1, y1);
        for (int i = 1; i <= steps; ++i) {
            step();
            stage.move(FINGER, x1 + (x2 - x1) * i / steps, y1 + (y2 - y1) * i / steps);
        }
        stage.release(FINGER, x2, y2);
        return Json::object();
    });
    add("tapon", [this, tap](auto& line) {
        std::string name = rest(line, "name");
        size_t which = 1;
        if (const size_t blank = name.rfind(' ');
            blank != std::string::npos && name.find_first_not_of("0123456789", blank + 1) == std::string::npos) {
            which = std::stoul(name.substr(blank + 1));
            name.resize(blank);
        }
        std::vector<DisplayObject*> found;
        walk(_main->stage(), [&](DisplayObject& o) {
            if (!goesBy(o, name).empty()) found.push_back(&o);
        });
        if (which < 1 || found.size() < which) throw std::runtime_error("not seen: " + name);
        const Rect r = found[which - 1]->bounds(nullptr);
        const Point middle{r.x + r.width / 2, r.y + r.height / 2};
        // Its own parts may lie above it, and a text or a sign is touched through what bears it.
        DisplayObject* hit = _main->stage().hitTest(middle);
        DisplayObject* wanted = found[which - 1];
        const auto contains = [](DisplayObject* outer, DisplayObject* inner) {
            for (; inner; inner = inner->parent())
                if (inner == outer) return true;
            return false;
        };
        if (!hit || (!contains(wanted, hit) && !contains(wanted->parent(), hit)))
            throw std::runtime_error(name + " is covered by " +
                                     (hit ? hit->name() + " " + hit->kind() : "nothing touchable"));
        tap(middle.x, middle.y);
        return Json::object();
    });
    add("tree", [this](auto& line) {
        std::string name;
        std::getline(line >> std::ws, name);
        Json objects = Json::array();
        walk(_main->stage(), [&](DisplayObject& o) {
            if (name.empty() ? !o.name().empty() || !o.text().empty() : !goesBy(o, name).empty())
                objects.push_back(describe(o));
        });
        return Json{{"objects", objects}};
    });
    add("shot", [this](auto& line) {
        const std::string file = rest(line, "file");
        savePicture(_main->window().picture(_main->stage()), file);
        return Json::object();
    });
}
