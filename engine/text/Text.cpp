#include "Text.h"

#include "Localisation.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {

namespace {

// Rounded to so many significant digits and written without an exponent.
std::string Plain(double value, int digits) {
    if (!std::isfinite(value)) return std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
    if (value == 0) return "0"; // also for -0
    char text[400];
    const auto rounded = std::to_chars(text, text + sizeof text, value, std::chars_format::scientific, digits - 1);
    std::from_chars(text, rounded.ptr, value);
    return {text, std::to_chars(text, text + sizeof text, value, std::chars_format::fixed).ptr};
}

// Keeps so many decimals of a written number, halves away from zero.
void RoundDecimals(std::string& number, std::size_t decimals) {
    const auto point = number.find('.');
    if (point == number.npos || number.size() - point - 1 <= decimals) return;
    const bool isUp = number[point + 1 + decimals] >= '5';
    number.resize(decimals ? point + 1 + decimals : point);
    if (!isUp) return;
    for (std::size_t i = number.size(); i-- > 0;) {
        if (number[i] == '.') continue;
        if (number[i] != '9') return void(++number[i]);
        number[i] = '0';
    }
    number.insert(0, 1, '1');
}

bool IsNumber(std::string_view text) { return !text.empty() && text.back() >= '0' && text.back() <= '9'; }

template <class Value>
Value ParseNumber(std::string_view text, Value otherwise) {
    const std::string trimmed = Trim(text);
    const char* start = trimmed.data() + (trimmed.starts_with('+') && !trimmed.starts_with("+-"));
    const char* end = trimmed.data() + trimmed.size();
    Value value{};
    const auto [stop, error] = std::from_chars(start, end, value);
    return error == std::errc{} && stop == end && std::isfinite(static_cast<double>(value)) ? value : otherwise;
}

std::string FormatOne(const FormatValue& value, std::string_view format) {
    const std::string text = std::visit(
        [](const auto& one) {
            if constexpr (std::is_same_v<std::decay_t<decltype(one)>, std::string>) return one;
            else if constexpr (std::is_integral_v<std::decay_t<decltype(one)>>) return std::to_string(one);
            else return ToText(one);
        },
        value);
    if (format.empty() || std::holds_alternative<std::string>(value)) return text;
    if (format[0] == 'D') return NumberOf(text, std::string(std::max(1, ParseInt(format.substr(1), 1)), '0'));
    return NumberOf(text, format);
}

struct NumberMarks {
    const char *group, *point;
};

NumberMarks MarksOf(Language language) {
    switch (language) {
    case Language::English: return {",", "."};
    case Language::French: return {"\u00A0", ","}; // a space that does not break
    case Language::Spanish:
    case Language::German: break;
    }
    return {".", ","};
}

// Beyond Latin-1, letters come in pairs of capital and small; most capitals are even, some odd.
bool IsEvenPair(unsigned c) {
    return (c >= 0x100 && c <= 0x12F) || (c >= 0x132 && c <= 0x137) || (c >= 0x14A && c <= 0x177);
}
bool IsOddPair(unsigned c) { return (c >= 0x139 && c <= 0x148) || (c >= 0x179 && c <= 0x17E); }

unsigned LowerOf(unsigned c) {
    if ((c >= 'A' && c <= 'Z') || (c >= 0xC0 && c <= 0xDE && c != 0xD7)) return c + 32;
    if (c == 0x178) return 0xFF;
    if (IsEvenPair(c)) return c | 1;
    return IsOddPair(c) ? (c + 1) & ~1u : c;
}

// Latin letters have one or two bytes; all others stay as they are.
std::string ChangeLetters(std::string text, unsigned (*change)(unsigned)) {
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto first = static_cast<unsigned char>(text[i]);
        if (first < 0x80) {
            text[i] = static_cast<char>(change(first));
        } else if (first >= 0xC3 && first <= 0xC5 && i + 1 < text.size()) {
            const unsigned letter = change((first & 0x1Fu) << 6 | (static_cast<unsigned char>(text[i + 1]) & 0x3Fu));
            text[i] = static_cast<char>(0xC0 | letter >> 6);
            text[++i] = static_cast<char>(0x80 | (letter & 0x3F));
        }
    }
    return text;
}

} // namespace

unsigned UpperOf(unsigned c) {
    if ((c >= 'a' && c <= 'z') || (c >= 0xE0 && c <= 0xFE && c != 0xF7)) return c - 32;
    if (c == 0xFF) return 0x178;
    if (IsEvenPair(c)) return c & ~1u;
    return IsOddPair(c) ? (c - 1) | 1 : c;
}

