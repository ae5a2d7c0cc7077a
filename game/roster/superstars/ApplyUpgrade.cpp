/*
 * Notes a superstar's values and then hands the changes from the backend's reply to GameManager.
 * The order matters: once the changes are applied, the earlier values and balances can no longer
 * be read. Without a GameManager only the notes are taken.
 */
#include "ApplyUpgrade.h"

#include "game/backend/BackendDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/records/DataUpdatedResponse.h"
#include "game/shell/GameManager.h"

namespace {

void Remember(const MySuperStar& star, CharacterManager& roster) {
    const MySuperStarStats& stats = star.m_myStats;
    const int power = star.GetCurrentPower();
    // Both records are written each time, as nothing here tells which kind of upgrade took place.
    roster.LastTrainingLevelComponet = {.TrainingLevel = star.m_training_level,
                                        .Health = stats.m_health,
                                        .Damage = stats.m_damage,
                                        .Armor = stats.m_armor,
                                        .Penetration = stats.m_armor_penetration,
                                        .Power = power,
                                        .criticalDamage = stats.m_critical_damage};
    const MySuperStarGroup* group = roster.GetSuperStarGroup(star.m_characterShortName);
    // Joins an enhancer's id and the balance before the wallet is updated: with 12 held, the id is
    // followed by "_12". Without a group, or if the group has no such place, the text is empty.
    const auto held = [group](std::size_t place) {
        if (!group || place >= group->m_allowedEnhancers.size()) return std::string();
        const std::string& id = group->m_allowedEnhancers[place];
        return id + '_' + std::to_string(BackendDataManager::GetCurrency(id));
    };
    // May be null if the quality has no training level set; the superstar's own level then stands
    // in as the limit.
    const TrainingLevelConfig* most = roster.m_trainingManager.GetMaxConfigForQuality(star.m_quality_level);
    roster.LastQualityLevelComponet = {.MaxTrainingLevel = most ? most->m_level : star.m_training_level,
                                       .QualityLevel = star.m_quality_level,
                                       .CriticleDamage = stats.m_critical_damage,
                                       .Power = power,
                                       .requiredCommon = held(EnhancerPlace::Common),
                                       .requiredClass = held(EnhancerPlace::Class),
                                       .requiredCharacter = held(EnhancerPlace::Superstar)};
}

} // namespace

void ApplyUpgrade(const MySuperStar& star, const ApiResponse::DataUpdatedResponse& changed) {
    Remember(star, CharacterManager::Instance());
    if (!GameManager::instance) return;
    GameManager::instance->ApplyItems(changed);
    GameManager::instance->ApplyWallet(changed);
}
