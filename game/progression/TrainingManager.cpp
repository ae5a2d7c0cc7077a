#include "TrainingManager.h"

#include "MySuperStar.h"

void TrainingManager::PopulateTrainigCards(const std::vector<NewMasterConfig::Training_cards>& a_configList) {
    m_trainingCardsList.clear();
    for (const auto& card : a_configList)
        m_trainingCardsList.push_back(
            {card.training_card, card.card_xp, card.coin_cost, card.display_name, card.image_url});
}

void TrainingManager::PopulateTrainigConfigs(const std::vector<NewMasterConfig::Training_level_config>& a_configList) {
    m_trainingConfigList.clear();
    for (const auto& level : a_configList) m_trainingConfigList.push_back({level.level, level.min_quality, level.xp});
}

const TrainingCards* TrainingManager::GetTrainingCardForType(std::string_view a_cardType) const {
    const auto it = std::ranges::find(m_trainingCardsList, a_cardType, &TrainingCards::m_training_card);
    return it == m_trainingCardsList.end() ? nullptr : &*it;
}

const TrainingLevelConfig* TrainingManager::GetTrainingForLevel(int a_level) const {
    const auto it = std::ranges::find(m_trainingConfigList, a_level, &TrainingLevelConfig::m_level);
    return it == m_trainingConfigList.end() ? nullptr : &*it;
}

const TrainingLevelConfig* TrainingManager::GetNextTrainingLevel(const MySuperStar& a_superStar) const {
    return GetTrainingForLevel(a_superStar.m_training_level + 1);
}

const TrainingLevelConfig* TrainingManager::GetNextValidTrainingLevel(const MySuperStar& a_superStar) const {
    const TrainingLevelConfig* next = GetNextTrainingLevel(a_superStar);
    return next && a_superStar.m_quality_level >= next->m_min_quality ? next : nullptr;
}

const TrainingLevelConfig* TrainingManager::GetTrainingConfigForXp(const MySuperStar& a_superstar, int a_selectedXp,
                                                                   std::string& a_code,
                                                                   const TrainingLevelConfig*& a_breakConfig) const {
    a_code.clear();
    a_breakConfig = nullptr;
    if (a_selectedXp < 1) return nullptr;
    const TrainingLevelConfig* reached = nullptr;
    for (auto i = static_cast<std::size_t>(std::max(0, a_superstar.m_training_level)); i < m_trainingConfigList.size();
         ++i) {
        const TrainingLevelConfig& level = m_trainingConfigList[i];
        a_breakConfig = &level;
        if (a_superstar.m_quality_level < level.m_min_quality) a_code = "quality";
        else if (a_superstar.m_xp + a_selectedXp < level.m_xp) a_code = "xp";
        if (!a_code.empty()) break;
        reached = &level;
    }
    return reached;
}

const TrainingLevelConfig* TrainingManager::GetMaxTrainingLevel(const MySuperStar& a_superStar) const {
    const TrainingLevelConfig* highest = nullptr;
    for (const TrainingLevelConfig& level : m_trainingConfigList)
        if (level.m_min_quality <= a_superStar.m_max_quality && (!highest || level.m_level >= highest->m_level))
            highest = &level;
    return highest;
}

const TrainingLevelConfig* TrainingManager::GetMaxConfigForQuality(int a_qiality) const {
    const TrainingLevelConfig* highest = nullptr;
    for (const TrainingLevelConfig& level : m_trainingConfigList)
        if (level.m_min_quality == a_qiality && (!highest || level.m_level >= highest->m_level)) highest = &level;
    return highest;
}

const TrainingLevelConfig* TrainingManager::GetMinConfigForQuality(int a_qiality) const {
    const TrainingLevelConfig* lowest = nullptr;
    for (const TrainingLevelConfig& level : m_trainingConfigList)
        if (level.m_min_quality == a_qiality && (!lowest || level.m_level < lowest->m_level)) lowest = &level;
    return lowest;
}
