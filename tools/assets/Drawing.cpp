/*
 * Loads an SVG drawing, splits it into limbs and draws the whole or a single limb through librsvg.
 * The constructor works in a fixed order: size and units, included drawings, references between
 * ids, then limbs, because limbs depend on the units and the references, and the references on
 * what was included. Rendering copies the parsed document, takes out what isn't wanted, and turns
 * the rest back into text with the shared definitions put in. Broken drawings throw ArtError,
 * while faults collects its findings in a list.
 */
#include "assets/Drawing.hpp"

#include "assets/ArtError.hpp"
#include "assets/WholeFile.hpp"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <librsvg/rsvg.h>
#include <map>
#include <set>
#include <sstream>

namespace {

int lineOf(const std::string& text, size_t offset) {
    return 1 + int(std::count(text.begin(), text.begin() + std::min(offset, text.size()), '\n'));
}

// The default drops text that is just whitespace, and with it the space between two tspan
// elements.
constexpr auto PARSE = pugi::parse_default | pugi::parse_ws_pcdata;

bool isOneOf(const char* name, std::initializer_list<const char*> names) {
    return std::any_of(names.begin(), names.end(), [name](const char* other) { return !std::strcmp(name, other); });
}

// Elements that only define something for others.
bool isDefinition(pugi::xml_node node) {
    return isOneOf(node.name(), {"defs", "symbol", "clipPath", "mask", "pattern", "marker", "linearGradient",
                                 "radialGradient", "filter", "style", "title", "desc", "metadata"});
}

bool isGroup(pugi::xml_node node) {
    return isOneOf(node.name(), {"g", "svg", "a", "switch"});
}

// Parents come before their children, and the node itself isn't visited. The walk goes down into a
// child after visiting it, so visit mustn't remove that child; callers gather nodes first and
// remove them afterwards.
template <typename Visit> void forEachElement(pugi::xml_node node, const Visit& visit) {
    for (pugi::xml_node child : node.children()) {
        if (child.type() != pugi::node_element) continue;
        visit(child);
        forEachElement(child, visit);
    }
}

// The names in url(#name) and href="#name".
std::vector<std::string> referencesIn(const pugi::xml_attribute& attribute) {
    std::vector<std::string> names;
    const std::string value = attribute.value();
    const std::string name = attribute.name();
    if ((name == "href" || name == "xlink:href") && value.starts_with("#")) names.push_back(value.substr(1));
    // Several references may stand in one value: fill:url(#a);mask:url(#b) gives a and b. Without
    // a closing bracket the name runs to the end of the value.
    for (size_t at = 0; (at = value.find("url(#", at)) != std::string::npos;) {
        at += 5;
        names.push_back(value.substr(at, value.find(')', at) - at));
    }
    return names;
}

void renameReferences(pugi::xml_attribute attribute, const std::map<std::string, std::string>& names) {
    for (const std::string& name : referencesIn(attribute)) {
        auto it = names.find(name);
        if (it == names.end()) continue;
        std::string value = attribute.value();
        if (value == "#" + name) value = "#" + it->second;
        const std::string old = "url(#" + name + ")";
        for (size_t at = 0; (at = value.find(old, at)) != std::string::npos; at += 5)
            value.replace(at, old.size(), "url(#" + it->second + ")");
        attribute.set_value(value.c_str());
    }
}

std::vector<std::string> words(const std::string& text) {
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

// What each class of a style sheet sets: class name -> properties.
std::map<std::string, std::set<std::string>> classesIn(const std::string& style) {
    std::map<std::string, std::set<std::string>> classes;
    // The rule .a, g .b { fill: red; stroke: blue } gives a and b the properties fill and stroke.
    // A selector's last word counts if it begins with a dot, so g.b is passed over.
    for (size_t open = 0; (open = style.find('{', open)) != std::string::npos; ++open) {
        size_t start = style.find_last_of("}>/;", open);
        start = start == std::string::npos ? 0 : start + 1;
        const size_t close = std::min(style.find('}', open), style.size());
        std::set<std::string> properties;
        std::istringstream body(style.substr(open + 1, close - open - 1));
        for (std::string property; std::getline(body, property, ';');)
            if (auto name = words(property.substr(0, property.find(':'))); !name.empty()) properties.insert(name[0]);
        std::istringstream selectors(style.substr(start, open - start));
        for (std::string selector; std::getline(selectors, selector, ',');)
            if (auto name = words(selector); !name.empty() && name.back()[0] == '.')
                classes[name.back().substr(1)].insert(properties.begin(), properties.end());
    }
    return classes;
}

std::multiset<std::string> idsIn(const std::string& text) {
    std::multiset<std::string> ids;
    // The space in front keeps data-id out. This searches plain text, because the shared
    // definitions are kept as text and not parsed.
    for (size_t at = 0; (at = text.find(" id=\"", at)) != std::string::npos;) {
        at += 5;
        ids.insert(text.substr(at, text.find('"', at) - at));
    }
    return ids;
}

} // namespace

std::string Drawing::readSharedDefs(const std::filesystem::path& file) {
    const std::string text = readWhole(file);
    const size_t start = text.find("<defs>"), end = text.find("</defs>");
    if (start == std::string::npos || end == std::string::npos) throw ArtError(file, "has no <defs> block");
    return text.substr(start, end + 7 - start);
}

Drawing::Drawing(const std::filesystem::path& file, const std::string& sharedDefs)
    : _file(file), _sharedDefs(sharedDefs) {
    const std::string text = readWhole(file);
    if (auto result = _document.load_buffer(text.data(), text.size(), PARSE); !result)
        throw ArtError(file, lineOf(text, result.offset), result.description());
    if (std::strcmp(_document.document_element().name(), "svg")) throw ArtError(file, "isn't an SVG drawing");
    readSize();
    include(_document.document_element());

    // Each reference is stored as # and its name with a space behind, so that a search for "#arm "
    // doesn't find "#armour ".
    forEachElement(_document, [this](pugi::xml_node node) {
        for (auto attribute : node.attributes())
            for (const std::string& name : referencesIn(attribute)) _references += "#" + name + " ";
    });
    int order = 0;
    std::vector<std::pair<int, Limb>> found;
    findLimbs(_document.document_element(), "", order, found);
    // Lower positions lie further back. Groups without a line of their own share the last
    // position, and the stable sort leaves them in document order.
    std::stable_sort(found.begin(), found.end(), [](auto& a, auto& b) { return a.first < b.first; });
    for (auto& [position, limb] : found) _limbs.push_back(std::move(limb));
    if (_limbs.size() == 1 && _limbs[0].name == LOOSE_PARTS) _limbs.clear();
    std::ostringstream stream;
    _document.save(stream, "", pugi::format_raw | pugi::format_no_declaration);
    _source = stream.str();
}

void Drawing::readSize() {
    pugi::xml_node svg = _document.document_element();
    const std::string box = svg.attribute("viewBox").value();
    double left = 0, top = 0, width = 0, height = 0;
    const bool hasBox = std::sscanf(box.c_str(), "%lf%*[ ,]%lf%*[ ,]%lf%*[ ,]%lf", &left, &top, &width, &height) == 4;
    _width = svg.attribute("width").as_double(width);
    _height = svg.attribute("height").as_double(height);
    // Put as a negation so that NaN, for which these comparisons are false, is refused too.
    if (!(_width >= 1 && _height >= 1 && _width <= 8192 && _height <= 8192))
        throw ArtError(_file, "needs a width and a height between 1 and 8192");
    if (!hasBox) {
        width = _width, height = _height;
        svg.remove_attribute("viewBox");
        char text[80];
        std::snprintf(text, sizeof text, "0 0 %g %g", width, height);
        svg.append_attribute("viewBox") = text;
    }
    _left = left, _top = top;
    // Lets render stretch the drawing by a hair: a box of 100 by 50 shown at 100 by 51 gives 0.980
    // and may be stretched, while at 100 by 52 it gives 0.962 and keeps its shape.
    _fills = !svg.attribute("preserveAspectRatio") && std::abs(_width * height / (_height * width) - 1) < 0.02;
    // As the picture is placed within its size: whole, and in the middle.
    _unit = std::min(_width / width, _height / height);
    // Moves the origin to the corner of the full size, empty bands included. A box of 0 0 100 100
    // shown at 200 by 100 gives a unit of 1 and a left of -50, so a pivot at x 50 comes out at
    // 100, the middle.
    _left -= (_width / _unit - width) / 2, _top -= (_height / _unit - height) / 2;
    _light = svg.attribute("data-light").as_double(0);
    _pivot = {_width / 2, _height / 2};
    double x, y;
    if (auto pivot = svg.attribute("data-pivot")) {
        if (std::sscanf(pivot.value(), "%lf%*[ ,]%lf", &x, &y) != 2)
            throw ArtError(_file, "data-pivot needs two numbers");
        _pivot = {(x - _left) * _unit, (y - _top) * _unit};
    }
}

// <g data-draw="shared/bomb" transform="…"/> shows another drawing of the art folder, in that one's own units.
void Drawing::include(pugi::xml_node node) {
    int count = 0;
    std::vector<pugi::xml_node> places;
    forEachElement(node, [&](pugi::xml_node child) {
        if (child.attribute("data-draw")) places.push_back(child);
    });
    for (pugi::xml_node place : places) {
        const std::string name = place.attribute("data-draw").value();
        std::filesystem::path file;
        // Looks beside this drawing, then in the shared folder there, then one folder up and so
        // on. The folder that holds defs.svg is the last one searched: with defs.svg in art, the
        // name bomb in art/x/y.svg can still find art/shared/bomb.svg.
        for (std::filesystem::path folder = _file.parent_path();; folder = folder.parent_path()) {
            for (const char* below : {"", "shared"})
                if (file.empty() && exists(folder / below / (name + ".svg"))) file = folder / below / (name + ".svg");
            if (!file.empty() || exists(folder / "defs.svg") || folder == folder.parent_path()) break;
        }
        if (file.empty()) throw ArtError(_file, "data-draw: there is no drawing \"" + name + "\"");
        if (equivalent(file, _file)) throw ArtError(_file, "data-draw: the drawing would hold itself");
        Drawing other(file, _sharedDefs);
        // Its names must not meet ours, and its limbs are no limbs here.
        std::map<std::string, std::string> names;
        // The number keeps two inclusions of the same drawing apart: glow becomes in1-glow in the
        // first and in2-glow in the second.
        const std::string prefix = "in" + std::to_string(++count) + "-";
        pugi::xml_node root = other._document.document_element();
        std::vector<pugi::xml_node> hidden;
        forEachElement(root, [&](pugi::xml_node child) {
            if (child.attribute("data-hidden").as_bool()) hidden.push_back(child);
            pugi::xml_attribute id = child.attribute("id");
            if (!id) return;
            // An id that nothing refers to could make the element a limb here, so it goes. One
            // that is referred to stays under a new name, and isLimb turns it down because of the
            // reference.
            if (other._references.find("#" + std::string(id.value()) + " ") == std::string::npos) {
                child.remove_attribute("id");
            } else {
                names[id.value()] = prefix + id.value();
                id.set_value((prefix + id.value()).c_str());
            }
        });
        for (pugi::xml_node limb : hidden) limb.parent().remove_child(limb);
        // A second pass, because a reference may stand before the element it names, and the map is
        // full only now.
        forEachElement(root, [&](pugi::xml_node child) {
            child.remove_attribute("data-pivot");
            for (auto attribute : child.attributes()) renameReferences(attribute, names);
        });
        // The root itself isn't copied, just its children, so what they inherited from it moves to
        // the place, unless the place sets its own.
        for (const char* inherited : {"stroke-width", "stroke", "fill", "color", "class"})
            if (auto attribute = root.attribute(inherited); attribute && !place.attribute(inherited))
                place.append_copy(attribute);
        place.remove_attribute("data-draw");
        for (pugi::xml_node child : root.children()) place.append_copy(child);
    }
}

// A group with the id ear is a limb; a path with that id is one if it has a data-pivot too.
// Neither is one when something refers to it, since it then serves as a definition.
bool Drawing::isLimb(pugi::xml_node node) const {
    const std::string id = node.attribute("id").value();
    if (id.empty() || _references.find("#" + id + " ") != std::string::npos) return false;
    return isGroup(node) || node.attribute("data-pivot");
}

// A limb lies where its first own line is drawn: ears drawn at the start of the head lie behind it.
void Drawing::findLimbs(pugi::xml_node node, const std::string& parent, int& order,
                        std::vector<std::pair<int, Limb>>& found) {
    // A group starts at the far end and moves forward when a line of its own turns up. If head
    // holds first the group ear with a path and then a path of its own, ear gets 0 and head gets
    // 1, so ear sorts first and lies behind.
    constexpr int NOWHERE = 1 << 30;
    for (pugi::xml_node child : node.children()) {
        if (child.type() != pugi::node_element || isDefinition(child)) continue;
        if (isLimb(child)) {
            Limb limb{child.attribute("id").value(), child.attribute("data-parent").as_string(parent.c_str())};
            limb.hidden = child.attribute("data-hidden").as_bool();
            double x, y;
            if (std::sscanf(child.attribute("data-pivot").value(), "%lf%*[ ,]%lf", &x, &y) == 2) {
                limb.hasPivot = true;
                limb.pivot = {(x - _left) * _unit, (y - _top) * _unit};
            }
            // Goes into the list before its children are searched, since their lines look up their
            // owner by name.
            found.push_back({isGroup(child) ? NOWHERE : order++, limb});
            if (isGroup(child)) findLimbs(child, limb.name, order, found);
        } else if (isGroup(child)) {
            findLimbs(child, parent, order, found);
        } else {
            const int place = order++;
            // Lines outside the limbs belong to one common limb, made when the first of them turns
            // up, with the drawing's pivot as its own.
            const std::string owner = parent.empty() ? LOOSE_PARTS : parent;
            auto it = std::find_if(found.begin(), found.end(), [&](auto& other) { return other.second.name == owner; });
            if (it != found.end())
                it->first = std::min(it->first, place);
            else
                found.push_back({place, {LOOSE_PARTS, "", _pivot, true}});
        }
    }
}

std::string Drawing::text(const pugi::xml_document& document) const {
    std::ostringstream stream;
    // The renderPart method puts this text inside another svg element, where an XML declaration
    // would be an error, so none is written. Raw output adds no indentation, which could show up
    // as spaces in text.
    document.save(stream, "", pugi::format_raw | pugi::format_no_declaration);
    std::string text = stream.str();
    const size_t start = text.find("<svg");
    size_t end = start;
    // The tag ends at the first > outside quotes, as an attribute value may hold one.
    for (char quote = 0; end < text.size() && (quote || text[end] != '>'); ++end) {
        if (quote ? text[end] == quote : text[end] == '"' || text[end] == '\'') quote = quote ? 0 : text[end];
    }
    if (text[end - 1] == '/') return text; // nothing in it
    return text.insert(end + 1, _sharedDefs);
}

// Takes elements out. What others refer to goes on as a definition.
void Drawing::drop(pugi::xml_document& document, const std::vector<pugi::xml_node>& nodes) const {
    // Inside defs an element isn't drawn, but a use element or url(#…) still finds it.
    pugi::xml_node definitions = document.document_element().prepend_child("defs");
    auto keep = [&](pugi::xml_node node) {
        if (auto id = node.attribute("id");
            id && _references.find("#" + std::string(id.value()) + " ") != std::string::npos)
            definitions.append_copy(node);
    };
    for (pugi::xml_node node : nodes) {
        keep(node);
        forEachElement(node, keep);
    }
    for (pugi::xml_node node : nodes) node.parent().remove_child(node);
}

// A part of the drawing when the whole has that size.
Picture Drawing::renderPart(pugi::xml_document& document, double width, double height, PixelRect part) const {
    pugi::xml_node root = document.document_element();
    const std::pair<const char*, double> sizes[] = {{"width", width}, {"height", height}};
    for (auto [name, size] : sizes) {
        root.remove_attribute(name);
        root.append_attribute(name) = size;
    }
    char view[160];
    // The outer svg shows just the wanted part, at one unit per pixel, while the drawing inside
    // keeps its full size. A part that starts at -14 therefore shows what lies up to 14 pixels
    // left of the drawing's edge.
    std::snprintf(view, sizeof view, "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"%d %d %d %d\">", part.x,
                  part.y, part.width, part.height);
    const std::string svg = view + text(document) + "</svg>";
    GError* error = nullptr;
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
    Picture picture(part.width, part.height);
    // One error serves both steps: a failed load leaves no handle, and after a failed drawing the
    // handle is freed here. Either way the throw comes after the clean-up.
    if (handle) {
        Canvas canvas = canvasOn(picture);
        const RsvgRectangle viewport{0, 0, double(part.width), double(part.height)};
        rsvg_handle_render_document(handle, canvas.get(), &viewport, &error);
        g_object_unref(handle);
    }
    if (error) {
        const std::string message = error->message;
        g_error_free(error);
        throw ArtError(_file, message);
    }
    // Light takes alpha away and leaves the colour bits alone: alpha 200 with a data-light of 0.25
    // becomes 150, and from 1 upwards alpha is 0.
    if (_light > 0)
        for (uint32_t& pixel : picture.pixels)
            pixel = (pixel & 0xffffff) | uint32_t(std::lround((pixel >> 24) * (1 - std::min(_light, 1.0)))) << 24;
    return picture;
}

Picture Drawing::render(double scale) const {
    const int width = std::max(1, int(std::lround(_width * scale))),
              height = std::max(1, int(std::lround(_height * scale)));
    pugi::xml_document document;
    // Works on a copy, as drop changes the tree and the drawing must serve further renders.
    document.reset(_document);
    std::vector<pugi::xml_node> hidden;
    forEachElement(document, [&](pugi::xml_node node) {
        if (node.attribute("data-hidden").as_bool()) hidden.push_back(node);
    });
    drop(document, hidden);
    // Rounded to whole pixels, it still fills its size to the edge.
    if (_fills) document.document_element().append_attribute("preserveAspectRatio") = "none";

    return renderPart(document, width, height, {0, 0, width, height});
}

// Leaves only the limb, without the limbs inside it, and with what its outer groups say about it.
void Drawing::cutOut(pugi::xml_document& document, const std::string& name) const {
    document.reset(_document);
    pugi::xml_node svg = document.document_element();
    // Loose parts have no element of their own, so the whole drawing stands for them and the limbs
    // inside it are taken out.
    pugi::xml_node limb = name == LOOSE_PARTS ? svg : pugi::xml_node();
    forEachElement(svg, [&](pugi::xml_node node) {
        if (node.attribute("id").value() == name) limb = node;
    });
    if (!limb) throw ArtError(_file, "has no limb \"" + name + "\"");
    std::vector<pugi::xml_node> others;
    forEachElement(limb, [&](pugi::xml_node node) {
        if (isLimb(node)) others.push_back(node);
    });
    // Walks from the limb up to the root and marks what stands beside that path. The outer groups
    // stay, with their transforms and styles, and so do definitions beside them, which the limb
    // may need.
    for (pugi::xml_node node = limb; node != svg; node = node.parent())
        for (pugi::xml_node sibling : node.parent().children())
            if (sibling != node && !isDefinition(sibling)) others.push_back(sibling);
    // Removing an element destroys what is inside it, so a nested one must not be on the list as
    // well. The copy is needed because erase_if shifts the list while it asks.
    std::erase_if(others, [&, all = others](pugi::xml_node node) { // those inside another one go with it
        for (pugi::xml_node parent = node.parent(); parent; parent = parent.parent())
            if (std::find(all.begin(), all.end(), parent) != all.end()) return true;
        return false;
    });
    drop(document, others);
}

// Without a data-pivot this has to draw the limb and takes the middle of its picture: x 10 and a
// width of 24 give 22.
Point Drawing::limbPivot(const Limb& limb) const {
    if (limb.hasPivot) return limb.pivot;
    const LimbPicture part = renderLimb(limb.name);
    return {part.x + part.picture.width / 2.0, part.y + part.picture.height / 2.0};
}

LimbPicture Drawing::renderLimb(const std::string& name, double scale) const {
    pugi::xml_document document;
    cutOut(document, name);

    // A limb may reach beyond the drawing's edge.
    const double width = _width * scale, height = _height * scale;
    // For 100 by 60 this is 2 * 7 = 14 pixels on each side. The doubling keeps it even, so an even
    // corner stays even when the margin is taken off at the end.
    const int margin = 2 * int(std::ceil(std::max(width, height) / 16));
    // An inner svg clips to its own size by default, which would cut off what the margin is there
    // for.
    document.document_element().append_attribute("overflow") = "visible";
    const Picture whole =
        renderPart(document, width, height,
                   {-margin, -margin, int(std::ceil(width)) + 2 * margin, int(std::ceil(height)) + 2 * margin});

    const PixelRect seen = visiblePart(whole);
    if (seen.width == 0) throw ArtError(_file, "limb \"" + name + "\" is empty");
    PixelRect part; // a clear edge keeps a turned limb smooth
    // Corner and size become even: visible from 21 and 10 wide gives a part from 20 and 12 wide,
    // which holds 21 to 30 with a clear column on each side. Clearing the last bit rounds negative
    // numbers down too, so -1 becomes -2.
    part.x = (seen.x - 1) & ~1, part.y = (seen.y - 1) & ~1;
    part.width = (seen.x + seen.width + 2 - part.x) & ~1;
    part.height = (seen.y + seen.height + 2 - part.y) & ~1;
    return {cut(whole, part), part.x - margin, part.y - margin};
}

std::vector<std::string> Drawing::faults() const {
    std::vector<std::string> faults;
    const std::multiset<std::string> shared = idsIn(_sharedDefs);
    std::multiset<std::string> own;
    // The shared style sheet comes first and the drawing's own are added to it, so a class from
    // either counts as known.
    std::string style = _sharedDefs.substr(0, _sharedDefs.find("</style>"));
    forEachElement(_document, [&](pugi::xml_node node) {
        if (auto id = node.attribute("id")) own.insert(id.value());
        if (!std::strcmp(node.name(), "style")) style += node.text().get();
        if (!std::strcmp(node.name(), "feDropShadow")) faults.push_back("feDropShadow makes the shape vanish");
    });
    const auto classes = classesIn(style);
    std::set<std::string> seen;
    auto once = [&](const std::string& fault) {
        if (seen.insert(fault).second) faults.push_back(fault);
    };
    for (const std::string& id : own) {
        if (shared.contains(id)) once("id \"" + id + "\" stands in the shared defs already");
        // A doubled id comes up twice in this loop, and once lets its message through a single
        // time.
        if (own.count(id) > 1) once("id \"" + id + "\" is there twice");
    }
    for (std::string reference : words(_references))
        if (reference = reference.substr(1); !own.contains(reference) && !shared.contains(reference))
            once("no such id: " + reference);
    forEachElement(_document, [&](pugi::xml_node node) {
        for (auto attribute : node.attributes())
            if (std::strstr(attribute.value(), "var(--")) once("CSS variables are drawn black");
        for (const std::string& name : words(node.attribute("class").value())) {
            auto it = classes.find(name);
            if (it == classes.end()) {
                once("no such class: " + name);
                continue;
            }
            // A rule in a style sheet outranks a presentation attribute, so under a class that
            // sets fill, fill="red" on the element has no effect. A style attribute outranks the
            // class.
            for (const char* paint : {"fill", "stroke"})
                if (it->second.contains(paint) && node.attribute(paint))
                    once("class \"" + name + "\" beats " + paint + "=\"" + node.attribute(paint).value() +
                         "\": write style=\"" + paint + ":…\"");
        }
    });
    return faults;
}
