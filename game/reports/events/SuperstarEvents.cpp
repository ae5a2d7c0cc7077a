/*
 * Reports what happens to superstars and their bikes: unlocks, the roster, upgrades, stamina,
 * repairs and the player's level rewards. The upgrade events compare two moments, so they take the
 * old values as a separate argument and read the new ones from the superstar itself, which must
 * already be upgraded by then. Configurations and groups come from CharacterManager, and balances
 * from BackendDataManager as they are at the call. Lookups that find nothing are replaced by
 * default records or empty text, so an event is sent with gaps instead of being dropped.
 */
#include "Situation.h"
#include "Values.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/progression/StaminaDataManager.h"
#include "game/shell/LocalizationUtility.h"

#include <cstdlib>

using OzyX::AnalyticsHandler::EventType;

namespace {

// An unknown level gives a default record instead of null, so the upgrade event can read its
// fields without a check. The result is a reference and isn't owned by the caller.
const QualityConfig& GetQuality(int level) {
    static const QualityConfig none;
    const QualityConfig* quality = CharacterManager::Instance().m_qualityManager.GetQualityForLevel(level);
    return quality ? *quality : none;
}

const MySuperStarGroup& GetGroup(const MySuperStar& star) {
    static const MySuperStarGroup none;
    const MySuperStarGroup* group = CharacterManager::Instance().GetSuperStarGroup(star.m_characterShortName);
    return group ? *group : none;
}

// Groups may list fewer ids than an event has room for, so a place beyond the end gives empty text
// instead of reading out of range.
std::string Get(const std::vector<std::string>& ids, std::size_t place) { return place < ids.size() ? ids[place] : ""; }

std::string WriteEnhancer(const MySuperStar& star, std::size_t place, int needed) {
    // Gives the enhancer's id, the amount the player holds now and the amount needed. The place is
    // an index into the group's allowed enhancers, so the order of that list decides which
    // enhancer is reported.
    const std::string id = Get(GetGroup(star).m_allowedEnhancers, place);
    return Parts(id, BackendDataManager::GetCurrency(id), needed);
}

std::string WriteKits(const AnalyticsCommonData* spent) {
    std::string ids;
    if (spent)
        for (const GameItem& kit : spent->m_trainingKits) ids += kit.id + '|';
    return ids;
}

} // namespace

void AnalyticsHandlerHelper::Superstar_Unlock(const std::string& a_sourceName, const MySuperStar* a_superStar,
                                              bool a_liquidation, AnalyticsCommonData* commonData) {
    // The superstar may be null, which leaves position 3 empty. "Source" is sent only for a
    // liquidation.
    LogEvent(EventType::Superstar_Unlock,
             Numbered({{1, a_sourceName},
                       {3, a_superStar ? ShortSummary(*a_superStar) : ""},
                       {9, a_liquidation},
                       {11, a_liquidation ? "Source" : ""}}),
             commonData);
}

void AnalyticsHandlerHelper::Superstar_Roaster(bool a_upgraeClick, bool a_characterClick, bool a_stamina, bool a_isFind,
                                               const MySuperStar*, AnalyticsCommonData* commonData) {
    const CharacterManager& roster = CharacterManager::Instance();
    // The superstar described is the roster's own best one; the one passed in is ignored. An empty
    // result from GetMaxSuperStar leaves that value empty. The empty text further down holds the
    // fifth position, so that a_isFind stays in the sixth.
    const auto best = roster.GetMaxSuperStar();
    LogEvent(EventType::Superstar_Roaster,
             Values(Parts(a_upgraeClick, a_characterClick), a_stamina,
                    best ? Parts(best->m_item_code, best->m_starLevel, best->m_training_level, best->m_stamina) : "",
                    static_cast<int>(roster.OwnedSuperStars().size()), "", a_isFind),
             commonData);
}

// ---- Upgrades.

