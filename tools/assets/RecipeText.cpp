/*
 * Turns recipe text into a flat list of lines split into words, with comments cut, repeats written
 * out and each $ sum replaced by its number. expandRecipe splits and numbers the lines, then
 * expand walks them and calls itself for each round of a repeat. One Values object is passed by
 * reference through it all, so a sum sees the counters around it and takes the next number of a
 * single random sequence. The order in which lines are worked out is therefore part of the result.
 */
#include "assets/RecipeText.hpp"

#include "assets/ArtError.hpp"

#include <cmath>
#include <cstdint>
#include <iterator>
#include <numbers>
#include <sstream>

namespace {

// What a sum may use: counters of the repeats around it, the innermost last, and random numbers that stay the same.
struct Values {
    std::vector<int> counters;
    uint64_t seed;

    // The multiplication wraps at 64 bits on purpose. The upper 31 bits divided by 2^31 give a
    // share from 0 up to but not including 1, so a share of 0.5 turns rnd(10, 20) into 15.
    double random(double from, double to) {
        seed = seed * 6364136223846793005u + 1442695040888963407u;
        return from + (to - from) * double(seed >> 33) / double(1u << 31);
    }
};

// Reads a sum by recursive descent: terms calls factors, which calls single, so * and / bind
// tighter than + and -. It keeps only a reference to the text, which has to outlive it.
class Sum {
public:
    Sum(const std::string& text, Values& values) : _text(text), _values(values) {}

    double result() {
        const double value = terms();
        // Anything left over is an error, so "1 2" fails instead of giving 1.
        if (next()) fail();
        return value;
    }

private:
    [[noreturn]] void fail() { throw std::runtime_error("can't work out $(" + _text + ")"); }

    char next() {
        while (_at < _text.size() && _text[_at] == ' ') ++_at;
        // The 0 at the end matches no sign, so callers need no check of their own for the end.
        return _at < _text.size() ? _text[_at] : 0;
    }
    bool take(char sign) {
        if (next() != sign) return false;
        ++_at;
        return true;
    }
    void need(char sign) {
        if (!take(sign)) fail();
    }

    double terms() {
        double value = factors();
        for (;;) {
            if (take('+'))
                value += factors();
            else if (take('-'))
                value -= factors();
            else
                return value;
        }
    }
    double factors() {
        double value = single();
        for (;;) {
            if (take('*'))
                value *= single();
            else if (take('/'))
                value /= single();
            else
                return value;
        }
    }
    double single() {
        // The minus belongs to the single value after it: -2*3 is read as (-2)*3.
        if (take('-')) return -single();
        if (take('(')) {
            const double value = terms();
            need(')');
            return value;
        }
        if (take('$')) return counter();
        const char first = next();
        if (std::isdigit(first) || first == '.') {
            size_t length;
            const double value = std::stod(_text.substr(_at), &length);
            _at += length;
            return value;
        }
        // An unexpected sign leaves the name empty and fails at the bracket below.
        std::string name;
        while (_at < _text.size() && std::isalpha(_text[_at])) name += _text[_at++];
        need('(');
        const double first_ = terms();
        double value = 0;
        if (name == "sin")
            value = std::sin(first_ * std::numbers::pi / 180);
        else if (name == "cos")
            value = std::cos(first_ * std::numbers::pi / 180);
        else if (name == "rnd") {
            need(',');
            value = _values.random(first_, terms());
        } else
            fail();
        need(')');
        return value;
    }
    double counter() {
        // A letter before 'i', or the end of the text, wraps to a huge number and fails the range
        // check. With counters {3, 5}, $i gives 5 and $j gives 3.
        const size_t outward = _text[_at++] - 'i'; // $i the innermost repeat, $j the one around it
        if (outward >= _values.counters.size()) fail();
        return _values.counters[_values.counters.size() - 1 - outward];
    }

