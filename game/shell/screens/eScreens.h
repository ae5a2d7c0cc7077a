#pragma once
// The table of screens. A screen's name is also that of its layout file, "Prefabs/UI Screens/<name>", of its
// object and, with "_key" behind it, of its title's text. Analytics and the server know the numbers: add new
// screens at the end of a block.
#include "engine/core/Names.h"

NAMED_ENUM(eScreens, None = 0,
           // menus
           HomeScreen = 1, EnterNameScreen, PlayerProfileScreen, DailyLoginRewardScreen, InventoryScreen, StoreScreen,
           SuperstarRoasterScreen, SuperstarScreen, SuperstarTrainingScreen, SuperstarTrainingLevelUpScreen,
           SuperstarPhysiqueLevelUpScreen, SuperstarSelectScreen, SuperstarAbilityLevelUpScreen, PVPScreen,
           PVPUnRankedModesScreen, PVPUnRankedTrackSelectScreen, PVPRankedModesScreen, PVPRankedTrackSelectScreen,
           SearchingPlayersScreen, SeasonPassPuchaseScreen, SeasonChallengesScreen, LeagueScreen, TierIncrementScreen,
           YourChestsScreen, TrophiesEarnedScreen, PramotionDemotionScreen, ChallengesProgressScreen, SeasonEndedScreen,
           LootBoxScreen, LootCaseOpenScreen, SuperStarUnlockScreen, OneTimeDealScreen, FTUE_RaceTrackUnlockedScreen,
           RaceModeUnlockedScreen, InboxScreen, Trial_HomeScreen, Trial_HomeScreen_OnlyUi, InboxRewardEarnedScreen,
           CampaignModeScreen, CampaignSelectScreen, CampaignActSelectScreen, CampaignRaceViewScreen,
           CampaignSelectSuperstarScreen, CampaignVsScreen, CampaignResultScreen, CampaignResultRewardsScreen,
           // races
           GamePlayScreen = 1001, PauseScreen, GameOverScreen, RaceResultScreen, RaceRewardScreen,
           // results, unlocks and rewards
           FTUERaceResultScreen = 2001, LevelUpScreen, TrackUnlockScreen, LeagueTrailComplete,
           LeagueTrailCongratulationsScreen, DailyChallengesUnlock, SeasonPassAvailable, RaceResultDetailedViewScreen,
           RaceResultScoreBoardScreen, BattlePassRewardsScreen, ReceivedRewardsScreen, NewRaceModeUnlock,
           LeagueRewardsScreen, HomeScreen_NewFlow, PVPScreen_NewFlow, CampaignRaceViewScreen_NewFlow, MAX)
