#pragma once
#include <string>

// Chooses a race of the campaign without the menus, to measure how hard it is: "CHAPTER_1_1:hard:3". The player rides
// Korinna, as new as a new account has her or as well trained as the opponents are.
void ChooseCampaignTrial(const std::string& race, bool isTrained);
