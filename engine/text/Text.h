#pragma once
// Numbers and words as players see them: with a decimal dot, whatever the system's language, unless they are grouped.
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

std::string ToText(float value);  // at most 7 significant digits, no trailing zeros
std::string ToText(double value); // at most 15
// "0", "0.0", "0.##", "00": fixed or optional decimals, halves away from zero. "#,##0" groups by thousands
// with the marks of the player's language: 1,234.5 or 1.234,5.
std::string Number(double value, std::string_view format);
std::string NumberOf(std::string written, std::string_view format);
// A float counts as it is written: 0.35f is 0.35 and rounds up.
std::string Number(std::same_as<float> auto value, std::string_view format) { return NumberOf(ToText(value), format); }

using FormatValue = std::variant<int, std::int64_t, float, double, std::string>;
// Places by number: "{0}/{1:00}"; ":00" and ":D2" pad with zeros.
std::string Format(std::string_view text, const std::vector<FormatValue>& values);

int RoundToEven(double value);
int ParseInt(std::string_view text, int otherwise = 0);
float ParseFloat(std::string_view text, float otherwise = 0);

std::string Upper(std::string_view text); // UTF-8, Latin letters
unsigned UpperOf(unsigned letter);
std::string Lower(std::string_view text);
std::string Trim(std::string_view text);
std::string Replace(std::string text, std::string_view what, std::string_view with);
std::vector<std::string> SplitText(std::string_view text, char separator);
std::size_t CountLetters(std::string_view text); // not bytes
std::string FirstLetters(std::string_view text, std::size_t count);

} // namespace engine
