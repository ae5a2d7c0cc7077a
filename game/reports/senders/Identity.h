#pragma once
// Whoever knows the id of an account or of its device can log in with it, so reports name them by a print of it. That
// of a player is the id by which the server's tables know him, too.
#include <string>

std::string ReportedPlayer(); // empty before the first login
const std::string& ReportedDevice();