    const std::string& _text;
    size_t _at = 0;
    Values& _values;
};

std::string number(double value) {
    char text[32];
    // Rounding leftovers become a plain 0: sin(180) comes out near 1e-16.
    std::snprintf(text, sizeof text, "%.6g", std::abs(value) < 1e-9 ? 0 : value);
    return text;
}

std::string workOut(const std::string& line, Values& values) {
    std::string result;
    for (size_t at = 0; at < line.size(); ++at) {
        if (line[at] != '$' || at + 1 == line.size()) {
            result += line[at];
        } else if (line[at + 1] == '(') {
            const size_t start = at + 2;
            int open = 1;
            // Counts nested brackets and stops on the closing one, which the outer loop then steps
            // over.
            for (at = start; at < line.size(); ++at) {
                if (line[at] == '(') ++open;
                if (line[at] == ')' && --open == 0) break;
            }
            if (open) throw std::runtime_error("a bracket isn't closed");
            const std::string sum = line.substr(start, at - start);
            result += number(Sum(sum, values).result());
        } else {
            // The short form hands "$i" with its sign to Sum; at++ skips the letter.
            const std::string sum = line.substr(at++, 2);
            result += number(Sum(sum, values).result());
        }
    }
    return result;
}

std::string withoutComment(const std::string& line) {
    const size_t first = line.find_first_not_of(" \t\r");
    if (first == std::string::npos || line[first] == '#') return "";
    // Within a line a comment needs two spaces or a tab before the #, so a colour after one space
    // stays. npos is the largest value, so min picks whichever was found.
    const size_t comment = std::min(line.find("  #"), line.find("\t#"));
    return comment == std::string::npos ? line : line.substr(0, comment);
}

struct SourceLine {
    int number;
    std::string text;
    std::vector<std::string> words;
};

std::vector<std::string> wordsOf(const std::string& line) {
    std::istringstream stream(line);
    return {std::istream_iterator<std::string>(stream), {}};
}

void expand(const std::vector<SourceLine>& source, size_t from, size_t to, Values& values,
            const std::filesystem::path& file, std::vector<RecipeLine>& result) {
    for (size_t i = from; i < to; ++i) {
        const SourceLine& line = source[i];
        try {
            // Worked out anew in each round, since counters and random numbers have moved on.
            std::vector<std::string> words = wordsOf(workOut(line.text, values));
            if (words[0] == "end") throw std::runtime_error("an \"end\" without its \"repeat\"");
            if (words[0] != "repeat") {
                result.push_back({line.number, std::move(words)});
                continue;
            }
            size_t end = i + 1;
            for (int open = 1; end < to; ++end) {
                if (source[end].words[0] == "repeat") ++open;
                if (source[end].words[0] == "end" && --open == 0) break;
            }
            if (end == to) throw std::runtime_error("\"repeat\" without an \"end\"");
            if (words.size() != 2) throw std::runtime_error("write: repeat N");
            // Zero or less writes nothing, and the block is still skipped.
            const int times = std::stoi(words[1]);
            values.counters.push_back(0);
            for (int time = 0; time < times; ++time) {
                values.counters.back() = time;
                expand(source, i + 1, end, values, file, result);
            }
            values.counters.pop_back();
            // Goes to the matching "end", so the check above meets only an "end" that has no
            // "repeat".
            i = end;
        } catch (const ArtError&) {
            // Passed on as it is, to keep the number of the inner line.
            throw;
        } catch (const std::exception& error) {
            throw ArtError(file, line.number, error.what());
        }
    }
}

} // namespace

std::vector<RecipeLine> expandRecipe(const std::string& text, const std::filesystem::path& file) {
    std::vector<SourceLine> source;
    std::istringstream stream(text);
    int number = 0;
    for (std::string line; std::getline(stream, line);) {
        line = withoutComment(line);
        // Blank and comment lines count too, so that errors point to the right place in the file.
        ++number;
        if (auto words = wordsOf(line); !words.empty()) source.push_back({number, line, std::move(words)});
    }
    Values values{{}, 88172645463325252u};
    // The seed comes from the file's name, so a recipe gets the same random numbers on every run.
    for (char letter : file.stem().string()) values.seed = (values.seed ^ uint8_t(letter)) * 1099511628211u;
    std::vector<RecipeLine> result;
    expand(source, 0, source.size(), values, file, result);
    return result;
}
