/*
 * Keeps the traffic of a track in two lists, free and active, and sends vehicles out as the player
 * rides. A checkpoint that is a trigger point adds orders, UpdateObstacleManager counts their
 * waits down, Spawn looks for a start without bikes, and Take hands over a pooled vehicle or makes
 * one. Vehicles come back through ReachedDistinationPoint, called by the vehicle itself, by a
 * respawn of the player or when his game is over. Initialize must run before the updates, which
 * use the race and the level data that it stores.
 */
#include "ObstacleVehicleManager.h"

#include "ObstacleVehicleMovement.h"
#include "ObstacleVehicleTemplates.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/race/GameEventManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleEventManager.h"
#include "game/vehicles/VehicleUpdater.h"

#include <algorithm>

using namespace engine;

namespace {
// Local to the bikes' parent object. Pooled vehicles have a local position of 0 under
// m_obstacleParent, so they rest here.
const Vec3 PoolPlace(0, -1000, 0);
constexpr int MostMoves = 8;                          // checkpoints that one sets off farther ahead than planned
constexpr int FreeBehind = 2, FreeBeforeOncoming = 4; // checkpoints without bikes: they come up fast
} // namespace

void ObstacleVehicleManager::OnEnable() {
    GameEventManager::Instance().OnPause.Hear(this, &ObstacleVehicleManager::OnRacePause);
    GameEventManager::Instance().OnResume.Hear(this, &ObstacleVehicleManager::OnRaceResume);
    GameEventManager::Instance().PlayerGameOver.Hear(this, &ObstacleVehicleManager::OnPlayerGameOver);
}

// Needs the scene data and the player's vehicle to exist already, as both are dereferenced here.
void ObstacleVehicleManager::Initialize(AllVehicleManager& manager) {
    m_manager = &manager;
    m_dynamicVehicleObstacleData = manager.m_sceneData->m_dynamicVehicleObstacleData;
    // A level without traffic gets a default-made data object, so the other methods need no null
    // check.
    if (!m_dynamicVehicleObstacleData)
        m_dynamicVehicleObstacleData = std::make_shared<const DynamicVehicleDataScriptableObject>();
    m_obstacleParent = &GetWorld().NewObject("Dynamic_Obstacle_Parent", manager.m_bikeParentObject);
    m_obstacleParent->m_local.position = PoolPlace;
    manager.m_playerVehicle->VEHICLE_EVENT_MANAGER->CheckPointChanged.Hear(
        this, &ObstacleVehicleManager::OnPlayerCheckPointChange);
    // One vehicle for each entry, so a type listed twice has two in the pool. With {CAR, CAR,
    // BUS}, two of the three indexes of a random choice also give a car.
    for (const DYNAMIC_OBSTACLS_TYPES type : m_dynamicVehicleObstacleData->m_allObstacleVehiclesForThisLevel)
        m_freeObstacleVehicles.push_back(&Make(type));
}

// Waits are counted down before the spawning, so an order without delay sets off in the first
// update after its trigger.
void ObstacleVehicleManager::UpdateObstacleManager() {
    for (Order& order : m_orders) order.wait -= m_manager->m_stepTime;
    for (const Order& order : m_orders)
        if (order.wait <= 0) Spawn(order);
    // The same test as above: an order goes even if Spawn found no free place, and isn't tried
    // again.
    std::erase_if(m_orders, [](const Order& order) { return order.wait <= 0; });
    const auto vehicles = m_activeObstacleVehicles; // a copy: some go back into the pool meanwhile
    for (const auto& vehicle : vehicles) vehicle->UpdateVehicleMovement();
}

// Looks the checkpoint's index up among the trigger points; the first match counts. A random type
// is drawn here, when the order is made, and not when the vehicle sets off.
void ObstacleVehicleManager::OnPlayerCheckPointChange(CheckPoint* playerCP) {
    const auto& set = *m_dynamicVehicleObstacleData;
    const auto point = std::ranges::find(set.m_triggerPointsContainer, playerCP->m_obstacleCPIndex,
                                         &ObstacleVehicleTriggerPoint::m_triggerPointCPIndex);
    if (point == set.m_triggerPointsContainer.end()) return;
    const auto& types = set.m_allObstacleVehiclesForThisLevel;
    for (const SpawnPointContainer& container : point->m_spawnPointContainer) {
        DYNAMIC_OBSTACLS_TYPES type = container.m_obstacleVehiclesToSpawn;
        if (point->m_isRandomVehicleToSpawn)
            type = types.empty() ? DYNAMIC_OBSTACLS_TYPES::TEMPO
                                 : types[static_cast<std::size_t>(Random::Range(0, static_cast<int>(types.size())))];
        // The container is kept as a pointer into the level data, which therefore has to outlive
        // the order.
        m_orders.push_back({container.m_delayOnSpawning, type, playerCP, &container});
    }
}

// No vehicle may appear right in front of a bike.
bool ObstacleVehicleManager::IsFree(CheckPoint& checkPoint, bool isOpposite) const {
    // Walks backwards from the checkpoint after the start. With the race, i runs from -2 to 1: the
    // next one, the start itself and two before it. For an oncoming vehicle it runs from -4, which
    // adds two more before the start.
    const CheckPoint* place = &checkPoint.Next();
    for (int i = isOpposite ? -FreeBeforeOncoming : -FreeBehind; i <= 1; ++i, place = place->m_previous.front())
        for (const auto& bike : m_manager->m_allVehicles)
            if (bike->VEHICLE_UPDATER->m_currentCheckPoint == place) return false;
    return true;
}

