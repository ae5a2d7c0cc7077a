#include "CampaignData.h"

#include "engine/storage/Preferences.h"
#include "game/campaign/CampaignManager.h"

#include <algorithm>

using engine::Preferences;

int CampaignChapterData::GetLastPlayed_Difficulty() const {
    return Preferences::Get().GetInt("PrefKey_CampaignDifficulty_" + m_chapterId);
}

void CampaignChapterData::SetLastPlayed_Difficulty(int a_difficulty) const {
    Preferences::Get().SetInt("PrefKey_CampaignDifficulty_" + m_chapterId, a_difficulty);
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
