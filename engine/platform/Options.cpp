/*
 * Turns the command line into an Options value, or throws a runtime_error whose text tells the
 * user what was wrong. ReadOptions walks the words once, and the small readers above it check
 * numbers and sizes before they are stored. Names that match no engine option go into a list of
 * pairs, which Find and Has search afterwards.
 */
#include "Application.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <stdexcept>

namespace engine {

namespace {

double ReadNumber(const std::string& name, const std::string& text) {
    char* end = nullptr;
    const double number = std::strtod(text.c_str(), &end);
    // strtod stops at the first character it cannot use, so 1.5x leaves end on the x. An empty
    // text leaves it on the closing zero and needs its own test.
    if (text.empty() || *end || !std::isfinite(number) || number < 0)
        throw std::runtime_error("--" + name + " wants a number that is not negative, not \"" + text + "\".");
    return number;
}

std::uint64_t ReadWhole(const std::string& name, const std::string& text) {
    // At most 19 digits are let through. The largest such number, 9999999999999999999, is still
    // below 2 to the 64th, so strtoull cannot overflow.
    const bool isDigits =
        !text.empty() && text.size() < 20 && std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
    if (!isDigits) throw std::runtime_error("--" + name + " wants a whole number, not \"" + text + "\".");
    return std::strtoull(text.c_str(), nullptr, 10);
}

// "1280x720"
void ReadSize(const std::string& text, Options& options) {
    const auto cross = text.find('x');
    if (cross == text.npos) throw std::runtime_error("--size wants WIDTHxHEIGHT, not \"" + text + "\".");
    const std::uint64_t width = ReadWhole("size", text.substr(0, cross)),
                        height = ReadWhole("size", text.substr(cross + 1));
    if (width < 320 || height < 200 || width > 16384 || height > 16384)
        throw std::runtime_error("--size can be from 320x200 to 16384x16384, not " + text + ".");
    options.width = static_cast<int>(width);
    options.height = static_cast<int>(height);
}

} // namespace

std::string Options::Find(const std::string& name, const std::string& otherwise) const {
    // The first of several equal names counts. A bare option is found with an empty text, not with
    // otherwise.
    const auto found = std::ranges::find(others, name, [](const auto& other) { return other.first; });
    return found == others.end() ? otherwise : found->second;
}

bool Options::Has(const std::string& name) const {
    return std::ranges::any_of(others, [&](const auto& other) { return other.first == name; });
}

// What the engine does not know is kept for the game: "--laps 3" or a bare "--ghost".
Options ReadOptions(int count, char** words) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (!word.starts_with("--") || word.size() == 2)
            throw std::runtime_error("Options begin with --, as --help does; \"" + word + "\" does not.");
        const std::string name = word.substr(2);
        const bool hasValue = i + 1 < count && !std::string(words[i + 1]).starts_with("--");
        // Moves i on to the value, so an option may call it once at most. For --laps 3 --ghost,
        // laps takes the 3 and ghost gets an empty text; --headless 3 fails at the 3.
        const auto value = [&] {
            if (!hasValue) throw std::runtime_error("--" + name + " wants a value.");
            return std::string(words[++i]);
        };
        if (name == "headless") options.isHeadless = true;
        else if (name == "as-fast-as-possible") options.isAsFast = true;
        else if (name == "pictures") options.pictures = ReadNumber(name, value());
        else if (name == "seconds") options.seconds = ReadNumber(name, value());
        else if (name == "seed") options.seed = ReadWhole(name, value());
        else if (name == "picture") options.picture = value();
        else if (name == "data") options.dataFolder = value();
        else if (name == "server") options.server = value();
        else if (name == "size") ReadSize(value(), options);
        else options.others.emplace_back(name, hasValue ? value() : std::string());
    }
    // Tested after the loop because the two may come in either order.
    if (options.isHeadless && !options.picture.empty())
        throw std::runtime_error("--picture needs a window, which --headless leaves out.");
    return options;
}

} // namespace engine
