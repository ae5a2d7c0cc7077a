/*
 * Sets how strongly opponents go for the player. Each fixed step the player's progress and the
 * time without combat choose an aggressiveness level, and that level decides how many nearby bikes
 * are sent after him, which attitudes are rolled and how likely abilities are. Reports of hits
 * shorten the time without combat and so feed back into the next choice. The tutorial sets one
 * level by hand and runs only the targeting step, so nothing there replaces it. Progress comes in
 * from outside, by checkpoint or by time.
 */
#include "VehicleCombatManager.h"

#include "engine/core/Maths.h"
#include "game/combat/Character.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/shell/Utilities.h"
#include "game/vehicles/StepPart.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <array>

using namespace engine;

namespace {

constexpr float AbilityPause = 10;              // seconds after an ability on the player
constexpr float LeastPause = 5, MostPause = 10; // between two rolls of the attitudes
constexpr float NeverInTutorial = 100000;       // seconds

// Nobody goes for the player.
Aggressiveness MakePeaceful() {
    Aggressiveness level;
    // With a count of 0 the targeting loop sends nobody.
    level.m_numberOfAICanTarget = 0;
    level.m_lockStage = level.m_aiToAiLockStage = LOCK_STAGES::eNEUTRAL;
    level.m_lockStagePercentage = level.m_aiToAiLockStagePercentage = 0;
    level.m_reversalUsagePercentage = level.m_aiToAiReversalUsagePercentage = 0;
    level.m_abilityUsageDelayAfterClosedLock = 0;
    level.m_abilityUsagePercenetage = level.m_aiToAiAbilityUsagePercenetage = 0;
    return level;
}

// The favoured attitude by its percentage, else one of the two others.
LOCK_STAGES RollAttitude(LOCK_STAGES favoured, float percentage) {
    // The remainder is split evenly. With eEVADE favoured at 40 percent, a draw up to 40 gives
    // eEVADE, one below 70 eNEUTRAL and the rest eLOCKED.
    const float value = Random::Range(1.0f, 100.0f);
    if (value <= percentage) return favoured;
    std::array others{LOCK_STAGES::eEVADE, LOCK_STAGES::eNEUTRAL, LOCK_STAGES::eLOCKED};
    const auto place = std::ranges::find(others, favoured);
    // Moves the favoured attitude to the end, which leaves the two others at 0 and 1. It must be
    // one of the three listed, because the rotation starts at the place where it was found.
    std::rotate(place, place + 1, others.end());
    return others[value < percentage + (100 - percentage) / 2 ? 0 : 1];
}

// The first band that ends at or above the value; above the last one nothing changes.
template <class Band>
void ChooseBand(const std::vector<Band>& bands, float Band::* end, float value, Band& inForce) {
    // Needs the bands in ascending order. With ends at 25, 50 and 100, a value of 30 picks the
    // second; a value of 110 picks none and the band in force stays.
    const auto band = std::ranges::find_if(bands, [&](const Band& candidate) { return candidate.*end >= value; });
    if (band != bands.end()) inForce = *band;
}

} // namespace

// Members are initialised in the order of their declaration, so m_aggressivenessLevel must stay
// declared ahead of the lists copied from it.
VehicleCombatManager::VehicleCombatManager(AllVehicleManager& allVehicleManager)
    : m_allVehicleManager(allVehicleManager), m_aggressivenessLevel(allVehicleManager.m_sceneData->m_aggressionData),
      m_arrPlayerProgressAggresiveness(m_aggressivenessLevel->playerProgressAggressiveness),
      m_arrNocombatTimerAggresiveness(m_aggressivenessLevel->nocombatTimerAggressiveness),
      m_currentAggressiveness(MakePeaceful()) {
    // The rules are shared and constant, so copies are sorted. ChooseBand depends on this order;
    // of bands with equal ends, the one listed first in the data wins.
    std::ranges::stable_sort(m_arrPlayerProgressAggresiveness, {},
                             &PlayerProgressAggresiveness::m_playerProgressPercentage);
    std::ranges::stable_sort(m_arrNocombatTimerAggresiveness, {},
                             &NoCombatTimerAggresiveness::m_noCombatTimePercentage);
}

void VehicleCombatManager::InitializeCombatValuesForFTUE() {
    m_currentAggressiveness = MakePeaceful();
    // Up to ten of the nearest bikes may be sent after the player.
    m_currentAggressiveness.m_numberOfAICanTarget = 10;
    // The attitude in force is set along with the level, because the tutorial step doesn't roll
    // attitudes.
    m_currentAggressiveness.m_lockStage = m_currentAItoPlayerLockStage = LOCK_STAGES::eLOCKED;
    m_currentAggressiveness.m_lockStagePercentage = 100;
    m_currentAggressiveness.m_abilityUsageDelayAfterClosedLock = NeverInTutorial;
}

