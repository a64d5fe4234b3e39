/*
 * Makes a single folder the source of fonts for fontconfig, and measures and draws text with cairo
 * in one fixed font; the folder has to be set before the first text, as cairo finds the font
 * through the current configuration.
 */
#include "assets/Lettering.hpp"

#include "assets/Picture.hpp"

#include <fontconfig/fontconfig.h>

namespace {

void choose(cairo_t* canvas, double size) {
    cairo_select_font_face(canvas, "DejaVu Sans", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(canvas, size);
}

} // namespace

void useFontsOf(const std::filesystem::path& folder) {
    const std::string settings = "<fontconfig><dir>" + absolute(folder).string() +
                                 "</dir><cachedir prefix=\"xdg\">fontconfig</cachedir></fontconfig>";
    FcConfig* config = FcConfigCreate();
    FcConfigParseAndLoadFromMemory(config, reinterpret_cast<const FcChar8*>(settings.c_str()), FcTrue);
    FcConfigBuildFonts(config);
    FcConfigSetCurrent(config); // keeps it
    FcConfigDestroy(config);
}

double textWidth(const std::string& text, double size) {
    // Cairo measures text only through a canvas, so one pixel serves as its ground and nothing is
    // drawn on it.
    Picture nothing(1, 1);
    Canvas canvas = canvasOn(nothing);
    choose(canvas.get(), size);
    cairo_text_extents_t extents;
    cairo_text_extents(canvas.get(), text.c_str(), &extents);
    return extents.x_advance;
}

void drawText(cairo_t* canvas, double x, double baseline, const std::string& text, double size) {
    choose(canvas, size);
    cairo_move_to(canvas, x, baseline);
    cairo_show_text(canvas, text.c_str());
}
