#pragma once
// The sounds of a race, and those that menus and races share.
#include "AudioEvent.h"

struct CommonAudioEvents {
    std::string Kick = "event:/SFX Events - InGame/Characters/Kicks/Kicks";
    std::string Punch = "event:/SFX Events - InGame/Characters/Punches/Punches";
    std::string Locking = "event:/SFX Events - InGame/Pickups/LockOn";
    std::string AbilityUsed = "event:/SFX Events - InGame/Pickups/LockOn";
    std::string AbilityReady = "event:/SFX Events - InGame/Pickups/LockOn";
    std::string BodyFall = "event:/SFX Events - InGame/Characters/BodyFall";
    std::string ObstacleLadder = "event:/SFX Events - InGame/Characters/Obstacles/Ladder";
    std::string ObstacleTable = "event:/SFX Events - InGame/Characters/Obstacles/Table";
    std::string ObstacleTraficCone = "event:/SFX Events - InGame/Characters/Obstacles/Traffic Cone";
    std::string ObstacleWoodenBarrel = "event:/SFX Events - InGame/Characters/Obstacles/Wooden Barrel";
    std::string PickupHealth = "event:/SFX Events - InGame/Pickups/Health";
    std::string PickupNitro = "event:/SFX Events - InGame/Pickups/Item_Used";
    std::string Countdown = "event:/SFX Events - InGame/Countdown/Intro_Countdown";
    std::string KO = "event:/SFX Events - InGame/Countdown/KO";
    std::string CollisionFence = "event:/SFX Events - InGame/Environment/Collisions/Fence";
    std::string CollisionSideWall = "event:/SFX Events - InGame/Environment/Collisions/Sidewall_Collision";
    std::string CollisionVehicleToVehicle = "event:/SFX Events - InGame/Environment/Collisions/Vehicle_Collision";
    std::string DesertWind = "event:/SFX Events - InGame/Environment/Wind_Desert";
    std::string WeaponThrow = "event:/SFX Events - InGame/Characters/Moves/Projectile_Start";
    std::string WeaponHit = "event:/SFX Events - InGame/Characters/Moves/Projectile_Connect";
    std::string Crowd_Loop = "event:/SFX Events - InGame/Crowd/Crowd_Loop";
    std::string Crowd_Cheer = "event:/SFX Events - InGame/Crowd/Crowd_Cheer";
    std::string Crowd_Ohh = "event:/SFX Events - InGame/Crowd/Crowd_Ohh";
    std::string ObstacleNonBreakable = "event:/SFX Events - InGame/Environment/Collisions/NonBreakable_Collision";
    std::string Timer = "event:/SFX Events - InGame/Pickups/Timer";
    std::string LootBoxGeneric = "event:/SFX Events - Menu/Lootbox_Open_Test";
    std::string criticalHealth = "event:/SFX Events - InGame/UI/Critical_Health";
    std::string criticalHit = "event:/SFX Events - InGame/UI/Critical_Hit";
    std::string GenericLapVO = "event:/Commentary Events/Laps/GenericLap";
    std::string FirstLapVO = "event:/Commentary Events/Laps/FirstLap";
    std::string HalfLapVO = "event:/Commentary Events/Laps/HalfLap";
    std::string FinalLapVO = "event:/Commentary Events/Laps/FinalLap";
    std::string KnockOutVO = "event:/Commentary Events/KO";
    AudioEvent RaceStartVO{"event:/Commentary Events/RaceStart", 100};
    std::string BoostVO = "event:/Commentary Events/Boost";
    AudioEvent RaceWinVO{"event:/Commentary Events/RaceEnd_Success", 50};
    AudioEvent RaceWinVOFemale{"event:/Commentary Events/RaceEnd_Success_Female", 50};
    std::string RaceFailVO = "event:/Commentary Events/RaceEnd_Fail";
    std::string KnockOut_PlayerVO = "event:/Commentary Events/KO_Player";
    std::string randomTrackSelection = "event:/SFX Events - Menu/ArenaRandomization";
    std::string randomMatchMakingSelection = "event:/SFX Events - Menu/MatchMaking";
};
