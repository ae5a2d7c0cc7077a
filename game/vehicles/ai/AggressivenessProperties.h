/*
 * Holds only settings with their defaults, no logic. AggressivenessProperties is the root: its
 * first table has one row of fighting behaviour for each level, and the other two tie a level to
 * the player's progress and to the time without combat. The remaining values set how hits shift
 * that time, when fighting starts and ends, and how far attacks reach.
 */
#pragma once
// How hard AI riders fight: a table of levels, and what chooses the level.
#include "engine/core/Fields.h"
#include "game/vehicles/VehicleEnums.h"

#include <vector>

struct Aggressiveness {            // chances in percent, times in seconds
    int m_numberOfAICanTarget = 1; // of those nearest to the player
    bool m_canMultipleAiSideLockPlayer = false;
    LOCK_STAGES m_lockStage = LOCK_STAGES::eEVADE; // toward the player, favoured by each roll
    float m_lockStagePercentage = 50;
    float m_reversalUsagePercentage = 100;
    float m_abilityUsageDelayAfterClosedLock = 50;
    float m_abilityUsagePercenetage = 100; // in each step
    bool m_disableAItoAICombatCompletly = false;
    int m_aiToAiAbilityIntakeAtSameTime = 0;
    bool m_canMultipleAiSideLockAI = false;
    LOCK_STAGES m_aiToAiLockStage = LOCK_STAGES::eEVADE;
    float m_aiToAiLockStagePercentage = 100;
    // At 100 this is a chance of 100 / 400, one in four; only 400 makes it certain.
    float m_aiToAiAbilityUsagePercenetage = 100; // out of 400, not 100
    float m_aiToAiReversalUsagePercentage = 100;
    // The kick chances start at 0. Each delay is a range, so its Min must not lie above its Max.
    float blind_Kick_Usage_Percentage = 0, blind_Kick_Usage_Delay_Min = 0, blind_Kick_Usage_Delay_Max = 0;
    float aI_Kick_Usage_Percentage = 0, aI_Kick_Usage_Delay_Min = 0, aI_Kick_Usage_Delay_Max = 0;
    float aI_Kick_Effective_Health = 0; // of full health: from here down the next three hold
    float aI_Kick_Effective_Health_Usage_Percentage = 0, aI_Kick_Effective_Health_Usage_Delay_Min = 0,
          aI_Kick_Effective_Health_Usage_Delay_Max = 0;
    float late_Kick_Time = 0, late_Kick_Delay = 20000;
    float m_boostFillPercOnPunch = 0, m_boostFillPercOnKick = 0, m_boostFillPercOnAbility = 0;
    // A field that isn't named in this list is unknown to FIELDS, so a new setting has to be added
    // here too.
    FIELDS(m_numberOfAICanTarget, m_canMultipleAiSideLockPlayer, m_lockStage, m_lockStagePercentage,
           m_reversalUsagePercentage, m_abilityUsageDelayAfterClosedLock, m_abilityUsagePercenetage,
           m_disableAItoAICombatCompletly, m_aiToAiAbilityIntakeAtSameTime, m_canMultipleAiSideLockAI,
           m_aiToAiLockStage, m_aiToAiLockStagePercentage, m_aiToAiAbilityUsagePercenetage,
           m_aiToAiReversalUsagePercentage, blind_Kick_Usage_Percentage, blind_Kick_Usage_Delay_Min,
           blind_Kick_Usage_Delay_Max, aI_Kick_Usage_Percentage, aI_Kick_Usage_Delay_Min, aI_Kick_Usage_Delay_Max,
           aI_Kick_Effective_Health, aI_Kick_Effective_Health_Usage_Percentage,
           aI_Kick_Effective_Health_Usage_Delay_Min, aI_Kick_Effective_Health_Usage_Delay_Max, late_Kick_Time,
           late_Kick_Delay, m_boostFillPercOnPunch, m_boostFillPercOnKick, m_boostFillPercOnAbility)
};

// The two levels are bounds, so the minimum must not lie above the maximum, or no level would fit
// both.
struct PlayerProgressAggresiveness { // percent of the player's race
    float m_playerProgressPercentage = 10;
    LEVELS_TYPES m_minAggressivenessLevel = LEVELS_TYPES::eLEVEL_0, m_maxAggressivenessLevel = LEVELS_TYPES::eLEVEL_2;
    FIELDS(m_playerProgressPercentage, m_minAggressivenessLevel, m_maxAggressivenessLevel)
};

// With the default limit of 30 seconds, 10 percent is reached after 3 seconds without combat.
struct NoCombatTimerAggresiveness { // percent of m_noCombatTimerMaxLimit
    float m_noCombatTimePercentage = 10;
    LEVELS_TYPES m_expectedAggressivenessLevel = LEVELS_TYPES::eLEVEL_0;
    FIELDS(m_noCombatTimePercentage, m_expectedAggressivenessLevel)
};

struct AggressivenessProperties {
    // Four default rows make the indices 0 to 3 valid; a level at or beyond the row count has no
    // entry.
    std::vector<Aggressiveness> aggressiveness = std::vector<Aggressiveness>(4); // by LEVELS_TYPES
    // The rows of this table and of the next start out identical, each at 10 percent, so they tell
    // stages apart only once they are given different values.
    std::vector<PlayerProgressAggresiveness> playerProgressAggressiveness = std::vector<PlayerProgressAggresiveness>(4);
    std::vector<NoCombatTimerAggresiveness> nocombatTimerAggressiveness = std::vector<NoCombatTimerAggresiveness>(4);
    float m_noCombatTimerMaxLimit = 30; // seconds without combat; each hit takes off the seconds below
    // Larger values calm the riders' timer more: with 20 seconds gone by, a punch that lands
    // leaves 18, an ability hit that is taken leaves 10.
    float m_punchHitWeightage = 2, m_abilityHitWeightage = 5, m_reversalHitWeightage = 1;
    float m_punchDamageIntakeWeightage = 2, m_abilityDamageIntakeWeightage = 10, m_reversalDamageIntakeWeightage = 10;
    float m_initialLockDelayTimer = 5;
    float m_disableCombatAfterPlayerProgressPercentage = 95;
    // As squares, the defaults stand for distances of about 22.4, 10 and 7.1. Doubling a reach
    // takes four times the value.
    float m_longRangeAttackDistance = 500, m_mediumRangeAttackDistance = 100,
          m_Z_targettingRangeBehindPlayer = 50; // squared
    FIELDS(aggressiveness, playerProgressAggressiveness, nocombatTimerAggressiveness, m_noCombatTimerMaxLimit,
           m_punchHitWeightage, m_abilityHitWeightage, m_reversalHitWeightage, m_punchDamageIntakeWeightage,
           m_abilityDamageIntakeWeightage, m_reversalDamageIntakeWeightage, m_initialLockDelayTimer,
           m_disableCombatAfterPlayerProgressPercentage, m_longRangeAttackDistance, m_mediumRangeAttackDistance,
           m_Z_targettingRangeBehindPlayer)
};
