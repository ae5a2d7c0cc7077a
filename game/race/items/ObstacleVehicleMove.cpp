/*
 * Drives one vehicle that belongs to the track and is used again and again instead of going into a
 * pool. OnStart initializes it at once if the race is ready, or else when the race reports that it
 * is; until then m_race is null and the physics steps do nothing. After that each step of the
 * running race first jumps it ahead if the player has left it behind, then follows the
 * checkpoints, picks a lane and drives.
 */
#include "ObstacleVehicleMove.h"

#include "engine/core/World.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/race/GameEventManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {
constexpr float LaneSeconds = 3, LeastMargin = 5, MostMargin = 12;
}

void ObstacleVehicleMove::OnEnable() {
    GameEventManager::Instance().OnPause.Hear(this, &ObstacleVehicleMove::OnRacePause);
    GameEventManager::Instance().OnResume.Hear(this, &ObstacleVehicleMove::OnRaceResume);
}

void ObstacleVehicleMove::OnStart() {
    const AllVehicleManager* race = AllVehicleManager::SharedInstance();
    if (race && race->m_isAllVehicleManagerInitialized) Initialize();
    else GameEventManager::Instance().AllVehicleManagerInitialised.Add(this, &ObstacleVehicleMove::Initialize);
}

void ObstacleVehicleMove::Initialize() {
    m_isOpposite = m_isReverseTrack;
    m_race = AllVehicleManager::SharedInstance();
    JumpAhead();
}

// Reads the player's current checkpoint, which is why OnStart waits for the race. With the default
// ranges it appears 14 to 29 checkpoints ahead, and the next jump comes at 4 to 7 behind.
void ObstacleVehicleMove::JumpAhead() {
    CheckPoint& player = *m_race->m_playerVehicle->VEHICLE_UPDATER->m_currentCheckPoint;
    m_resetCPOffsetFromPlayer = Random::Range(m_resetCPOffsetFromPlayerMinRange, m_resetCPOffsetFromPlayerMaxRange);
    m_lane = 0;
    SetOff(*m_race, player.Next(Random::Range(m_spawnCPOffsetFromPlayerMinRange, m_spawnCPOffsetFromPlayerMaxRange)));
}

// It stays on its side of the road.
void ObstacleVehicleMove::ChooseLane(float time) {
    // The timer runs only for vehicles that go with the race; an oncoming one keeps its first
    // margin of 8.
    if (!m_isOpposite && (m_laneTimer += time) >= LaneSeconds) {
        m_laneTimer = 0;
        m_margin = Random::Range(LeastMargin, MostMargin);
    }
    // The margin can be wider than half the road. Without the limit of 0 the clamp below would get
    // a lower bound above its upper one.
    const float most = std::max(m_race->m_roadWidthFromCenter - m_margin, 0.0f);
    const float aside = -m_currentCheckPoint->m_verticlePlane.Distance(GetObject().GetWorldPose().position);
    // With 10 metres from the middle to the edge and a margin of 8, a vehicle 5 metres to the
    // right gets lane 2, and one at 1 keeps 1.
    m_lane = std::clamp(aside, -most, most);
}

void ObstacleVehicleMove::OnPhysicsStep() {
    if (!m_race || m_race->m_gamePlayState != GAMEPLAYSTATE::eRACE) return;
    const float time = GetWorld().m_stepSeconds;
    UpdateCollisionCooldown(time);
    if (IsLeftBehind(m_resetCPOffsetFromPlayer)) JumpAhead();
    if (HasLeftCheckPoint()) {
        MoveOn();
        // MoveOn is called once a step. If the following checkpoint is left behind as well, the
        // vehicle is reset to its current one.
        if (HasLeftCheckPoint()) ResetVehicleToCurrentCP();
    }
    ChooseLane(time);
    UpdateDrivePointFromCenter();
    Drive(time);
    WarnPlayer();
}

void ObstacleVehicleMove::OnRacePause() {
    if (m_race) Pause(true);
}

void ObstacleVehicleMove::OnRaceResume() {
    if (m_race) Pause(false);
}