void VehicleCombatManager::FixedUpdateCombatManager() {
    // The cap keeps the idle share at 100 percent or less, and lets a few hits bring the timer
    // down even after a long quiet spell.
    m_noCombatTimer =
        std::min(m_noCombatTimer + m_allVehicleManager.m_stepTime, m_aggressivenessLevel->m_noCombatTimerMaxLimit);
    // The level comes first because the steps after it read it. Targeting comes before abilities,
    // which are only tried by bikes already told to target the player.
    UpdateAgressiveLevel();
    UpdateNearbyVehicleShouldTargetPlayer();
    UpdatePercentageValues();
    UpdateAItoPlayerAbilityEvent();
    UpdateCanCombat();
}

void VehicleCombatManager::FixedUpdateOnlyForFTUE() { UpdateNearbyVehicleShouldTargetPlayer(); }

void VehicleCombatManager::UpdateAgressiveLevel() {
    const auto& levels = m_aggressivenessLevel->aggressiveness;
    // Without levels the present one stays in force, which also avoids an index of -1 below.
    if (levels.empty()) return;
    const float longest = m_aggressivenessLevel->m_noCombatTimerMaxLimit;
    // 45 seconds out of 60 make 75 percent. A limit of 0 counts as fully idle instead of dividing
    // by zero.
    const float idle = longest > 0 ? m_noCombatTimer / longest * 100 : 100;
    ChooseBand(m_arrPlayerProgressAggresiveness, &PlayerProgressAggresiveness::m_playerProgressPercentage,
               m_playerProgressPercentage, m_playerProgressAggresiveness);
    ChooseBand(m_arrNocombatTimerAggresiveness, &NoCombatTimerAggresiveness::m_noCombatTimePercentage, idle,
               m_nocombatTimerAggresiveness);
    const int least = static_cast<int>(m_playerProgressAggresiveness.m_minAggressivenessLevel),
              most = static_cast<int>(m_playerProgressAggresiveness.m_maxAggressivenessLevel),
              expected = static_cast<int>(m_nocombatTimerAggresiveness.m_expectedAggressivenessLevel);
    // Progress limits what idleness asks for, and the minimum wins over the maximum. An expected 5
    // within 1 to 3 becomes 3, and with only three levels the last index, 2, is used.
    m_currentAggressiveLevelIndex =
        std::min(std::max(std::min(expected, most), least), static_cast<int>(levels.size()) - 1);
    m_currentAggressiveness = levels[static_cast<std::size_t>(m_currentAggressiveLevelIndex)];
}

// Sends the nearest bikes after the player, as many as the level allows. One that is busy with an ability on somebody
// else counts, but isn't sent.
void VehicleCombatManager::UpdateNearbyVehicleShouldTargetPlayer() {
    const Vehicle& player = *m_allVehicleManager.m_playerVehicle;
    auto& nearby = player.VEHICLE_UPDATER->m_nearbyAllVehicles;
    // Sorts the player's own list in place, so the new order is visible wherever that list is
    // read. Squared distances give the same order as real ones.
    std::ranges::stable_sort(nearby, {},
                             [&player](const Ref<Vehicle>& other) { return player.SquareDistanceTo(*other); });
    // The allowed number must not be negative, since the cast would turn it into a huge count.
    const auto count = std::min(nearby.size(), static_cast<std::size_t>(m_currentAggressiveness.m_numberOfAICanTarget));
    // The flag is only raised here; nothing in this class lowers it again.
    for (std::size_t i = 0; i < count; ++i)
        if (nearby[i]->m_playerCharacter->CanForceChangeTargetOnOnPlayer())
            nearby[i]->VEHICLE_UPDATER->m_shouldTargetPlayerVehicle = true;
}

void VehicleCombatManager::UpdatePercentageValues() {
    m_percentageUpdateTimer -= m_allVehicleManager.m_stepTime;
    // The timer starts at 0, so the first step rolls at once. Between rolls the attitudes stay as
    // they are, even if the level changes.
    if (m_percentageUpdateTimer > 0) return;
    m_percentageUpdateTimer = Random::Range(LeastPause, MostPause);
    const Aggressiveness& level = m_currentAggressiveness;
    m_currentAItoPlayerLockStage = RollAttitude(level.m_lockStage, level.m_lockStagePercentage);
    m_currentAItoAILockStage = RollAttitude(level.m_aiToAiLockStage, level.m_aiToAiLockStagePercentage);
}

void VehicleCombatManager::UpdateAItoPlayerAbilityEvent() {
    // No ability is tried during the pause, nor in the step in which it runs out.
    if (m_playerAbilityTakeCooldown > 0) {
        m_playerAbilityTakeCooldown -= m_allVehicleManager.m_stepTime;
        return;
    }
    const Vehicle& player = *m_allVehicleManager.m_playerVehicle;
    const float chance =
        PartOfStep(m_currentAggressiveness.m_abilityUsagePercenetage / 100, m_allVehicleManager.m_stepTime);
    const auto nearby = player.VEHICLE_UPDATER->m_nearbyAllVehicles; // a copy: an ability may remove bikes from it
    for (const auto& other : nearby) {
        const VehicleUpdater& hub = *other->VEHICLE_UPDATER;
        // A bike qualifies with a higher rank number than the player's, or at any rank once it is
        // within lock range.
        const bool isPlaced =
            hub.m_currentPosRank > player.VEHICLE_UPDATER->m_currentPosRank || hub.m_isInLockBoundRange;
        // The order of the tests matters: a random draw is spent only on bikes that qualify, and
        // the ability is started only when the draw succeeds. The pause begins only if it was
        // really performed.
        if (hub.m_shouldTargetPlayerVehicle && isPlaced && hub.m_targetedVehicleForLocking == &player &&
            Random::Value() < chance && other->m_playerCharacter->PerformAbilityOnPlayer())
            m_playerAbilityTakeCooldown = AbilityPause;
    }
}

