#pragma once

// Draws the letters of a font file on one picture and describes them as the game reads it.

#include "assets/Picture.hpp"

#include <filesystem>
#include <string>

struct FontStyle {
    int width = 512, height = 512; // of the page, at most
    double outline = 0;            // pixels around each letter; 0: plain white letters, which the game tints
    uint32_t top = 0xffffff, bottom = 0xffffff, line = 0; // colours of outlined letters
    int size = 72;                                        // nominal size and line height
};

struct FontPage {
    Picture picture;
    std::string description; // XML, written for 4x
};

// The tallest accent and the deepest tail fill the line.
FontPage drawFont(const std::filesystem::path& font, const std::string& name, const std::u32string& letters,
                  const FontStyle& style);

std::u32string lettersIn(const std::string& utf8); // each once, in order, without line breaks