void AnalyticsHandlerHelper::Quality_Upgarde(const MySuperStar& a_superStar,
                                             const LastQualityLevelComponet& a_previousValues,
                                             AnalyticsCommonData* commonData) {
    // The superstar's level is already the new one here. Positions 6 and 7 show the step, for
    // example 3 and 4, with the first from the previous values. The amounts at 8 to 10 belong to
    // the new quality, while those at 2 come from the previous values.
    const QualityConfig& quality = GetQuality(a_superStar.m_quality_level);
    LogEvent(EventType::Quality_Upgarde,
             Numbered({{1, Parts(quality.m_code, GetQuality(a_superStar.m_max_quality).m_code)},
                       {2, Parts(a_previousValues.requiredCommon, a_previousValues.requiredClass,
                                 a_previousValues.requiredCharacter)},
                       {3, ShortSummary(a_superStar)},
                       {4, Parts(a_previousValues.Power, a_superStar.GetCurrentPower())},
                       {6, a_previousValues.QualityLevel},
                       {7, quality.m_level},
                       {8, WriteEnhancer(a_superStar, EnhancerPlace::Common, quality.m_common_enhancers)},
                       {9, WriteEnhancer(a_superStar, EnhancerPlace::Superstar, quality.m_superstar_enhancers)},
                       {10, WriteEnhancer(a_superStar, EnhancerPlace::Class, quality.m_class_enhancers)},
                       {11, "Sink"}}),
             commonData);
}

void AnalyticsHandlerHelper::Training_Kit_Upgrade(const MySuperStar& a_superStar,
                                                  const LastTrainingLevelComponet& a_previousValues,
                                                  const TrainingLevelConfig* a_trainingConfig, int a_totalXp,
                                                  AnalyticsCommonData* commonData) {
    const TrainingManager& ladder = CharacterManager::Instance().m_trainingManager;
    // No next level means that the superstar can't train further, and position 2 then begins with
    // true. The goal falls back to the current level's configuration, which may also be null, and
    // in that case the needed xp is sent as 0.
    const TrainingLevelConfig* next = ladder.GetNextValidTrainingLevel(a_superStar);
    const TrainingLevelConfig* goal = next ? next : ladder.GetTrainingForLevel(a_superStar.m_training_level);
    const bool isBest = a_superStar.m_quality_level == a_superStar.m_max_quality;
    // The null check comes first, so a true isShort also proves that the configuration exists, and
    // the next line may follow the pointer. With a total of 50, 20 xp on the superstar and 100
    // needed, missing is 30.
    const bool isShort = a_trainingConfig && a_totalXp < a_trainingConfig->m_xp;
    const int missing = isShort ? std::abs(a_totalXp + a_superStar.m_xp - a_trainingConfig->m_xp) : 0;
    const MySuperStarStats& now = a_superStar.m_myStats;
    // The kits come from the common record, so a null one leaves position 1 empty. Position 6
    // packs two pairs, health and critical damage, with a space between them. The bar in "FALSE|"
    // keeps two parts there, as in the case with a missing amount.
    LogEvent(EventType::Training_Kit_Upgrade,
             Numbered({{1, WriteKits(commonData)},
                       {2, Parts(!next, isBest ? Parts("true", a_superStar.m_quality_level) : "false")},
                       {3, ShortSummary(a_superStar)},
                       {4, Parts(a_previousValues.Power, a_superStar.GetCurrentPower())},
                       {5, Parts(a_superStar.m_xp, goal ? goal->m_xp : 0)},
                       {6, Parts(a_previousValues.Health, now.m_health) + ' ' +
                               Parts(a_previousValues.criticalDamage, now.m_critical_damage)},
                       {7, Parts(a_previousValues.Armor, now.m_armor)},
                       {8, Parts(a_previousValues.Penetration, now.m_armor_penetration)},
                       {9, isShort ? Parts("TRUE", missing) : "FALSE|"},
                       {11, "Sink"}}),
             commonData);
}

void AnalyticsHandlerHelper::Training_Kit_Upgrade_Details(const MySuperStar& a_superStar,
                                                          const LastTrainingLevelComponet&,
                                                          const std::vector<GameItem>& a_currencyUsed,
                                                          AnalyticsCommonData* commonData) {
    const std::vector<std::string>& cards = GetGroup(a_superStar).m_allowedTrainingCards;
    // The first three cards are reported together and the fourth by itself. A group with fewer
    // cards gives empty names for the rest.
    const std::string first = Parts(Get(cards, 0), Get(cards, 1), Get(cards, 2)), last = Get(cards, 3);
    const auto held = [&](std::size_t place) { return BackendDataManager::GetCurrency(Get(cards, place)); };
    const auto used = [&](std::size_t place) {
        // Counts the entries of that card in the list, so a card used twice must appear as two
        // entries. Any amount stored inside an entry isn't added up.
        return static_cast<int>(GetItemsOfType(a_currencyUsed, Get(cards, place)).size());
    };
    // The card names appear twice on purpose of order: first beside the amounts held, then beside
    // the amounts used. The values go by position, so each name must stay directly before its
    // numbers.
    LogEvent(EventType::Training_Kit_Upgrade_Details,
             Values(WriteKits(commonData), static_cast<int>(a_currencyUsed.size()), ShortSummary(a_superStar), first,
                    Parts(held(0), held(1), held(2)), last, held(3), first, Parts(used(0), used(1), used(2)), last,
                    used(3)),
             commonData);
}