void VehicleCombatManager::UpdateCanCombat() {
    const float longest = m_allVehicleManager.m_sceneData->sceneDataParameter.extraTimeAfterCompletionRace;
    const float last = m_aggressivenessLevel->m_disableCombatAfterPlayerProgressPercentage;
    const bool hasExtraTime = m_allVehicleManager.m_raceModeType == RACE_MODE_TYPES::eTIME_BASED && longest > 0;
    // Worked out anew each step, so combat can come back on. With 30 seconds of extra time and a
    // limit of 90, combat ends once the counter reaches 27; without extra time, progress has to
    // exceed the limit.
    DISABLE_COMBAT = hasExtraTime ? m_allVehicleManager.m_extraTimeAfterRaceComplition / longest * 100 >= last
                                  : m_playerProgressPercentage > last;
    // The global switch can turn combat off at any point of the race, but can't turn it back on
    // near the end.
    DISABLE_COMBAT = DISABLE_COMBAT || Utilities::m_disableCombat;
}

// Races by time report their time instead.
void VehicleCombatManager::UpdatePlayerProgressCompletePercentageCheckPoint() {
    const VehicleUpdater& player = *m_allVehicleManager.m_playerVehicle->VEHICLE_UPDATER;
    const RACE_MODE mode = m_allVehicleManager.m_sceneData->raceMode;
    // A negative lap count stands for no progress, and would make the sum below negative.
    if (player.m_currentLapCount < 0) {
        m_playerProgressPercentage = 0;
    } else if (mode != RACE_MODE::eVAULT_RUN && mode != RACE_MODE::eLAST_MAN_STANDING) {
        const int lap = m_allVehicleManager.m_totalCheckPoints, all = lap * m_allVehicleManager.m_totalLapCount;
        // The list index starts at 0, hence the 1. With 10 checkpoints and 3 laps, index 4 on lap
        // count 1 makes 15 of 30, or 50 percent.
        const int passed = player.m_currentCheckPoint->m_ingameListIndex + 1 + player.m_currentLapCount * lap;
        m_playerProgressPercentage = all > 0 ? static_cast<float>(passed) / static_cast<float>(all) * 100 : 0;
    }
    // Also called in the modes skipped above, where the percentage is unchanged.
    m_allVehicleManager.OnPlayerChangedProgressPercent();
}

void VehicleCombatManager::UpdatePlayerProgressCompletePercentageTime(float completedPercentage) {
    // Expects 0 to 100, the scale on which the bands and the combat limit are compared.
    m_playerProgressPercentage = completedPercentage;
    m_allVehicleManager.OnPlayerChangedProgressPercent();
}

// ---- What the riders report.

void VehicleCombatManager::CountCombat(const Vehicle& vehicle, float weight) {
    // Bikes other than the player's are ignored, so riders may report every hit. The weight is in
    // seconds: 40 idle seconds less a weight of 15 leave 25, and the timer stops at 0.
    if (&vehicle == m_allVehicleManager.m_playerVehicle) m_noCombatTimer = std::max(m_noCombatTimer - weight, 0.0f);
}

void VehicleCombatManager::PlayerTakenPunchOrKick(const Vehicle& targetVeh) {
    CountCombat(targetVeh, m_aggressivenessLevel->m_punchDamageIntakeWeightage);
}
void VehicleCombatManager::PlayerPerformedPunchOrKick(const Vehicle& sourceVehicle) {
    CountCombat(sourceVehicle, m_aggressivenessLevel->m_punchHitWeightage);
}
void VehicleCombatManager::PlayerTakenAbility(const Vehicle& targetVeh) {
    CountCombat(targetVeh, m_aggressivenessLevel->m_abilityDamageIntakeWeightage);
    // Restarts the pause whoever used the ability, so opponents don't follow up at once.
    if (&targetVeh == m_allVehicleManager.m_playerVehicle) m_playerAbilityTakeCooldown = AbilityPause;
}
void VehicleCombatManager::PlayerPerforrmedAbility(const Vehicle& sourceVehicle) {
    CountCombat(sourceVehicle, m_aggressivenessLevel->m_abilityHitWeightage);
}
void VehicleCombatManager::PlayerTakenReversal(const Vehicle& targetVeh) {
    CountCombat(targetVeh, m_aggressivenessLevel->m_reversalDamageIntakeWeightage);
}
void VehicleCombatManager::PlayerPerformedReversal(const Vehicle& sourceVehicle) {
    CountCombat(sourceVehicle, m_aggressivenessLevel->m_reversalHitWeightage);
}
