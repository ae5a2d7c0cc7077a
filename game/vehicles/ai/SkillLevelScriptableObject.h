#pragma once
// How well AI riders drive, by skill level. Everything in percent but the two limits.
#include "engine/core/Fields.h"

struct AISkillSet {                    // chances, rolled at each update
    float m_racelineFollowPercent = 0; // the racing line, or else one side of the road
    float m_bestBoostUsagePercent = 0, m_worstBoostUsagePercent = 0;
    float m_obstacleEvasionPercent = 0, m_pickUpCollectPercent = 0;
    float m_turnMultiplyPercent = 0; // better grip
    FIELDS(m_racelineFollowPercent, m_bestBoostUsagePercent, m_worstBoostUsagePercent, m_obstacleEvasionPercent,
           m_pickUpCollectPercent, m_turnMultiplyPercent)
};

struct SkillLevelScriptableObject {
    AISkillSet m_forcedWorstSkillSet, m_worstSkillSet, m_mediumSkillSet, m_bestSkillSet, m_forcedBestSkillSet;
    int m_cpDifferenceLimit = 6;          // checkpoints off the group's target that force a level
    float m_skillLevelUpdateInterval = 3; // seconds at least between two updates
    // How the level changes while the bike is behind its group's target, or ahead of it.
    float m_behindWorstToWorstPercentage = 50, m_behindWorstToMediumPercentage = 50;
    float m_behindMediumToMediumPercentage = 50, m_behindMediumToWorstPercentage = 50;
    float m_behindBestToBestPercentage = 50, m_behindBestToWorstPercentage = 50;
    float m_aheadWorstToWorstPercentage = 50, m_aheadWorstToMediumPercentage = 50;
    float m_aheadMediumToMediumPercentage = 50, m_aheadMediumToWorstPercentage = 50;
    float m_aheadBestToBestPercentage = 50, m_aheadBestToWorstPercentage = 50;
    // Rubber-band speed, of the bike's top speed: by group in the opening seconds, then by level.
    float m_rubbertbandPercentageGroupOne = 10, m_rubbertbandPercentageGroupTwo = 10,
          m_rubbertbandPercentageGroupThree = 10;
    float m_rubbertbandPercentageForcedWorst = 10, m_rubbertbandPercentageWorst = 10,
          m_rubbertbandPercentageMedium = 10, m_rubbertbandPercentageBest = 10, m_rubbertbandPercentageForcedBest = 10;
    FIELDS(m_forcedWorstSkillSet, m_worstSkillSet, m_mediumSkillSet, m_bestSkillSet, m_forcedBestSkillSet,
           m_cpDifferenceLimit, m_skillLevelUpdateInterval, m_behindWorstToWorstPercentage,
           m_behindWorstToMediumPercentage, m_behindMediumToMediumPercentage, m_behindMediumToWorstPercentage,
           m_behindBestToBestPercentage, m_behindBestToWorstPercentage, m_aheadWorstToWorstPercentage,
           m_aheadWorstToMediumPercentage, m_aheadMediumToMediumPercentage, m_aheadMediumToWorstPercentage,
           m_aheadBestToBestPercentage, m_aheadBestToWorstPercentage, m_rubbertbandPercentageGroupOne,
           m_rubbertbandPercentageGroupTwo, m_rubbertbandPercentageGroupThree, m_rubbertbandPercentageForcedWorst,
           m_rubbertbandPercentageWorst, m_rubbertbandPercentageMedium, m_rubbertbandPercentageBest,
           m_rubbertbandPercentageForcedBest)
};
