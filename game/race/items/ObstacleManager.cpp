/*
 * Turns the rows of obstacle data into lists of values for each checkpoint, and keeps real objects
 * only on a stretch of checkpoints around the player. The constructor reads the rows, makes one
 * hidden object per template and fills the first stretch. From then on the player's checkpoint
 * events lead to FollowPlayer, and Move fills the front end and empties the back end. Objects
 * travel between the checkpoints' lists and the two pools, and the path in their inGameObsValues
 * names the queue that they return to.
 */
#include "ObstacleManager.h"

#include "ObstacleNonBreakableStatic.h"
#include "ObstacleTemplates.h"
#include "SO_ObstaclesInfoID.h"
#include "TrackRamp.h"
#include "engine/core/World.h"
#include "engine/physics/Collider.h"
#include "game/content/AssetDataManager.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/race/CheckPointParent.h"
#include "game/race/GameEventManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <glm/geometric.hpp>

#include <algorithm>

using namespace engine;

namespace {
constexpr float Berth = 3;        // metres of room that riders need beside an obstacle
constexpr float LightSize = 1.6f; // what gives way is enlarged: it is seen for a second only

CheckPoint& PlayersCheckPoint(const AllVehicleManager& manager) {
    return *manager.m_playerVehicle->VEHICLE_UPDATER->m_currentCheckPoint;
}

// Depends on how the obstacle is turned: a truck that stands across takes more of the road.
float WidthAcross(const Obstacle& obstacle, Vec3 right) {
    const Pose pose = obstacle.GetObject().GetWorldPose();
    const Vec3 size = obstacle.GetObject().Get<BoxCollider>()->m_size * pose.scale;
    // Projects the box's two level axes onto the road's right. A box 2 wide and 6 long gives 2 + 3
    // = 5 when it stands along the road, and 6 + 3 = 9 when it stands across.
    return std::abs(glm::dot(pose.Right(), right)) * size.x + std::abs(glm::dot(pose.Forward(), right)) * size.z +
           Berth;
}
} // namespace

ObstacleManager::ObstacleManager(AllVehicleManager& manager)
    : m_manager(manager), obstacleInfoSO(manager.m_sceneData->m_obstacleData) {
    // Without data no window is set up and no handler is added, so the player's events never reach
    // this object.
    if (!obstacleInfoSO) return;
    ReadPlaces();
    Initialize();
}

void ObstacleManager::ReadPlaces() {
    const CheckPointParent& track = *m_manager.m_checkPointParent;
    // One entry for each checkpoint, found by m_obstacleCPIndex here and in PlaceAt, so that index
    // has to stay below the number of checkpoints.
    modeObstacleInfo.checkpointInfo.resize(track.m_checkPointsList.size());
    for (const ObstacleRow& row : obstacleInfoSO->obstacles) {
        const std::string path = ObstaclePath(row.what);
        const bool isLight = row.what.starts_with("FLY_") || row.what.starts_with("BS_");
        // Each path is listed once, however many rows use it, or Initialize would make an object
        // for each row.
        if (std::ranges::find(modeObstacleInfo.obstacleVariants, path) == modeObstacleInfo.obstacleVariants.end())
            modeObstacleInfo.obstacleVariants.push_back(path);
        // A row with at 100, gap 20, right -2, step 1 and count 3 asks GetPlace for (100, -2),
        // (120, -1) and (140, 0).
        for (int i = 0; i < row.count; ++i) {
            const float moved = static_cast<float>(i);
            const auto [checkPoint, pose] = track.GetPlace(row.at + moved * row.gap, row.right + moved * row.step);
            const int index = checkPoint->m_obstacleCPIndex;
            if (!isLight) // nobody respawns right before it
                checkPoint->m_dontRespawnHere = checkPoint->Previous().m_dontRespawnHere = true;
            // The row's turn is multiplied on the right, so it goes around the up axis of the
            // place itself, also where the road slopes.
            modeObstacleInfo.checkpointInfo[static_cast<std::size_t>(index)].obstacleValues.push_back(
                {.isRamp = IsRamp(row.what),
                 .obstaclePosition = pose.position,
                 .obstacleScale = Vec3(row.size * (isLight ? LightSize : 1)),
                 .obstacleRot = pose.rotation * AngleAxis(row.turn, {0, 1, 0}),
                 .obstaclePath = path});
        }
    }
}

