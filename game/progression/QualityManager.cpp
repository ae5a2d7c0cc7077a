#include "QualityManager.h"

#include "MySuperStar.h"

#include <algorithm>

void QualityManager::PopulateData(const NewMasterConfig::CharacterQualityUpgradeData& a_data) {
    m_qualityConfigList.clear();
    for (const auto& level : a_data.quality_config)
        m_qualityConfigList.push_back({level.level, level.code, level.required_training_level, level.common_enhancers,
                                       level.class_enhancers, level.superstar_enhancers, level.base_coin_cost});
}

const QualityConfig* QualityManager::GetQualityForLevel(int a_level) const {
    const auto it = std::ranges::find(m_qualityConfigList, a_level, &QualityConfig::m_level);
    return it == m_qualityConfigList.end() ? nullptr : &*it;
}

const QualityConfig* QualityManager::GetNextQualityConfig(const MySuperStar& a_superStar) const {
    return GetQualityForLevel(a_superStar.m_quality_level + 1);
}

const QualityConfig* QualityManager::CanUpgrade(const MySuperStar& a_superStar) const {
    const QualityConfig* next = GetNextQualityConfig(a_superStar);
    return next && a_superStar.m_training_level >= next->m_required_training_level ? next : nullptr;
}
