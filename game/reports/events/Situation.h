#pragma once
// Values that several events share: the player's race, league and season.
#include <string>

struct CampaignRaceData;
struct FetchUsersSeasonProgressionData;

// ---- The race that comes next or has just ended. Empty without one.
// league|season|race type, and the campaign's race; the frame rate stands before the latter
std::string WriteRaceIds(bool hasFrameRate = false);
// mode|kind of race|track, and campaign|act|chapter|difficulty
std::string WriteRace();
std::string WriteTranslatedRace();         // as the player reads it
const CampaignRaceData* GetCampaignRace(); // none unless it is one of the campaign

std::string WriteLeagueAndSeason();
const FetchUsersSeasonProgressionData& GetSeasonProgress(); // empty until it has been loaded
