/*
 * Chooses a skill level from the bike's checkpoint gap, rolls what that level lets the rider do,
 * and passes the outcome on to the bike. UpdateAISkillSet drives this during a race: it takes the
 * bike's own level, lets UpdateSkillValue change it, and has ChangeAISkillSetValues fill
 * m_skillSetResults. The finish and the tutorial replace those results directly.
 * ApplyAISkillValues then copies path, turning and rubber banding to the bike, so it has to follow
 * each change of the results. Init must come first, because the other methods use m_vehicle
 * unchecked.
 */
#include "VehicleAISkillManager.h"

#include "AIGroup.h"
#include "SkillLevelScriptableObject.h"
#include "VehicleAIGroupManager.h"
#include "VehicleAI_InputManager.h"
#include "engine/core/Maths.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

using namespace engine;

namespace {

using Skill = VEHICLE_SKILL_TYPE;

// The draw starts at 1 and ends at 99, so 0 percent can't happen and 100 percent can't fail.
bool Happens(float percent) { return Random::Range(1.0f, 99.0f) < percent; }

// Percent: that a level stays, and if not, that it changes to the lower of the other two.
struct Change {
    // The second percentage applies only to the cases where the level didn't stay; it isn't a
    // share of the whole.
    float stays, falls;
    Skill lower, upper;
};

// Both forced levels have no rows of their own. Forced best lands in the default branch, and the
// caller turns forced worst into worst beforehand.
Change ChangeOf(Skill skill, bool isBehind, const SkillLevelScriptableObject& levels) {
    switch (skill) {
    case Skill::eWORST:
        return {isBehind ? levels.m_behindWorstToWorstPercentage : levels.m_aheadWorstToWorstPercentage,
                isBehind ? levels.m_behindWorstToMediumPercentage : levels.m_aheadWorstToMediumPercentage,
                Skill::eMEDIUM, Skill::eBEST};
    case Skill::eMEDIUM:
        return {isBehind ? levels.m_behindMediumToMediumPercentage : levels.m_aheadMediumToMediumPercentage,
                isBehind ? levels.m_behindMediumToWorstPercentage : levels.m_aheadMediumToWorstPercentage,
                Skill::eWORST, Skill::eBEST};
    default:
        return {isBehind ? levels.m_behindBestToBestPercentage : levels.m_aheadBestToBestPercentage,
                isBehind ? levels.m_behindBestToWorstPercentage : levels.m_aheadBestToWorstPercentage, Skill::eWORST,
                Skill::eMEDIUM};
    }
}

} // namespace

void VehicleAISkillManager::Init(Vehicle& vehicle, VEHICLE_SKILL_TYPE aiSkillSet) {
    m_vehicle = &vehicle;
    m_aiSkillSet = aiSkillSet;
    // Clears what an earlier race left. Nothing is rolled here, so the bike runs on default
    // results until the first roll.
    m_skillSetResults = {};
    ApplyAISkillValues();
}

void VehicleAISkillManager::UpdateAISkillSet() {
    const VehicleUpdater& hub = *m_vehicle->VEHICLE_UPDATER;
    const AllVehicleManager& race = hub.m_allVehicleManager;
    m_aiSkillSet = m_vehicle->m_vehicleSkill; // each roll starts from the bike's own level, not from the last roll's
    // Early in the race no dice are rolled: the group manager is called for this bike, and the
    // results already in force are applied again.
    if (race.m_raceTimer <= race.m_skillUpdateInitialTimer) {
        race.m_vehicleAIGroupManager->UpdateAISkillSetOnGroup(hub.m_aiGroup->m_groupNumber, *m_vehicle);
        return ApplyAISkillValues();
    }
    // Leaving here keeps the results set for a finished race from being rolled over.
    if (m_vehicle->m_vehicleCurrentState == VEHICLE_STATE::eRACECOMPLETE) return;
    m_aiSkillSet = UpdateSkillValue();
    ChangeAISkillSetValues();
}

VEHICLE_SKILL_TYPE VehicleAISkillManager::UpdateSkillValue() {
    const VehicleUpdater& hub = *m_vehicle->VEHICLE_UPDATER;
    const SkillLevelScriptableObject& levels = *hub.m_allVehicleManager.m_skillLevels;
    // The order matters: a manually set level beats the gap, and a gap at the limit beats the
    // dice. With a limit of 5, a gap of 5 forces the best level and -5 the worst.
    if (m_vehicle->m_manualSkillLevel) return m_vehicle->m_vehicleSkill;
    if (hub.m_groupCPdifference >= levels.m_cpDifferenceLimit) return Skill::eFORCED_BEST;
    if (hub.m_groupCPdifference <= -levels.m_cpDifferenceLimit) return Skill::eFORCED_WORST;
    const Skill present = m_aiSkillSet == Skill::eFORCED_WORST ? Skill::eWORST : m_aiSkillSet;
    // A gap of exactly 0 uses the percentages for bikes that are ahead.
    const Change change = ChangeOf(present, hub.m_groupCPdifference > 0, levels);
    // Two separate draws. With stays at 60 and falls at 25, the level holds in about 60 percent of
    // cases, drops in 10 and rises in 30. A forced level that stays remains forced.
    if (Random::Range(0.0f, 100.0f) <= change.stays) return m_aiSkillSet;
    return Random::Range(0.0f, 100.0f) < change.falls ? change.lower : change.upper;
}