void ObstacleManager::Initialize() {
    for (const std::string& path : modeObstacleInfo.obstacleVariants) { // one of each now: later ones are quick to make
        Object* made = AssetDataManager::InstantiateObstacle(path);
        // The game goes on without this template: Take tries it again later and leaves the place
        // empty if that fails too.
        if (!made) continue;
        made->SetParent(m_manager.m_obstacleParentObject);
        made->SetActive(false);
        if (Obstacle* obstacle = made->Get<Obstacle>()) obstaclePool[path].push_back(obstacle);
        if (TrackRamp* ramp = made->Get<TrackRamp>()) rampPool[path].push_back(ramp);
    }
    m_middle = m_obstaclePoolFrontCP = m_obstaclePoolBackCP = &PlayersCheckPoint(m_manager);
    // Begins one checkpoint ahead, so the player's own gets nothing. With the player at 10 and an
    // offset of 3, checkpoints 11, 12 and 13 are filled and the front end rests on 13.
    for (int i = 0; i < obstacleInfoSO->obstaclePlacementOffset; ++i) {
        m_obstaclePoolFrontCP = &m_obstaclePoolFrontCP->Next();
        PlaceAt(*m_obstaclePoolFrontCP);
    }
    // Only the marker moves back, as nothing has been placed behind the player yet.
    m_obstaclePoolBackCP = &m_obstaclePoolBackCP->Previous(obstacleInfoSO->obstaclePoolingOffset);
    GameEventManager& race = GameEventManager::Instance();
    race.PlayerCPChangedFront.Add(this, &ObstacleManager::FollowPlayer);
    race.PlayerCPChangedBack.Add(this, &ObstacleManager::FollowPlayer);
    race.PlayerGameOver.Add(this, &ObstacleManager::ClearTheWay);
}

void ObstacleManager::OnCustomDisable() {
    GameEventManager& race = GameEventManager::Instance();
    race.PlayerCPChangedFront.Remove(this, &ObstacleManager::FollowPlayer);
    race.PlayerCPChangedBack.Remove(this, &ObstacleManager::FollowPlayer);
    race.PlayerGameOver.Remove(this, &ObstacleManager::ClearTheWay);
}

void ObstacleManager::DisbaleEnableAllStaticObs(bool val) { m_manager.m_obstacleParentObject->SetActive(val); }

// From now on the player is seen from the front: the camera would ride through all obstacles ahead.
void ObstacleManager::ClearTheWay() {
    // Comes first, so that no further checkpoint event can place obstacles on the road that is
    // cleared here.
    OnCustomDisable();
    // Stops on reaching the front end, which is therefore emptied separately. What stands behind
    // the player's checkpoint stays.
    for (CheckPoint* place = &PlayersCheckPoint(m_manager); place != m_obstaclePoolFrontCP; place = &place->Next())
        PoolAt(*place);
    PoolAt(*m_obstaclePoolFrontCP);
}

// To where the player is, not by one for each event: one event too many or too few would shift the window for good.
void ObstacleManager::FollowPlayer() {
    const int count = static_cast<int>(m_manager.m_checkPointParent->m_checkPointsList.size());
    // The shorter way round the ring. With 100 checkpoints, from 98 to 1 gives (1 - 98 + 100) %
    // 100 = 3 steps ahead; from 1 to 98 gives 97, which is more than 50 and becomes 97 - 100 = -3,
    // three steps back.
    int steps = (PlayersCheckPoint(m_manager).m_listIndex - m_middle->m_listIndex + count) % count;
    if (steps > count / 2) steps -= count;
    for (; steps > 0; --steps) Move(true);
    for (; steps < 0; ++steps) Move(false);
}

