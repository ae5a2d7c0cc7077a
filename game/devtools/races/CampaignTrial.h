#pragma once
#include <string>

// Chooses a campaign race, such as "CHAPTER_1_1:hard:3", without the menus, to measure its difficulty. The player rides
// Korinna, untrained as in a new account, or trained like the opponents.
void ChooseCampaignTrial(const std::string& race, bool isTrained);
