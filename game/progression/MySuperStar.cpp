#include "MySuperStar.h"

#include "MiscDataManager.h"
#include "game/backend/BackendDataManager.h"
#include "game/progression/CharacterManager.h"

#include <algorithm>

namespace {

CharacterManager& Roster() { return CharacterManager::Instance(); }

// Whether the player has what an upgrade needs: amounts in the order of the ids.
bool HasAll(const std::vector<std::string>& ids, std::initializer_list<int> needed) {
    return ids.size() >= needed.size() &&
           std::equal(needed.begin(), needed.end(), ids.begin(),
                      [](int units, const std::string& id) { return BackendDataManager::GetCurrency(id) >= units; });
}

std::string PlayerId() {
    const auto* backend = BackendDataManager::instance.Get();
    return backend ? backend->playerProfileData.data.id : "";
}

template <class T>
std::optional<T> CopyOf(const T* found) {
    return found ? std::optional<T>(*found) : std::nullopt;
}

} // namespace

MySuperStarStats::MySuperStarStats(const SuperStarStats* a_details) {
    static constexpr SuperStarStats ones{1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1};
    const SuperStarStats& stats = a_details ? *a_details : ones;
    m_critical_chance = stats.critical_chance;
    m_reversal_chance = stats.reversal_chance;
    m_agility = stats.agility;
    m_punch_speed = stats.punch_speed;
    m_kick_speed = stats.kick_speed;
    m_critical_increase_percentage = stats.critical_increase_percentage;
    m_kick_damage = stats.kick_damage;
    m_armor_penetration = stats.armor_penetration;
    m_punch_damage = stats.punch_damage;
    m_armor = stats.armor;
    m_health = stats.health;
    m_critical_damage = stats.critical_damage;
    m_damage = stats.damage;
    m_health_regen_val = stats.health_regen_val;
}

void MyAbility::BuildMyAbility(const MySuperStar& a_superStar, const std::string& a_abilityId) {
    *this = MyAbility{};
    m_superStar = &a_superStar;
    m_abilityId = a_abilityId;
    const MySuperStarAbility* held = a_superStar.GetCurrentAbility(a_abilityId);
    m_level = held ? held->m_level : 1;
    m_currentGameLevel = CopyOf(Roster().GetGameAbilityLevel(a_abilityId, m_level));
    m_nextGameLevel = CopyOf(Roster().GetGameAbilityLevel(a_abilityId, m_level + 1));
    m_maxAbilityLevelForQuality =
        CopyOf(Roster().GetMaxAbilityLevelForQuality(a_abilityId, a_superStar.m_quality_level));

    const MySuperStarGroup* group = Roster().GetSuperStarGroup(a_superStar.m_characterShortName);
    const SuperStarGroupAbility* ability = group ? group->GetAbility(a_abilityId) : nullptr;
    if (!ability) return;
    m_ability_name = ability->m_ability_name;
    m_ability_desc = ability->m_ability_desc;
    m_hypeToActivate = ability->m_hypeToActivate;
    if (const auto* level = ability->GetLevel(m_level)) m_currentStats = level->m_stats;
    if (const auto* level = ability->GetLevel(m_level + 1)) m_nextStats = level->m_stats;
}

const GroupAbilityStats* MyAbility::GetAbilityStatByName(std::string_view a_name) const {
    const auto it = std::ranges::find(m_currentStats, a_name, &GroupAbilityStats::m_stat_name);
    return it == m_currentStats.end() ? nullptr : &*it;
}

MySuperStar::MySuperStar(const MySuperStar& a_superStar, const SuperStarDetails& a_selectedChar) {
    m_myStats = MySuperStarStats(a_selectedChar.stats ? &*a_selectedChar.stats : nullptr);
    m_user_id = PlayerId();
    m_isEnabled = a_superStar.m_isEnabled;
    m_characterShortName = a_superStar.m_characterShortName;
    m_characterId = a_superStar.m_characterId;
    m_characterClass = a_superStar.m_characterClass;
    m_displayName = a_superStar.m_displayName;
    m_imagUrl = a_superStar.m_imagUrl;
    m_item_code = a_superStar.m_item_code;
    m_starLevel = a_superStar.m_starLevel;
    m_min_quality = a_superStar.m_min_quality;
    m_max_quality = a_superStar.m_max_quality;
    m_bikeType = a_superStar.m_bikeType;
    m_maxStamina = a_superStar.m_maxStamina;
    m_enhancer_cost_multiplier = a_superStar.m_enhancer_cost_multiplier;
    m_isMale = a_superStar.m_isMale;
    m_maxBikeHealth = a_superStar.m_maxBikeHealth;
    m_units = a_selectedChar.units;
    m_xp = a_selectedChar.xp;
    m_quality_level = a_selectedChar.quality_level;
    m_training_level = a_selectedChar.training_level;
    m_inventory_type = a_selectedChar.inventory_type;
    m_stamina = a_selectedChar.stamina;
    m_upgradeHealth = a_selectedChar.upgrade_health;
    m_abilityNames = a_superStar.m_abilityNames;
    SetAbilities(&a_selectedChar);
}