void ObstacleManager::Move(bool isAhead) {
    // All three move together, so the window keeps its length and its position relative to the
    // player.
    for (Ref<CheckPoint>* end : {&m_middle, &m_obstaclePoolFrontCP, &m_obstaclePoolBackCP})
        *end = isAhead ? &(*end)->Next() : &(*end)->Previous();
    // On the way back only the markers move. The checkpoints keep what they have, and PlaceAt
    // skips them when the front end passes them again.
    if (!isAhead || m_manager.m_gamePlayState != GAMEPLAYSTATE::eRACE) return;
    // Fills before it empties, so an object that is pooled in this step is used in a later one at
    // the earliest.
    PlaceAt(*m_obstaclePoolFrontCP);
    PoolAt(*m_obstaclePoolBackCP);
}

template <class T>
T* ObstacleManager::Take(Pool<T>& pool, const Values& values) {
    auto& hidden = pool[values.obstaclePath];
    T* thing = nullptr;
    // The pool grows on demand: a new object is made only when no hidden one is left for this
    // path. Otherwise the one that has been hidden longest is taken.
    if (hidden.empty()) {
        Object* made = AssetDataManager::InstantiateObstacle(values.obstaclePath);
        thing = made ? made->Get<T>() : nullptr;
    } else {
        thing = hidden.front();
        hidden.pop_front();
    }
    if (!thing) return nullptr;
    Object& object = thing->GetObject();
    object.SetActive(false); // a fixed collider stays where it was activated
    // PoolAt reads the path from here to find the right queue, so the values must be stored before
    // the object is handed out.
    thing->inGameObsValues = values;
    object.SetParent(m_manager.m_obstacleParentObject);
    object.SetWorldPose({values.obstaclePosition, values.obstacleRot, values.obstacleScale});
    object.SetActive(true);
    return thing;
}

void ObstacleManager::PlaceAt(CheckPoint& checkPoint) {
    // A checkpoint that already holds something counts as filled, or a player who turns back and
    // forth would get obstacles inside each other.
    if (!checkPoint.m_allObstaclesOnCheckPoint.empty() || !checkPoint.m_allRampOnCheckPoint.empty()) return;
    const auto index = static_cast<std::size_t>(checkPoint.m_obstacleCPIndex);
    for (const Values& values : modeObstacleInfo.checkpointInfo[index].obstacleValues) {
        if (values.isRamp) {
            if (TrackRamp* ramp = Take(rampPool, values)) checkPoint.m_allRampOnCheckPoint.push_back(ramp);
            continue;
        }
        Obstacle* obstacle = Take(obstaclePool, values);
        if (!obstacle) continue;
        checkPoint.m_allObstaclesOnCheckPoint.push_back(obstacle);
        // Only possible after Take, because WidthAcross measures the object in its final pose and
        // scale.
        obstacle->m_actualDiameter = WidthAcross(*obstacle, checkPoint.m_cpTranform.Right());
        if (auto* firm = dynamic_cast<ObstacleNonBreakableStatic*>(obstacle))
            checkPoint.m_staticObstaclesOnCheckPoint.push_back(firm);
    }
}

void ObstacleManager::PoolAt(CheckPoint& checkPoint) {
    for (const auto& obstacle : checkPoint.m_allObstaclesOnCheckPoint) {
        std::erase_if(checkPoint.m_staticObstaclesOnCheckPoint,
                      [&](const auto& firm) { return firm.Get() == obstacle.Get(); }); // or riders would dodge nothing
        // Obstacles enter the pool whole, so Take has nothing to restore.
        obstacle->ResetObstacle();
        obstacle->GetObject().SetActive(false);
        obstaclePool[obstacle->inGameObsValues.obstaclePath].push_back(obstacle);
    }
    checkPoint.m_allObstaclesOnCheckPoint.clear();
    // The predicate does the pooling too: it hides the ramp, queues it and returns true to drop it
    // from the list.
    std::erase_if(checkPoint.m_allRampOnCheckPoint, [this](const Ref<TrackRamp>& ramp) {
        if (ramp->inGameObsValues.obstaclePath.empty()) return false; // the track's own
        ramp->GetObject().SetActive(false);
        rampPool[ramp->inGameObsValues.obstaclePath].push_back(ramp);
        return true;
    });
}
