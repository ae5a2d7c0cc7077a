#pragma once
// Translates every text that a player sees.
#include "LocalizeKey.h"

#include <string>
#include <string_view>

namespace engine {
enum class Language;
}

class LocalizationUtility {
public:
    // In the current language. An unknown key comes back as it is.
    static std::string GetTermValue(std::string_view key);
    static std::string GetTermValue(LocalizeKey key) { return GetTermValue(engine::ToName(key)); }
    // For reports, which call buttons by a text's key or by a plain name.
    static std::string GetTermOrName(std::string_view keyOrName);
    static void ChooseLanguage(engine::Language language); // at once, and for the next starts
    static void RestoreLanguage();                         // the chosen one, if any; else the system's stays
    // Every "##" becomes the value.
    static std::string InsertValueInString(const std::string& text, const std::string& value);
};
