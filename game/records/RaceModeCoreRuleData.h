#pragma once
// The rules of the four race modes. Shares are in percent, times in seconds.
#include "StaticFile.h"

struct RacingBrawlCoreRules {
    std::string raceModeType;         // "lap_based", else time based
    std::string healthEmptyCondition; // "respawn", else elimination
    bool enablePlayerLastCountDownTimer = false;
    float lastPersonRaceCompletionTimer = 0;
    bool enableExtraBoostOnCombat = true;
    FIELDS(raceModeType, healthEmptyCondition, enablePlayerLastCountDownTimer, lastPersonRaceCompletionTimer,
           enableExtraBoostOnCombat)
};

struct RaptureRampageCoreRules {
    std::string raceModeType;
    std::string healthEmptyCondition;
    float healthGainPercKnockingOpponent = 0;
    float healthGainPercEliminatingOpponent = 0;
    float healthBleedPercRaceTime = 0;
    float healthBleedStartPlayerPerc = 0;
    bool showBleedingFeedback = false;
    float startBleedFXBelowHealth = 0;
    FIELDS(raceModeType, healthEmptyCondition, healthGainPercKnockingOpponent, healthGainPercEliminatingOpponent,
           healthBleedPercRaceTime, healthBleedStartPlayerPerc, showBleedingFeedback, startBleedFXBelowHealth)
};

struct VaultRunCoreRules {
    std::string raceModeType;
    std::string healthEmptyCondition;
    float initialMoneyWithEachPlayer = 0;
    float highestKickDamageMoneyValue = 0;
    FIELDS(raceModeType, healthEmptyCondition, initialMoneyWithEachPlayer, highestKickDamageMoneyValue)
};

struct LastManStandingCoreRules {
    std::string raceModeType;
    std::string healthEmptyCondition;
    float extraTime = 0;
    float healthGainPercKnockingOpponent = 0;
    float healthGainPercEliminatingOpponent = 0;
    float healthBleedPercExtraTime = 0;
    bool showBleedingFeedback = false;
    float startBleedFXBelowHealth = 0;
    FIELDS(raceModeType, healthEmptyCondition, extraTime, healthGainPercKnockingOpponent,
           healthGainPercEliminatingOpponent, healthBleedPercExtraTime, showBleedingFeedback, startBleedFXBelowHealth)
};

struct RaceModeCoreRuleDataConfig {
    RacingBrawlCoreRules m_racingBrawlCore;
    RaptureRampageCoreRules m_raptureRampagelCore;
    VaultRunCoreRules m_vaultRunCore;
    LastManStandingCoreRules m_lastManStandingCore;
    FIELDS(m_racingBrawlCore, m_raptureRampagelCore, m_vaultRunCore, m_lastManStandingCore)
};

using RaceModeCoreRuleData = StaticFile<RaceModeCoreRuleDataConfig>;
