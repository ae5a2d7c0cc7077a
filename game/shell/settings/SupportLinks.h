#pragma once
// Where players find help and the legal pages, and the address for their feedback.
#include "engine/core/Fields.h"

#include <string>

struct SupportLinks {
    std::string help, mail, privacy, terms;
    FIELDS(help, mail, privacy, terms)
};
const SupportLinks& ReadSupportLinks(); // from the settings file
std::string WriteFeedbackAddress();     // a mailto: link with the player and the device in its text
