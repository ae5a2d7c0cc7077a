#include "LocalizationUtility.h"

#include "engine/storage/Preferences.h"
#include "engine/text/Localisation.h"
#include "engine/text/Text.h"

namespace {
constexpr const char* Chosen = "LANGUAGE";
} // namespace

void LocalizationUtility::ChooseLanguage(engine::Language language) {
    engine::Preferences::Get().SetText(Chosen, engine::ToName(language));
    engine::Localisation::Get().SetLanguage(language);
}

void LocalizationUtility::RestoreLanguage() {
    if (const auto language = engine::FromName<engine::Language>(engine::Preferences::Get().GetText(Chosen)))
        engine::Localisation::Get().SetLanguage(*language);
}

std::string LocalizationUtility::GetTermValue(std::string_view key) {
    return engine::Localisation::Get().Translate(key);
}

std::string LocalizationUtility::GetTermOrName(std::string_view keyOrName) {
    const std::string text = engine::Localisation::Get().Find(keyOrName) ? GetTermValue(keyOrName) : "";
    return text.empty() ? std::string(keyOrName) : text;
}

std::string LocalizationUtility::InsertValueInString(const std::string& text, const std::string& value) {
    return engine::Replace(text, "##", value);
}
