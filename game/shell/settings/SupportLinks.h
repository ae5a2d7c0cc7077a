#pragma once
// Where players find help and the legal pages, and the mail in which they tell what they think.
#include "engine/core/Fields.h"

#include <string>

struct SupportLinks {
    std::string help, mail, privacy, terms;
    FIELDS(help, mail, privacy, terms)
};
const SupportLinks& ReadSupportLinks(); // of the settings
std::string WriteFeedbackAddress();     // opens a mail that tells who writes, and on what machine
