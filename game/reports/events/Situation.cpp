/*
 * Describes where the player stands, as text for the event files: the race, the league and the
 * season. It only reads the managers' current selection and stores nothing, so the same call can
 * give another answer once the selection changes. HasRace and GetCampaignRace check the pointers
 * that the writing functions then follow.
 */
#include "Situation.h"

#include "Values.h"
#include "game/backend/BackendDataManager.h"
#include "game/campaign/CampaignManager.h"
#include "game/leagues/league/LeagueSystemManager.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/shell/FPS.h"
#include "game/shell/LocalizationUtility.h"

namespace {

// The writers below follow both pointers without asking again, so a race counts as set only when
// its type and its track are known.
bool HasRace() {
    const GamePlayDataManager& race = GamePlayDataManager::Instance();
    return race.m_currentRaceType && race.m_currentTrackData;
}

std::string WriteRaceWith(std::string (*write)(const std::string&)) {
    if (!HasRace()) return {};
    const GamePlayDataManager& race = GamePlayDataManager::Instance();
    const std::string common = Parts(race.m_selectedGameMode, write(race.m_currentRaceType->m_race_mode),
                                     write(race.m_currentTrackData->track_loc_name));
    // A result from GetCampaignRace also proves that the campaign, act and chapter are set, which
    // the lines below rely on. Only names pass through write; the mode and the difficulty stay as
    // they are in the translated text too.
    if (!GetCampaignRace()) return common;
    const CampaignManager& campaign = CampaignManager::Instance();
    return Parts(common, write(campaign.m_selectedCampaign->m_name), write(campaign.m_selectedAct->m_act_name),
                 write(campaign.m_selectedChapter->m_chapterName), campaign.m_selectedDifficultyType);
}

} // namespace

const CampaignRaceData* GetCampaignRace() {
    const CampaignManager& campaign = CampaignManager::Instance();
    const bool isChosen = campaign.m_selectedCampaign && campaign.m_selectedAct && campaign.m_selectedChapter;
    const bool isCampaign = GamePlayDataManager::Instance().m_selectedGameMode == GAME_MODE::eCAMPAIGN;
    // The pointer is borrowed from CampaignManager and must not be deleted or kept. It can still
    // be null in a campaign if no race is selected there.
    return HasRace() && isCampaign && isChosen ? campaign.m_selectedRace.get() : nullptr;
}

std::string WriteLeagueAndSeason() {
    return Parts(LeagueSystemManager::Instance().m_myLeagueTier.id, SeasonManager::Instance().m_seasonId);
}

std::string WriteRaceIds(bool hasFrameRate) {
    if (!HasRace()) return {};
    std::string ids = Parts(WriteLeagueAndSeason(), GamePlayDataManager::Instance().m_currentRaceType->m_id);
    // Must come before the campaign's race is added, as that fixes the order. The campaign's race
    // id is thus the fourth part without a frame rate and the fifth with one.
    if (hasFrameRate) ids = Parts(ids, FPS::FPS_VALUE);
    const CampaignRaceData* campaignRace = GetCampaignRace();
    return campaignRace ? Parts(ids, campaignRace->m_raceId) : ids;
}

std::string WriteRace() {
    return WriteRaceWith([](const std::string& key) { return key; });
}

std::string WriteTranslatedRace() {
    return WriteRaceWith([](const std::string& key) { return LocalizationUtility::GetTermValue(key); });
}

const FetchUsersSeasonProgressionData& GetSeasonProgress() {
    static const FetchUsersSeasonProgressionData none;
    const auto& data = BackendDataManager::instance;
    return data && data->usersSeasonProgression ? data->usersSeasonProgression->data : none;
}
