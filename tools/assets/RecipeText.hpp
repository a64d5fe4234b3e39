#pragma once

// The lines of a movie recipe: comments gone, repeats written out, sums worked out.

#include <filesystem>
#include <string>
#include <vector>

struct RecipeLine {
    int number; // in the file
    std::vector<std::string> words;
};

std::vector<RecipeLine> expandRecipe(const std::string& text, const std::filesystem::path& file);
