#include "CampaignData.h"

#include "engine/storage/Preferences.h"

#include <algorithm>

using engine::Preferences;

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

std::string CampaignData::GetLastPlayed_Act() const {
    return Preferences::Get().GetText("PrefKey_CampaignAct_" + m_campaign_id);
}

void CampaignData::SetLastPlayed_Act(const std::string& a_actId) const {
    Preferences::Get().SetText("PrefKey_CampaignAct_" + m_campaign_id, a_actId);
}
