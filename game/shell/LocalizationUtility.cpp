#include "LocalizationUtility.h"

std::string LocalizationUtility::GetTermValue(std::string_view key) { return std::string(key); }

std::string LocalizationUtility::InsertValueInString(std::string text, const std::string& value) {
    for (std::size_t at = 0; (at = text.find("##", at)) != text.npos; at += value.size()) text.replace(at, 2, value);
    return text;
}