void VehicleAISkillManager::ChangeAISkillSetValues() {
    const VehicleUpdater& hub = *m_vehicle->VEHICLE_UPDATER;
    const AISkillSet& skill = *hub.m_allVehicleManager.GetSkillSetValuesFor(m_aiSkillSet);
    SkillSetResults& results = m_skillSetResults;
    results.m_skillType = m_aiSkillSet;
    // The side-kick effect keeps a bike off the racing line whatever the roll says.
    const bool isOnLine = Happens(skill.m_racelineFollowPercent) && !hub.m_isSideKickEffect;
    results.m_pathfollowType = isOnLine ? PATH_FOLLOW_TYPE::eFollowDrivePoint : PATH_FOLLOW_TYPE::eFollowOffset;
    results.m_canTurnFast = Happens(skill.m_turnMultiplyPercent);
    results.m_canUseBoostBest = Happens(skill.m_bestBoostUsagePercent);
    results.m_canUseBoostWorst = Happens(skill.m_worstBoostUsagePercent);
    // A bike that isn't AI-ridden dodges regardless of the roll, and gets no rubber banding below.
    results.m_canDodgeObstacle = Happens(skill.m_obstacleEvasionPercent) || !m_vehicle->m_isAI;
    results.m_canCollectPickUp = Happens(skill.m_pickUpCollectPercent);
    results.m_rubbertBandSpeed = m_vehicle->m_isAI ? GetRubberBandSpeed() : 0;
    ApplyAISkillValues();
}

float VehicleAISkillManager::GetRubberBandSpeed() const {
    const SkillLevelScriptableObject& levels = *m_vehicle->VEHICLE_UPDATER->m_allVehicleManager.m_skillLevels;
    // Indexed by the number of the skill level, so the order must match VEHICLE_SKILL_TYPE. At 10
    // percent and a top speed of 50 the result is 5.
    const float percents[] = {levels.m_rubbertbandPercentageWorst, levels.m_rubbertbandPercentageMedium,
                              levels.m_rubbertbandPercentageBest, levels.m_rubbertbandPercentageForcedBest,
                              levels.m_rubbertbandPercentageForcedWorst}; // by skill
    return percents[static_cast<std::size_t>(m_aiSkillSet)] / 100 * m_vehicle->m_maxSpeed;
}

void VehicleAISkillManager::ApplyAISkillValues() {
    if (!m_vehicle->m_isAI) return;
    VehicleUpdater& hub = *m_vehicle->VEHICLE_UPDATER;
    m_vehicle->m_vehicleAI_InputManager->m_pathFollow = m_skillSetResults.m_pathfollowType;
    // Both branches are needed: the normal values undo a faster turn granted by an earlier roll.
    if (m_skillSetResults.m_canTurnFast) hub.UpdateAISpeedUpValues();
    else hub.UpdateAISpeedNormalValues();
    hub.m_aiRubberBandingSpeedFactor = m_skillSetResults.m_rubbertBandSpeed;
}

void VehicleAISkillManager::UpdateVehicleSkillAfterRaceComplete() {
    const bool isOnSide = Random::Range(0, 100) < 51;
    // Only the skill type carries over; members not named here return to their defaults, rubber
    // banding included.
    m_skillSetResults = {.m_skillType = m_skillSetResults.m_skillType,
                         .m_pathfollowType =
                             isOnSide ? PATH_FOLLOW_TYPE::eFollowOffset : PATH_FOLLOW_TYPE::eFollowDrivePoint,
                         .m_canUseBoostBest = false,
                         .m_canCollectPickUp = false};
    ApplyAISkillValues();
}

void VehicleAISkillManager::UpdateVehicleSkillForFTUE(float rubberBandSpeed) {
    // The caller's speed takes the place of the percentage of top speed used in normal races.
    m_skillSetResults = {.m_skillType = m_skillSetResults.m_skillType,
                         .m_pathfollowType = PATH_FOLLOW_TYPE::eFTUE_Path,
                         .m_canUseBoostBest = false,
                         .m_rubbertBandSpeed = rubberBandSpeed};
    ApplyAISkillValues();
}
