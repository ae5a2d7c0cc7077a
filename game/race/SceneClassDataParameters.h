#pragma once
// The rules of one race: its mode's rules with the track's values merged in.
#include "RaceEnums.h"
#include "engine/core/Fields.h"

#include <vector>

struct DataForBleeding { // percent of the player's progress, both ends included
    float m_bleedingStartPlayerProgPercent = 0, m_bleedingStopPlayerProgPercent = 0;
    FIELDS(m_bleedingStartPlayerProgPercent, m_bleedingStopPlayerProgPercent)
};

struct SceneClassDataParameters {
    RACE_MODE_TYPES raceModeType = RACE_MODE_TYPES::eLAP_BASED;
    TRACK_TYPE trackType = TRACK_TYPE::eSPRINT;
    HEALTH_EMPTY_CONDITION healthEmptyCondition = HEALTH_EMPTY_CONDITION::eELIMINATE;
    bool enablePlayerLastCountDownTimer = false;
    float lastPersonRaceCompletionTimer = 10; // seconds, as all times here
    bool isReverseTrack = false;
    int numberOfLaps = 0;
    float timeToCompleteTheRace = 100, extraTimeAfterCompletionRace = 100;
    float healthRegainPercentAfterKnockingOpponent = 5, healthRegainPercentAfterEliminatingOpponent = 5;
    float healthBleedingPercentInRaceTime = 5, healthBleedingPercentInExtraTime = 5;
    bool isCombatExtraBoostEnabled = false;
    float initialMoneyWithEachPlayer = 500, highestKickDamageMoneyValue = 50;
    std::vector<DataForBleeding> bleedingData{};
    bool showBleedingFeedback = false;
    float startBleedingFXBelowHealth = 50; // percent
    int playerStartPositionNumber = 10;
    bool randomizePlayerPos = false;
    int startCPIndex = 0, endCPIndex = -1; // -1: finishes where it starts
};
