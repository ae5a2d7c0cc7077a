#pragma once
// Whoever knows the id of an account or of its device can log in with it, so reports carry a fingerprint of it. A
// player's is his PublicId, as in the server's tables.
#include <string>

std::string ReportedPlayer(); // empty before the first login
const std::string& ReportedDevice();
