#include "MasterConfig.h"

#include "engine/core/Table.h"

namespace NewMasterConfig {

namespace {
struct VersionReader {
    engine::Table<int> m_versions;
    void operator()(const char*, const Config&) {}
    void operator()(const char* key, const auto& entry) { m_versions[key] = entry.version; }
};

engine::Table<int> VersionsOf(const MasterConfigData& data) {
    VersionReader reader;
    MasterConfigData::VisitFields(reader, data);
    return std::move(reader.m_versions);
}
} // namespace

void MasterConfig::CompareLocalData(const MasterConfig& a_masterConfig) {
    if (!data || !a_masterConfig.data) return;
    const auto fresh = VersionsOf(*data), held = VersionsOf(*a_masterConfig.data);
    auto compare = [&](const char* key, bool& isChanged) {
        const int* version = fresh.Find(key);
        // Without a version nobody can tell: it counts as changed. The "config" section has none.
        isChanged = !version || *version < 0 || *version != held.At(key);
    };
    MasterConfigDataFlags::VisitFields(compare, m_downloadStatusFlags);
}

int MasterConfig::GetFileVersion(eConfigFile a_configFile) const {
    if (!data) return 1;
    switch (a_configFile) {
    case eConfigFile::eCharacterQuality: return data->CHARACTER_QUALITY.version;
    case eConfigFile::eCharacterData: return data->CHARACTERS.version;
    case eConfigFile::eCharacterTrainingData: return data->CHARACTER_TRAINING.version;
    case eConfigFile::eCharacterAbilityData: return data->CHARACTER_ABILITY.version;
    case eConfigFile::eSeasonInfo: return data->season.version;
    case eConfigFile::eStaminaPackData: return data->STAMINA.version;
    case eConfigFile::eGameCategoryData: return data->INVENTORY.version;
    case eConfigFile::eRaceData: return data->RACE_DETAILS.version;
    case eConfigFile::eMiscData: return data->MISCELLANEOUS.version;
    case eConfigFile::eRecommendedPowerData: return data->RECOMMENDED_PW.version;
    case eConfigFile::ePlayerLevelProgression: return data->level_progression.version;
    case eConfigFile::eCurrencyData: return data->CURRENCIES.version;
    case eConfigFile::eBikeRepairData: return data->BIKE_REPAIR.version;
    case eConfigFile::eCampaignData: return data->CAMPAIGN.version;
    case eConfigFile::eCampaignChapterData: return data->CHAPTERS.version;
    case eConfigFile::eRaceModeCoreRuleData: return data->RACE_MODE_CORE_RULE_CONFIG.version;
    default: return 1;
    }
}

std::vector<std::string> MasterConfig::GetDownloadingNames() const {
    return {GetTrainingFileName(), GetQualityFileName(), GetAbilityFileName(), GetCharacterFileName()};
}

} // namespace NewMasterConfig
