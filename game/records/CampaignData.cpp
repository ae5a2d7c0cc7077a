#include "CampaignData.h"

#include "engine/storage/Preferences.h"
#include "game/campaign/CampaignManager.h"

#include <algorithm>

using engine::Preferences;

using Status = eCampaighRaceStstus;

std::vector<CampaignRaceData>& CampaignChapterData::GetRaces(eCampaignDifficulty difficulty) {
    return difficulty == eCampaignDifficulty::INSANE ? m_insaneMode
           : difficulty == eCampaignDifficulty::HARD ? m_hardMode
                                                     : m_normal_mode;
}

CampaignRaceData* CampaignChapterData::FindFirstRace(std::vector<CampaignRaceData>& races) {
    return races.empty() ? nullptr : &races.front();
}

CampaignRaceData* CampaignChapterData::FindRaceById(std::vector<CampaignRaceData>& races, int id) {
    const auto found = std::ranges::find(races, id, &CampaignRaceData::m_raceId);
    return found == races.end() ? nullptr : &*found;
}

// A difficulty is looked at once the one before it is completed.
void CampaignChapterData::AssignRaceStatus() {
    if (const auto known = CampaignManager::Instance().GetProgression_Chapter(m_chapterId)) m_progression = known;
    if (!m_progression) {
        if (CampaignRaceData* first = FindFirstRace(m_normal_mode)) first->m_currentStatus = Status::ACTIVE;
        return;
    }
    AssignRaceStatus_Difficulty(m_normal_mode, m_progression->m_normal);
    if (m_progression->m_normal.m_isDifficultyCompleted) AssignRaceStatus_Difficulty(m_hardMode, m_progression->m_hard);
    if (m_progression->m_hard.m_isDifficultyCompleted)
        AssignRaceStatus_Difficulty(m_insaneMode, m_progression->m_insane);
}

// The order decides: the race that was won last shows as completed, and those behind it are open even if they were
// won before.
void CampaignChapterData::AssignRaceStatus_Difficulty(std::vector<CampaignRaceData>& races,
                                                      CampaignDifficultyProgressionData& progress) {
    for (CampaignRaceData& race : races) race.m_currentStatus = Status::NONE;
    progress.m_isDifficultyCompleted = false;
    for (CampaignRaceData& race : races) {
        race.m_actualStatus = Status::LOCKED;
        if (std::ranges::count(progress.completed_races, race.m_raceId) > 0) {
            race.m_actualStatus = Status::COMPLETED;
            if (race.m_currentStatus == Status::NONE) race.m_currentStatus = Status::COMPLETED;
            progress.m_isDifficultyCompleted |= race.m_isLastNode;
        }
        if (progress.last_won == race.m_raceId) {
            race.m_currentStatus = Status::COMPLETED;
            UnlockNextRace(races, race);
        }
        if (progress.last_won < 0 || progress.last_played < 0) races.front().m_currentStatus = Status::ACTIVE;
    }
}

// Behind the last race the map starts over.
void CampaignChapterData::UnlockNextRace(std::vector<CampaignRaceData>& races, const CampaignRaceData& won) {
    for (const int id : won.m_proceedingRaces)
        if (CampaignRaceData* next = FindRaceById(races, id)) next->m_currentStatus = Status::ACTIVE;
    if (won.m_proceedingRaces.empty() && won.m_isLastNode) races.front().m_currentStatus = Status::ACTIVE;
}

int CampaignChapterData::GetLastPlayed_Difficulty() const {
    return Preferences::Get().GetInt("PrefKey_CampaignDifficulty_" + m_chapterId);
}

void CampaignChapterData::SetLastPlayed_Difficulty(int a_difficulty) const {
    Preferences::Get().SetInt("PrefKey_CampaignDifficulty_" + m_chapterId, a_difficulty);
}

std::vector<std::pair<int, std::shared_ptr<CampaignChapterData>>> ActData::GetChapters() const {
    std::vector<std::pair<int, std::shared_ptr<CampaignChapterData>>> chapters;
    for (int number = 1; const std::string& id : m_chapters) {
        if (const auto* chapter = m_chapterDict.Find(id)) chapters.emplace_back(number, *chapter);
        ++number;
    }
    return chapters;
}

// The first chapter is open, and so is each that follows a completed one. A premium chapter does not hold up the next.
void ActData::AssignChapterStatus() {
    bool isNextOpen = false;
    for (const auto& [number, chapter] : GetChapters()) {
        chapter->m_isFirstChapter = number == 1;
        chapter->m_isLastChapter = number == static_cast<int>(m_chapters.size());
        const auto progress = CampaignManager::Instance().GetProgression_Chapter(chapter->m_chapterId);
        if (chapter->m_isFirstChapter || isNextOpen) chapter->m_isLocked = false;
        else if (!progress) chapter->m_isLocked = true;
        const bool isCompleted = progress && progress->m_isCompleted;
        isNextOpen = isCompleted || (isNextOpen && chapter->m_isPremium);
    }
}

std::string ActData::GetLastPlayed_Chapter() const {
    return Preferences::Get().GetText("PrefKey_CampaignChapter_" + m_act_id);
}

void ActData::SetLastPlayed_Chapter(const std::string& a_chapterId) const {
    Preferences::Get().SetText("PrefKey_CampaignChapter_" + m_act_id, a_chapterId);
}

ActData* CampaignData::GetActData(std::string_view a_actId) {
    const auto it = std::ranges::find(m_acts, a_actId, &ActData::m_act_id);
    return it == m_acts.end() ? nullptr : &*it;
}

// The first act is open, and so is each that follows a completed one.
void CampaignData::AssignActStatus() {
    bool isPreviousCompleted = false;
    for (ActData& act : m_acts) {
        if (&act == &m_acts.front()) act.m_isFirstAct = true, act.m_isLocked = false;
        if (&act == &m_acts.back()) act.m_isLastAct = true;
        const auto* progress = CampaignManager::Instance().GetProgression_Act(m_campaign_id, act.m_act_id);
        if (!progress && !act.m_isFirstAct) act.m_isLocked = true;
        if (isPreviousCompleted) act.m_isLocked = false;
        if (!progress && isPreviousCompleted) return;
        isPreviousCompleted = progress && progress->m_isActCompleted;
    }
}

std::string CampaignData::GetLastPlayed_Act() const {
    return Preferences::Get().GetText("PrefKey_CampaignAct_" + m_campaign_id);
}

void CampaignData::SetLastPlayed_Act(const std::string& a_actId) const {
    Preferences::Get().SetText("PrefKey_CampaignAct_" + m_campaign_id, a_actId);
}