void MySuperStar::SetAbilities(const SuperStarDetails* a_details) {
    m_abilities.clear();
    for (const std::string& id : m_abilityNames) {
        const Ability* held = a_details ? a_details->GetAbilityById(id) : nullptr;
        m_abilities.push_back({id, held ? held->level : 1});
    }
}

// The star's multiplier is added to the star level, not multiplied with it.
int MySuperStar::GetPowerAt(int a_trainingLevel) const {
    const MiscDataManager& misc = MiscDataManager::Instance();
    int power = (m_starLevel + misc.GetPowerRatingMultipliyer("star_level")) * a_trainingLevel *
                misc.GetPowerRatingMultipliyer("training_level");
    for (const MySuperStarAbility& ability : m_abilities)
        power += ability.m_level * misc.GetPowerRatingMultipliyer(ability.m_id);
    return power;
}

int MySuperStar::GetBikeCurrentActualHealth() const {
    return std::clamp(m_upgradeHealth * m_maxBikeHealth / 100, 0, std::max(0, m_maxBikeHealth));
}

int MySuperStar::ConvertBikeHealthToPercentValue(int a_val) const {
    return m_maxBikeHealth > 0 ? std::clamp(a_val * 100 / m_maxBikeHealth, 0, 100) : 0;
}

const MySuperStarAbility* MySuperStar::GetCurrentAbility(std::string_view a_abilityId) const {
    const auto it = std::ranges::find(m_abilities, a_abilityId, &MySuperStarAbility::m_id);
    return it == m_abilities.end() ? nullptr : &*it;
}

const MyAbility& MySuperStar::GetMyAbility(const std::string& a_abilityId) {
    m_myAbility.BuildMyAbility(*this, a_abilityId);
    return m_myAbility;
}

bool MySuperStar::IsUpgradePossible() const {
    return IsAbilityUpgradePossible() || IsTrainingUpgradePossible() || IsQualityUpgradePossible();
}

bool MySuperStar::IsAbilityUpgradePossible() const {
    return std::ranges::any_of(m_abilityNames, [this](const std::string& id) { return IsAbilityUpgradePossible(id); });
}

bool MySuperStar::IsAbilityUpgradePossible(const std::string& a_abilityId) const {
    const MySuperStarAbility* held = GetCurrentAbility(a_abilityId);
    const GameAbilityLevel* next = Roster().GetGameAbilityLevel(a_abilityId, (held ? held->m_level : 1) + 1);
    const MySuperStarGroup* group = Roster().GetSuperStarGroup(m_characterShortName);
    if (!next || !group || m_quality_level < next->m_minimum_quality_level) return false;
    return HasAll(group->m_allowedAbilityMetals,
                  {next->m_common_metals, next->m_class_metals, next->m_superstar_metals});
}

// The cards must be worth more than the missing experience.
bool MySuperStar::IsTrainingUpgradePossible() const {
    const TrainingManager& training = Roster().m_trainingManager;
    const TrainingLevelConfig* next = training.GetNextValidTrainingLevel(*this);
    const MySuperStarGroup* group = Roster().GetSuperStarGroup(m_characterShortName);
    if (!next || !group) return false;
    int inCards = 0;
    for (const std::string& id : group->m_allowedTrainingCards)
        if (const TrainingCards* card = training.GetTrainingCardForType(id))
            inCards += BackendDataManager::GetCurrency(id) * card->m_card_xp;
    return next->m_xp - m_xp < inCards;
}

// False while training is possible: that comes first.
bool MySuperStar::IsQualityUpgradePossible() const {
    if (m_quality_level >= m_max_quality || IsTrainingUpgradePossible()) return false;
    const QualityConfig* next = Roster().m_qualityManager.GetNextQualityConfig(*this);
    const MySuperStarGroup* group = Roster().GetSuperStarGroup(m_characterShortName);
    if (!next || !group) return false;
    return HasAll(group->m_allowedEnhancers,
                  {next->m_common_enhancers, next->m_superstar_enhancers, next->m_class_enhancers});
}

bool MySuperStar::IsAbilityAtItsBest(const std::string& a_abilityId) const {
    const MySuperStarAbility* held = GetCurrentAbility(a_abilityId);
    const GameAbilityLevel* best = Roster().m_gameAbility.GetHighestOpenLevel(a_abilityId, m_max_quality);
    return !best || (held ? held->m_level : 1) >= best->m_level;
}

bool MySuperStar::IsAtItsBest() const {
    const TrainingLevelConfig* last = Roster().m_trainingManager.GetMaxTrainingLevel(*this);
    return m_quality_level >= m_max_quality && (!last || m_training_level >= last->m_level) &&
           std::ranges::all_of(m_abilityNames, [this](const std::string& id) { return IsAbilityAtItsBest(id); });
}
