#pragma once
#include <string>

// Reports a player's step into the campaign once for each installation; the preference remembers it.
void ReportFirstStep(const std::string& step, const std::string& preference);
