#include "LocalizationUtility.h"

#include "engine/text/Localisation.h"
#include "engine/text/Text.h"

std::string LocalizationUtility::GetTermValue(std::string_view key) {
    return engine::Localisation::Get().Translate(key);
}

std::string LocalizationUtility::InsertValueInString(const std::string& text, const std::string& value) {
    return engine::Replace(text, "##", value);
}
