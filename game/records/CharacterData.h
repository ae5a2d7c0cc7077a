#pragma once
// The superstar files as they were read.
#include "CharacterTables.h"
#include "CharacterUpgrade.h"

class CharacterData {
public:
    std::vector<NewMasterConfig::CharacterUpgradeData> m_characterDataList; // in the order in which they came
    NewMasterConfig::CharacterTranningUpgradeData m_characterTranningUpgrade;
    NewMasterConfig::CharacterQualityUpgradeData m_characterQualityUpgrade;
    NewMasterConfig::CharacterAbilityUpgradeData m_characterAbilityUpgrade;

    // Which files were read. The last flag is for all superstars.
    bool m_isDataProcessTraining = false;
    bool m_isDataProcessQuality = false;
    bool m_isDataProcessAbility = false;
    bool m_isDataProcessCharacter = false;
    bool IsAllProcessDone() const;

    // Every star edition. Built at the first call: ask once all files are in.
    const std::vector<std::shared_ptr<NewMasterConfig::Stars>>& GetAllSuperStars();
    const NewMasterConfig::Stars* FindCharacter(std::string_view a_characterId) const;
    const NewMasterConfig::Stars* FindCharacter(std::string_view a_characterId, std::string_view a_shortName) const;
    const NewMasterConfig::Quality_config* GetQualityConfig(int a_level) const;
    // An id without its last two parts: the short name of an edition.
    static std::string GetCharacterShortName(std::string_view a_value);

private:
    std::vector<std::shared_ptr<NewMasterConfig::Stars>> m_allSuperStarsList;
};
