#include "Rule.h"

#include <charconv>

namespace service {

std::map<std::string, Rule>& Rules() {
    static std::map<std::string, Rule> rules;
    return rules;
}

bool AddRule(const char* event, Rule rule) { return Rules().emplace(event, rule).second; }

int Event::GetNumber(std::size_t attribute) const {
    const std::string& text = attributes.at(attribute);
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc{} || end != text.data() + text.size())
        throw Refusal(code::ERR_INVALID_FIELDS, text + " is not a whole number.");
    return number;
}

} // namespace service