std::string ToText(float value) { return Plain(value, 7); }
std::string ToText(double value) { return Plain(value, 15); }
std::string Number(double value, std::string_view format) { return NumberOf(ToText(value), format); }

std::string NumberOf(std::string number, std::string_view format) {
    if (!IsNumber(number)) return number; // NaN
    const bool isNegative = number.starts_with('-');
    if (isNegative) number.erase(0, 1);
    const auto point = std::min(format.find('.'), format.size());
    const std::string_view whole = format.substr(0, point),
                           decimals = format.substr(std::min(point + 1, format.size()));
    const auto fixed = static_cast<std::size_t>(std::ranges::count(decimals, '0'));

    RoundDecimals(number, decimals.size());
    std::string fraction;
    if (const auto at = number.find('.'); at != number.npos) {
        fraction = number.substr(at + 1);
        number.resize(at);
    }
    while (fraction.size() > fixed && fraction.back() == '0') fraction.pop_back();
    fraction.resize(std::max(fraction.size(), fixed), '0');

    const auto places = static_cast<std::size_t>(std::ranges::count(whole, '0'));
    if (number == "0") number.clear(); // "#" shows no zero
    if (number.size() < places) number.insert(0, places - number.size(), '0');
    const bool isZero = (number + fraction).find_first_not_of('0') == std::string::npos;
    const bool isGrouped = whole.find(',') != whole.npos;
    const NumberMarks marks = isGrouped ? MarksOf(Localisation::Get().m_language) : NumberMarks{"", "."};
    if (isGrouped)
        for (std::size_t at = number.size(); at > 3;) number.insert(at -= 3, marks.group);
    return (isNegative && !isZero ? "-" : "") + number + (fraction.empty() ? "" : marks.point + fraction);
}

std::string Format(std::string_view text, const std::vector<FormatValue>& values) {
    std::string result;
    while (!text.empty()) {
        const auto open = text.find('{');
        const auto close = open == text.npos ? text.npos : text.find('}', open);
        if (close == text.npos) break;
        result += text.substr(0, open);
        const std::string_view place = text.substr(open + 1, close - open - 1);
        const auto colon = std::min(place.find(':'), place.size());
        const int index = ParseInt(place.substr(0, colon), -1);
        const bool isPlace = index >= 0 && index < static_cast<int>(values.size());
        if (isPlace) result += FormatOne(values[index], place.substr(std::min(colon + 1, place.size())));
        else result += text.substr(open, close - open + 1); // a text with a wrong place still shows
        text.remove_prefix(close + 1);
    }
    return result.append(text);
}

int RoundToEven(double value) {
    return static_cast<int>(std::clamp(std::nearbyint(value), -2147483648.0, 2147483647.0));
}
int ParseInt(std::string_view text, int otherwise) { return ParseNumber(text, otherwise); }
float ParseFloat(std::string_view text, float otherwise) { return ParseNumber(text, otherwise); }

std::string Upper(std::string_view text) { return ChangeLetters(std::string(text), UpperOf); }
std::string Lower(std::string_view text) { return ChangeLetters(std::string(text), LowerOf); }

std::string Trim(std::string_view text) {
    constexpr std::string_view Blank = " \t\r\n";
    const auto start = text.find_first_not_of(Blank);
    return start == text.npos ? "" : std::string(text.substr(start, text.find_last_not_of(Blank) - start + 1));
}

std::string Replace(std::string text, std::string_view what, std::string_view with) {
    if (what.empty()) return text;
    for (auto at = text.find(what); at != text.npos; at = text.find(what, at + with.size()))
        text.replace(at, what.size(), with);
    return text;
}

std::vector<std::string> SplitText(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (std::size_t end = 0; end != text.npos; text.remove_prefix(end == text.npos ? 0 : end + 1)) {
        end = text.find(separator);
        parts.emplace_back(text.substr(0, end));
    }
    return parts;
}

std::size_t CountLetters(std::string_view text) {
    return static_cast<std::size_t>(std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }));
}

std::string FirstLetters(std::string_view text, std::size_t count) {
    std::size_t end = 0;
    for (; end < text.size(); ++end)
        if ((text[end] & 0xC0) != 0x80 && count-- == 0) break;
    return std::string(text.substr(0, end));
}

} // namespace engine
