#pragma once
// The terms of service and the privacy policy that a new player reads.
#include "StaticFile.h"

#include <algorithm>

namespace TermsAndConditionsDataAPI {

struct TranslatedTerms {
    std::string language, text, privacy_policy;
    FIELDS(language, text, privacy_policy)
};

struct TermsConditionsData {
    std::string text;
    std::string privacy_policy;
    std::vector<TranslatedTerms> translations;
    FIELDS(text, privacy_policy, translations)

    TranslatedTerms In(const std::string& language) const { // untranslated where there is none
        const auto found = std::ranges::find(translations, language, &TranslatedTerms::language);
        return found == translations.end() ? TranslatedTerms{language, text, privacy_policy} : *found;
    }
};

using TermsAndConditionsData = StaticFile<TermsConditionsData>;

} // namespace TermsAndConditionsDataAPI
