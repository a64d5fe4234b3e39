#pragma once

// Small plain text on previews, always from the art folder's own fonts.

#include <cairo.h>
#include <filesystem>
#include <string>

// Drawings see only the fonts of this folder, never those of the machine.
void useFontsOf(const std::filesystem::path& folder);

double textWidth(const std::string& text, double size);
void drawText(cairo_t* canvas, double x, double baseline, const std::string& text, double size);
