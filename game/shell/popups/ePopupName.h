/*
 * Lists the popups that can be asked for by name; the entries are also the keys of PopupManager's
 * pool.
 */
#pragma once
// The table of popups. A popup's name is also that of its layout file, "Popups/<name>", and of its object.
#include "engine/core/Names.h"

// The spelling must match the layout's name exactly, or LoadPopUp finds nothing and shows a toast
// instead. Values count up from NONE = 0, so RaceCasePopup is 1, and an entry put in the middle
// shifts all those after it.
NAMED_ENUM(ePopupName, NONE = 0, RaceCasePopup, PausePopup, EnergyPopup, StarPowerPopup, AbilityInfoPopup,
           AbilityInfoMaxLevelPopup, SettingPopup, PackPopUp, GoldPassPopup, GenericPopup, CharacterLevelUpgrade,
           GearUpgradePopup, ProfilePopup, InboxPopup, GenericErrorPopup, AminMessagePopup, DownloadAssetsPopup,
           UpdateGamePopup, InfoPopupQuality, PowerLevelAlertPopUp, InfoPopUpStars, InfoPopUpAttributes,
           InfoPopUpAbility, VehicleInfoPopup, SuperstarInfoPopup, InfoPopUpRaceMode, InsufficientPopup, RewardPopup,
           GenericRewardPopup, CharacterUnlockPopup, LiquidatePopup, NoInternetPopup, FindPopup, SelectCharacterPopUp,
           InfoPopUpSuperstarPower, CharacterClassInfoPopup, OnLoseUpgradePromptPopup, StarterPackPopup,
           GenericInfoPopup, CampaignEnergyPopup, CampaignRaceInfoPopup, BikeRepairPopup, ChallengesProgressPopup,
           LevelUpPopup, CutScenePopup, ContentUnlockPopup, TierIncrementPopup, EnterNamePopup, AchievementsPopup,
           LeaderboardsPopup, MAX)
