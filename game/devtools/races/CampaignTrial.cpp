#include "CampaignTrial.h"

#include "engine/storage/GameFile.h"
#include "engine/text/Text.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/progression/MySuperStar.h"
#include "game/records/CampaignData.h"

using namespace engine;

namespace {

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

// Korinna with the levels and the stats of another superstar.
std::shared_ptr<MySuperStar> TrainPlayer(SuperStarDetails like) {
    const auto known = CharacterManager::Instance().GetMySuperStar("KORINNA_STAR_" + std::to_string(like.star_level));
    const int level = like.abilities->front().level;
    like.abilities->clear();
    for (const std::string& id : known->m_abilityNames) like.abilities->push_back({id, level});
    return std::make_shared<MySuperStar>(*known, like);
}

} // namespace

void ChooseCampaignTrial(const std::string& name, bool isTrained) {
    const CampaignRaceData race = ReadRace(name), first = ReadRace("CHAPTER_1_1:normal:1");
    GamePlayDataManager& next = GamePlayDataManager::Instance();
    next.ConstructInGameDataForCampaign(race, TrainPlayer((isTrained ? race : first).opponents.front()));
    next.m_matchMakingData->m_allPlayers.front().m_username = "PLAYER";
}