void AnalyticsHandlerHelper::Ability_Upgrade(const MySuperStar& a_superStar, const MyAbility& a_ability,
                                             AnalyticsCommonData* commonData) {
    const auto& stats = a_ability.m_currentStats;
    // Expects the ability after its upgrade and takes the old level as one less, so level 5 is
    // sent as 4 and 5; a jump of several levels wouldn't show. Only the first stat is sent, and an
    // ability without stats leaves position 4 empty.
    LogEvent(EventType::Ability_Upgrade,
             Numbered({{1, Parts(a_superStar.m_item_code, a_ability.m_abilityId)},
                       {3, ShortSummary(a_superStar)},
                       {4, stats.empty() ? "" : Parts(stats.front().m_stat_name, stats.front().m_percent_inc)},
                       {5, Parts(a_ability.m_level - 1, a_ability.m_level)},
                       {11, "Sink"}}),
             commonData);
}

void AnalyticsHandlerHelper::Stamina_Refill(const MySuperStar& a_superStar, const StaminaData& a_stamina,
                                            AnalyticsCommonData* commonData) {
    LogEvent(EventType::Stamina_Refill,
             Values(a_superStar.m_item_code, a_stamina.m_item_code, a_stamina.m_refill_count), commonData);
}

void AnalyticsHandlerHelper::Upgrade_Screen_Details(const std::string& sourceName, AnalyticsCommonData* commonData) {
    LogEvent(EventType::Upgrade_Screen_Details, Values(sourceName), commonData);
}

void AnalyticsHandlerHelper::Superstar_Upgrade(AnalyticsCommonData* commonData) {
    LogEvent(EventType::Superstar_Upgrade, {}, commonData);
}

// ---- Bikes.

void AnalyticsHandlerHelper::Superstar_Bike_Status(const std::string& indicator_Percentage,
                                                   const std::string& screenName, const MySuperStar& a_superStar,
                                                   AnalyticsCommonData* commonData) {
    // The name is sent translated, so the same superstar appears under different names depending
    // on the player's language.
    LogEvent(EventType::Superstar_Bike_Status,
             Values(indicator_Percentage, screenName,
                    Parts(LocalizationUtility::GetTermValue(a_superStar.m_displayName), a_superStar.GetCurrentPower(),
                          a_superStar.m_starLevel, a_superStar.m_stamina)),
             commonData);
}

void AnalyticsHandlerHelper::Superstar_Bike_Repair(const std::string& repair_Type, const std::string& Currency_Name,
                                                   const std::string& quantity, const MySuperStar& a_superStar,
                                                   const std::string& initial_Percentages,
                                                   const std::string& max_Upgrade_percentage,
                                                   const std::string& bike_Type, const std::string& upgrade_After_Race,
                                                   const std::string& repair_Source, const std::string& repairCount,
                                                   const std::string&, AnalyticsCommonData* commonData) {
    // The choices compare exact texts, so callers must spell "Ingame", "Watch_Ad" and "Instant"
    // just so. A repair by ad leaves out the currency and its quantity, and only an instant one is
    // marked "Sink". The race is added only for repairs made during one, in the player's language,
    // and the last text argument isn't used.
    LogEvent(EventType::Superstar_Bike_Repair,
             Values(repair_Type, repair_Source == "Ingame" ? WriteTranslatedRace() : "", Summary(a_superStar),
                    initial_Percentages, max_Upgrade_percentage, bike_Type, upgrade_After_Race, repair_Source,
                    repair_Type == "Watch_Ad" ? "" : Parts(Currency_Name, quantity), repairCount,
                    repair_Type == "Instant" ? "Sink" : ""),
             commonData);
}

// ---- The player.

void AnalyticsHandlerHelper::Player_Levelup_Reward(bool a_levelUp, bool a_claimed, AnalyticsCommonData* commonData) {
    // The two flags are independent: the first tells of the level up and the second of the claim,
    // so one method can report either moment.
    LogEvent(EventType::Player_Levelup_Reward, Numbered({{1, a_levelUp}, {10, a_claimed}, {11, "Source"}}), commonData);
}
