#include "CampaignProgression.h"

CampaignDifficultyProgressionData& CampaignChapterProgressionData::GetDifficulty(eCampaignDifficulty difficulty) {
    return difficulty == eCampaignDifficulty::INSANE ? m_insane
           : difficulty == eCampaignDifficulty::HARD ? m_hard
                                                     : m_normal;
}

bool CampaignChapterProgressionData::IsDifficultyCompleted(eCampaignDifficulty difficulty) const {
    switch (difficulty) {
    case eCampaignDifficulty::NORMAL: return m_normal.m_isDifficultyCompleted;
    case eCampaignDifficulty::HARD: return m_hard.m_isDifficultyCompleted;
    case eCampaignDifficulty::INSANE: return m_insane.m_isDifficultyCompleted;
    default: return false;
    }
}
