#pragma once
// How events write their values.
#include "engine/core/DateTime.h"
#include "engine/core/Names.h"
#include "engine/text/Text.h"
#include "game/reports/senders/AnalyticsHandler.h"

#include <concepts>
#include <string>
#include <vector>

class MySuperStar;
enum class eScreens : int;

inline std::string ToValue(std::same_as<bool> auto flag) { return flag ? "True" : "False"; }
inline std::string ToValue(int number) { return std::to_string(number); }
inline std::string ToValue(std::floating_point auto number) { return engine::ToText(number); }
inline std::string ToValue(engine::DateTime time) { return time.ToText("MM/dd/yyyy HH:mm:ss"); }
inline std::string ToValue(std::string text) { return text; }
std::string ToValue(engine::NamedEnum auto value) { return engine::ToName(value); }

// The values of one event, from param1 on: LogEvent(EventType::App_Kill, Values(screen, isInBackground), commonData)
template <class... T>
std::vector<std::string> Values(const T&... values) {
    return {ToValue(values)...};
}

// By number, for an event that leaves some out: Numbered({{1, source}, {11, "Source"}})
struct Param {
    template <class T>
    Param(std::size_t itsNumber, const T& value) : number(itsNumber), text(ToValue(value)) {}
    std::size_t number;
    std::string text;
};
std::vector<std::string> Numbered(const std::vector<Param>& params);

// "120|15|True"
template <class First, class... T>
std::string Parts(const First& first, const T&... others) {
    std::string text = ToValue(first);
    ((text += '|', text += ToValue(others)), ...);
    return text;
}
inline void AppendPart(std::string& text, const std::string& part) {
    if (!text.empty()) text += '|';
    text += part;
}
template <class T>
std::string Joined(const std::vector<T>& parts) {
    std::string text;
    for (const T& part : parts) AppendPart(text, ToValue(part));
    return text;
}
inline std::string Pair(int then, int now) { return std::to_string(then) + '_' + std::to_string(now); }

std::string Summary(const MySuperStar& superstar);      // item code|power|stars|stamina
std::string ShortSummary(const MySuperStar& superstar); // item code|stars|stamina
std::string ScreenName(eScreens screen);                // empty for none
std::string CurrentScreenName();
