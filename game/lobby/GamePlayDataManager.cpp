#include "GamePlayDataManager.h"

#include "game/backend/BackendDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/records/CampaignData.h"
#include "game/shell/GameManager.h"
#include "game/shell/Utilities.h"

#include <algorithm>

void GamePlayDataManager::SetCurrentTrackData(const TrackData& track) {
    m_currentTrackData = std::make_shared<const TrackData>(track);
    m_raceModeConfigData = track.race_mode_config;
    m_selectedScene = Utilities::GetSceneForTrackNames(track.track_name);
}

void GamePlayDataManager::PopulateNewMatchmakingData(const std::vector<JsonMatchMakingApi::MatchData>& racers) {
    m_matchMakingData = std::make_shared<MatchMakingData>();
    m_matchMakingData->PoupulateData(racers);
}

void GamePlayDataManager::ConstructFTUEData(const std::vector<JsonMatchMakingApi::MatchData>& racers) {
    m_selectedScene = eScenes::Arena2;
    m_selectedRaceMode = RACE_MODE::eFTUE;
    m_selectedGameMode = GAME_MODE::eRANKED;
    PopulateNewMatchmakingData(racers);
    if (!m_matchMakingData->m_allPlayers.empty())
        GameManager::instance->currentSelectedCharId =
            m_matchMakingData->m_allPlayers.front().m_superStar->m_characterId;
}

// How hard the opponents ride: a level less for a superstar about as strong as the strongest of them, one more for one
// that is much weaker. So players notice an upgrade in the next race.
int GamePlayDataManager::FindCampaignDifficulty(int difficulty) const {
    constexpr float Strong = 0.9f, Weak = 0.7f;
    const auto& racers = m_matchMakingData->m_allPlayers;
    int strongest = 0;
    for (const MatchedPlayersData& racer : racers)
        if (&racer != &racers.front()) strongest = std::max(strongest, racer.m_superStar->GetCurrentPower());
    const auto& player = racers.front().m_superStar;
    if (!player || strongest == 0) return difficulty;
    const float strength = static_cast<float>(player->GetCurrentPower()) / static_cast<float>(strongest);
    return std::clamp(difficulty - (strength >= Strong) + (strength < Weak), 1, 5);
}

void GamePlayDataManager::ConstructInGameDataForCampaign(const CampaignRaceData& race,
                                                         std::shared_ptr<MySuperStar> player) {
    m_selectedGameMode = GAME_MODE::eCAMPAIGN;
    m_selectedRaceMode = Utilities::GetRaceMode(race.m_raceMode);

    m_matchMakingData = std::make_shared<MatchMakingData>();
    auto& racers = m_matchMakingData->m_allPlayers;
    racers.push_back({.m_superStar = std::move(player), .m_aiDifficulty = race.m_aiDifficulty});
    if (const auto& data = BackendDataManager::instance) {
        const PlayerProfileAPIData& profile = data->playerProfileData.data;
        racers.front().m_id = profile.id;
        racers.front().m_username = profile.username;
        racers.front().m_current_level = profile.scores.LEVEL;
    }
    for (const SuperStarDetails& opponent : race.opponents)
        if (const auto known = CharacterManager::Instance().GetMySuperStar(opponent.item_id))
            racers.push_back({.m_superStar = std::make_shared<MySuperStar>(*known, opponent),
                              .m_is_bot = true,
                              .m_aiDifficulty = race.m_aiDifficulty});
    racers.front().m_aiDifficulty = FindCampaignDifficulty(race.m_aiDifficulty); // the player's counts for all

    TrackData track = race.m_trackDetails;
    track.race_mode_config.trackType = track.track_type;
    auto type = std::make_shared<RaceTypeData>();
    type->m_id = std::to_string(race.m_raceId);
    type->m_name = race.m_raceName;
    type->m_race_type = race.m_raceType;
    type->m_race_mode = race.m_raceMode;
    type->m_order_priority = 1;
    type->m_img_url = race.m_raceImg;
    type->m_number_of_players = race.m_totalOpponents + 1;
    type->m_tracks = {track};
    m_currentRaceType = std::move(type);
    SetCurrentTrackData(track);
}

void GamePlayDataManager::OnRaceStart() const {
    if (!GameManager::instance) return;
    const auto racing = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    if (racing) GameManager::instance->bikeHealthOnGameStart = racing->m_upgradeHealth;
}

void GamePlayDataManager::OnRaceEnd(std::function<void()> NormalMode, std::function<void()> CampaignMode,
                                    std::function<void(int)> OnFailed, int playerHealthDeductVal, bool isWin) const {
    bool isSent = false; // a race that is only tried out is not sent
    if (m_selectedGameMode == GAME_MODE::eCAMPAIGN)
        OnCampaignRaceEnd.Raise({isWin, playerHealthDeductVal, CampaignMode, OnFailed}, isSent);
    if (!isSent && NormalMode) NormalMode();
}

bool GamePlayDataManager::GetWinStatus(int rank) const {
    if (m_selectedGameMode == GAME_MODE::eCAMPAIGN) return rank == 1;
    switch (m_selectedRaceMode) {
    case RACE_MODE::eRACING_BRAWL:
    case RACE_MODE::eVAULT_RUN:
    case RACE_MODE::eFTUE_2: return rank < 4;
    case RACE_MODE::eRAPTURE_RAMPAGE:
    case RACE_MODE::eLAST_MAN_STANDING: return rank < 2;
    case RACE_MODE::eFTUE: return true;
    default: return false;
    }
}
