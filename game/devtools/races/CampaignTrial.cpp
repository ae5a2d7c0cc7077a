#include "CampaignTrial.h"

#include "engine/storage/GameFile.h"
#include "engine/text/Text.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/progression/MiscDataManager.h"
#include "game/progression/MySuperStar.h"
#include "game/records/CampaignData.h"
#include "game/records/CharacterUpgrade.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/Utilities.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr const char* Player = "KORINNA";

CampaignRaceData ReadRace(const std::string& name) {
    const std::vector<std::string> parts = SplitText(name, ':');
    const auto mode = parts.size() == 3 ? FromName<eCampaignDifficulty>(Upper(parts[1])) : std::nullopt;
    if (!mode) throw std::runtime_error("a campaign race is called CHAPTER_1_1:normal:1, not " + name);
    auto chapter = ReadGameFile<ApiResponse::CampaignChapterJson>("content/" + parts[0] + ".json").data;
    auto& races = chapter.GetRaces(*mode);
    const CampaignRaceData* race = CampaignChapterData::FindRaceById(races, ParseInt(parts[2]));
    if (!race) throw std::runtime_error("there is no race " + name);
    return *race;
}

std::string ShortName(const SuperStarDetails& details) {
    return details.item_id.substr(0, details.item_id.rfind("_STAR_"));
}

MatchedPlayersData Hire(const std::string& shortName, const SuperStarDetails& details, int difficulty) {
    const auto file = ReadGameFile<NewMasterConfig::CharacterUpgrade>("content/" + Lower(shortName) + ".json");
    const NewMasterConfig::StarsData& edition = file.data.stars.front()->data;
    MySuperStar known;
    known.m_characterShortName = known.m_displayName = shortName;
    known.m_characterClass = edition.character_class;
    known.m_maxBikeHealth = edition.max_bike_health;
    known.m_abilityNames = edition.abilities;
    known.m_starLevel = details.star_level;
    return {.m_superStar = std::make_shared<MySuperStar>(known, details),
            .m_id = shortName,
            .m_username = LocalizationUtility::GetTermValue(shortName),
            .m_aiDifficulty = difficulty};
}

} // namespace

void ChooseCampaignTrial(const std::string& name, bool isTrained) {
    const CampaignRaceData race = ReadRace(name), first = ReadRace("CHAPTER_1_1:normal:1");
    GamePlayDataManager& next = GamePlayDataManager::Instance();
    next.ConstructInGameDataForCampaign(race, nullptr);
    auto& racers = next.m_matchMakingData->m_allPlayers; // still without opponents, as there is no roster
    const SuperStarDetails& strength = (isTrained ? race : first).opponents.front();
    racers = {Hire(Player, strength, race.m_aiDifficulty)};
    for (const SuperStarDetails& opponent : race.opponents)
        racers.push_back(Hire(ShortName(opponent), opponent, race.m_aiDifficulty));
    racers.front().m_username = "PLAYER";
    MiscDataManager::Instance().PopulateData(
        ReadGameFile<ApiResponse::JsonMiscData>("content/miscellaneous.json").data);
    racers.front().m_aiDifficulty = next.FindCampaignDifficulty(race.m_aiDifficulty);
}