void ObstacleVehicleManager::Spawn(const Order& order) {
    const SpawnPointContainer& container = *order.container;
    CheckPoint* start = &Along(*order.trigger, container.m_spawnPointOffsetFromTriggerCP);
    // Tests the planned start and up to 8 checkpoints after it, nine places in all, then gives the
    // order up.
    for (int i = 0; !IsFree(*start, container.m_isOppositDirection); ++i) {
        if (i == MostMoves) return;
        start = &start->Next();
    }
    ObstacleVehicleMovement& vehicle = Take(order.type);
    vehicle.Initialize(*this, *m_manager, *start, container);
    // Set after Initialize, which clears the destination. It is counted from the trigger, so it
    // stays put even if the start was moved on; an offset of 0 means no destination.
    if (container.m_destinationPointOffsetFromTriggerCP != 0)
        vehicle.m_destinationCheckPoint = &Along(*order.trigger, container.m_destinationPointOffsetFromTriggerCP);
    m_activeObstacleVehicles.push_back(&vehicle);
}

// A type that the track doesn't list becomes its first one.
ObstacleVehicleMovement& ObstacleVehicleManager::Take(DYNAMIC_OBSTACLS_TYPES type) {
    // A free vehicle of the wanted type comes first. Without one a new vehicle is made, so the
    // pool has no upper limit.
    const auto free = std::ranges::find_if(
        m_freeObstacleVehicles, [type](const auto& vehicle) { return vehicle->m_obstacleVehicleType == type; });
    if (free != m_freeObstacleVehicles.end()) {
        ObstacleVehicleMovement& vehicle = **free;
        m_freeObstacleVehicles.erase(free);
        return vehicle;
    }
    const auto& types = m_dynamicVehicleObstacleData->m_allObstacleVehiclesForThisLevel;
    if (std::ranges::find(types, type) == types.end())
        type = types.empty() ? DYNAMIC_OBSTACLS_TYPES::TEMPO : types.front();
    return Make(type);
}

// The new vehicle is put to rest but is in neither list yet: Initialize adds it to the free ones,
// Spawn to the active ones.
ObstacleVehicleMovement& ObstacleVehicleManager::Make(DYNAMIC_OBSTACLS_TYPES type) {
    Object* object = GetWorld().Instantiate(FindTemplate(ObstacleVehiclePath(type)), m_obstacleParent);
    if (!object) throw std::runtime_error("there is no vehicle called " + ObstacleVehiclePath(type));
    ObstacleVehicleMovement& vehicle = *object->Get<ObstacleVehicleMovement>();
    vehicle.ResetOnDisable();
    return vehicle;
}

// Call it only for an active vehicle: it is added to the free list without a check, and a second
// call would list it there twice.
void ObstacleVehicleManager::ReachedDistinationPoint(ObstacleVehicleMovement& vehicle) {
    vehicle.ResetOnDisable();
    m_freeObstacleVehicles.push_back(&vehicle);
    std::erase(m_activeObstacleVehicles, &vehicle);
}

bool ObstacleVehicleManager::VehicleRespawnCollisionCheck(const VehicleUpdater& bike) {
    CheckPoint& here = *bike.m_currentCheckPoint;
    // Collected first, because ReachedDistinationPoint erases from the list that this loop goes
    // through.
    std::vector<ObstacleVehicleMovement*> near;
    for (const auto& vehicle : m_activeObstacleVehicles)
        for (const CheckPoint* place : {&here, &here.Next(), &here.Previous()})
            if (vehicle->m_currentCheckPoint == place) near.push_back(vehicle);
    if (bike.m_vehicle->m_isAI) return !near.empty();
    for (ObstacleVehicleMovement* vehicle : near) ReachedDistinationPoint(*vehicle);
    return false;
}

void ObstacleVehicleManager::OnRacePause() {
    for (const auto& vehicle : m_activeObstacleVehicles) vehicle->Pause(true);
}

void ObstacleVehicleManager::OnRaceResume() {
    for (const auto& vehicle : m_activeObstacleVehicles) vehicle->Pause(false);
}

// The player is seen from the front now, and traffic would drive through the camera.
void ObstacleVehicleManager::OnPlayerGameOver() { DisableAllDynamicObstaclesAndStopRespawn(true); }

void ObstacleVehicleManager::DisableAllDynamicObstaclesAndStopRespawn(bool val) {
    const auto& ofLevel = m_manager->m_sceneData->m_dynamicVehicleObstacleData;
    // Only the data comes back. Vehicles appear again when the player next gets to a trigger
    // point.
    if (!val && ofLevel) m_dynamicVehicleObstacleData = ofLevel;
    if (!val) return;
    // Orders point into the data that is replaced below, so they are dropped before it.
    m_orders.clear();
    while (!m_activeObstacleVehicles.empty()) ReachedDistinationPoint(*m_activeObstacleVehicles.back());
    // Checkpoints reached from now on are looked up in this default-made data instead of the
    // level's, which is what ends the spawning.
    m_dynamicVehicleObstacleData = std::make_shared<const DynamicVehicleDataScriptableObject>();
}
