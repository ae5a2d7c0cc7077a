#pragma once
// Where players find help and the legal pages, and where their feedback goes.
#include "engine/core/Fields.h"

#include <string>

struct SupportLinks {
    std::string help, feedback, mail, privacy, terms; // feedback is the address of a form
    FIELDS(help, feedback, mail, privacy, terms)
};
const SupportLinks& ReadSupportLinks();      // from the settings file
std::string WriteFeedbackAddress();          // a mailto: link with the player and the device in its text
void FollowLink(const std::string& address); // web or mail; also says where it leads, for a device that opens none
