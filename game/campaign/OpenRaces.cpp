// Which acts, chapters and races are open, and how the map shows them, by the player's progression.
#include "CampaignManager.h"

#include <algorithm>

using Status = eCampaighRaceStstus;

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

// Races of a difficulty open once the one before it is completed.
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

// The order matters: the race that was won last shows as completed, and those after it as open even if they were won
// before.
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

// After the last race the map starts over.
void CampaignChapterData::UnlockNextRace(std::vector<CampaignRaceData>& races, const CampaignRaceData& won) {
    for (const int id : won.m_proceedingRaces)
        if (CampaignRaceData* next = FindRaceById(races, id)) next->m_currentStatus = Status::ACTIVE;
    if (won.m_proceedingRaces.empty() && won.m_isLastNode) races.front().m_currentStatus = Status::ACTIVE;
}
