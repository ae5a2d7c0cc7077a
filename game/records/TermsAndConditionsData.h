#pragma once
// The terms of service and the privacy policy that a new player reads.
#include "StaticFile.h"

namespace TermsAndConditionsDataAPI {

struct TermsConditionsData {
    std::string text;
    std::string privacy_policy;
    FIELDS(text, privacy_policy)
};

using TermsAndConditionsData = StaticFile<TermsConditionsData>;

} // namespace TermsAndConditionsDataAPI
