#include "RaceResultHeader.h"

#include "GamePlayDataManager.h"
#include "RaceFigures.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/backend/BackendDataManager.h"
#include "game/content/AssetDataManager.h"
#include "game/content/GameConfigHandler.h"
#include "game/presentation/looks/SuperstarPortrait.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/GameManager.h"

using namespace engine;

REGISTER_COMPONENT(RaceResultHeader)

namespace {

int GetLevel() { return BackendDataManager::instance ? BackendDataManager::instance->playerProfileData.data.scores.LEVEL : 0; }

// None while the table is not there.
const ProgressionData* FindLevel(int level) {
    const auto& config = GameStart::GameConfigHandler::Instance;
    if (!config || level < 1) return nullptr;
    const auto& levels = config->m_playerLevelData.data.progression_data;
    return static_cast<std::size_t>(level) > levels.size() ? nullptr : &levels[static_cast<std::size_t>(level) - 1];
}

} // namespace

void RaceResultHeader::Show(float experience) {
    const GamePlayDataManager& race = GamePlayDataManager::Instance();
    if (race.m_currentRaceType) m_title->SetTerm(race.m_currentRaceType->m_name);
    else m_title->SetText(GameManager::GetSelectedGameModeTitle(race.m_selectedRaceMode));
    m_track->SetTerm(race.m_currentTrackData ? race.m_currentTrackData->track_loc_name : "");
    AssetDataManager::SetSprite(*m_modeIcon, ToName(race.m_selectedRaceMode), TextureTypes::RaceModes, true);
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    m_profilePic->m_picture = star ? PortraitOf(star->m_characterShortName) : nullptr;
    m_level->SetText(std::to_string(GetLevel()));
    ShowExperience(experience);
}

void RaceResultHeader::ShowPlace(int place) {
    m_place->SetText(std::to_string(place));
    m_suffix->SetText(GetRankSuffix(place));
}

void RaceResultHeader::ShowExperience(float experience) {
    const ProgressionData* level = FindLevel(GetLevel());
    if (!level || level->max_score <= level->min_score) return;
    m_levelBar->m_fill = Clamp01((experience - static_cast<float>(level->min_score)) / static_cast<float>(level->max_score - level->min_score));
    m_experience->SetText(std::to_string(static_cast<int>(experience)) + " / " + std::to_string(level->max_score));
}
