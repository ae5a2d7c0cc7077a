#include "VehicleMiniMapManager.h"

#include "MiniMapController.h"
#include "MiniMapVehiclePrefab.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/race/GameEventManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(MiniMapController)

namespace {

constexpr float CameraHeight = 200, MarkerHeight = 100, LineHeight = 100, RoadDepth = 50;
constexpr int CheckPointsBefore = 10, CheckPointsBeyond = 30;                    // where start and finish differ
constexpr float SlowSpeed = 50, FastSpeed = 100, SlowView = 150, FastView = 200; // metres to the map's edge
constexpr float RoadWidth = 26, LineLength = 60, LineWidth = 14;
constexpr int PixelsWide = 342, PixelsHigh = 312; // four for each pixel of the map in a window of 720 lines

LineRenderer& AddRibbon(Object* parent, const char* name, std::vector<Vec3> points, float width, const Colour& colour) {
    auto& line = World::Get().NewObject(name, parent).Add<LineRenderer>();
    line.m_points = std::move(points);
    line.m_width = width;
    line.m_layer = static_cast<int>(Layer::Minimap);
    line.m_hasShadow = false;
    line.m_material.colour = colour;
    return line;
}

// None at the chain's end.
const CheckPoint* Follow(const std::vector<Ref<CheckPoint>>& links) { return links.empty() ? nullptr : links[0].Get(); }

} // namespace

void MiniMapController::OnCreate() {
    m_minimapCamera->m_isMain = false;
    m_minimapCamera->m_isOrthographic = true;
    m_minimapCamera->m_layers = 1u << static_cast<int>(Layer::Minimap);
    m_minimapCamera->m_target = MakeTarget(PixelsWide, PixelsHigh);
    m_picture->m_picture = m_minimapCamera->m_target;
}

std::vector<Vec3> FindRoadLine(const CheckPoint& start, const CheckPoint& end) {
    std::vector<Vec3> points;
    const auto add = [&points](const CheckPoint& checkPoint) {
        points.push_back(checkPoint.m_cpTranform.position - Vec3(0, RoadDepth, 0));
    };
    const bool isCircuit = &start == &end;
    if (!isCircuit) {
        const CheckPoint* before = Follow(start.m_previous);
        for (int i = 0; before && i < CheckPointsBefore; ++i, before = Follow(before->m_previous)) add(*before);
        std::ranges::reverse(points);
    }
    add(start);
    const CheckPoint* next = Follow(start.m_next);
    for (; next && next != &start; next = Follow(next->m_next)) {
        add(*next);
        if (next == &end) break;
    }
    if (isCircuit && next) add(start);
    if (isCircuit || next != &end) return points;
    next = Follow(end.m_next);
    for (int i = 0; next && i < CheckPointsBeyond; ++i, next = Follow(next->m_next)) add(*next);
    return points;
}

VehicleMiniMapManager::VehicleMiniMapManager(AllVehicleManager& allVehicleManager)
    : m_allVehicleManager(allVehicleManager), m_parts(allVehicleManager.m_miniMapController) {
    if (m_parts) m_camTrans = m_parts->m_minimapCamera->GetObject().GetParent();
    AddMarkers();
    const CheckPoint &start = *allVehicleManager.m_raceStartCheckPoint, &end = *allVehicleManager.m_raceEndCheckPoint;
    AddLine(start, "STRAT LINE");
    if (&start != &end) AddLine(end, "END LINE");
    DisableMiniMap();
    GameEventManager::Instance().CountDownStart.Add(this, &VehicleMiniMapManager::OnCountDownStart);
    GameEventManager::Instance().PlayerGameOver.Add(this, &VehicleMiniMapManager::OnGameOver);
    AddRibbon(allVehicleManager.m_bikeParentObject, "RoadLine", FindRoadLine(start, end), RoadWidth, Hex(0xFFF1DC));
}

void VehicleMiniMapManager::AddMarkers() {
    const int count = static_cast<int>(m_allVehicleManager.m_allVehicles.size());
    for (int i = 0; i < count; ++i) {
        auto& marker = MakeMiniMapMarker(m_allVehicleManager.m_bikeParentObject, i == 0);
        marker.SetRenderingOrder(i == 0 ? count * 2 + 1 : 2 * i);
        marker.GetObject().m_name = i == 0 ? "MINIMAP_PLAYER" : "MINIMAP_AI_" + std::to_string(i);
        m_minimapVehicles.push_back(&marker.GetObject());
    }
}

void VehicleMiniMapManager::AddLine(const CheckPoint& checkPoint, const char* name) const {
    const Vec3 middle = checkPoint.m_cpTranform.position + Vec3(0, LineHeight, 0),
               side = checkPoint.m_cpTranform.Right() * (LineLength / 2);
    AddRibbon(m_allVehicleManager.m_bikeParentObject, name, {middle - side, middle + side}, LineWidth, Hex(0x17B8AE))
        .m_order = 1; // over the road, under the bikes
}

void VehicleMiniMapManager::OnCountDownStart() {
    GameEventManager::Instance().CountDownStart.Remove(this, &VehicleMiniMapManager::OnCountDownStart);
    EnableMiniMap();
    FixedUpdateMiniMap();
}

void VehicleMiniMapManager::OnGameOver() {
    GameEventManager::Instance().PlayerGameOver.Remove(this, &VehicleMiniMapManager::OnGameOver);
    m_isOver = true; // a camera shot that ends later must not show the map again
    DisableMiniMap();
}

void VehicleMiniMapManager::EnableMiniMap() {
    if (!m_isOver && m_allVehicleManager.m_sceneData->raceMode != RACE_MODE::eFTUE) Show(true);
}
void VehicleMiniMapManager::DisableMiniMap() { Show(false); }

void VehicleMiniMapManager::Show(bool isShown) {
    m_canUpdate = isShown;
    if (!m_parts) return;
    m_parts->m_minimapCamera->GetObject().SetActive(isShown);
    m_parts->m_minimapCanvas->SetActive(isShown);
}

void VehicleMiniMapManager::FixedUpdateMiniMap() {
    if (!m_canUpdate || !World::Get().m_isWatched) return;
    const auto& vehicles = m_allVehicleManager.m_allVehicles;
    for (std::size_t i = 0; i < vehicles.size(); ++i)
        m_minimapVehicles[i]->SetWorldPose({vehicles[i]->GetPosition() + Vec3(0, MarkerHeight, 0)});
    if (!m_parts) return;
    const Pose player = vehicles.front()->GetPose();
    m_camTrans->SetWorldPose(
        {player.position + Vec3(0, CameraHeight, 0), FromEuler({90, ToEuler(player.rotation).y, 0})});
    const float speed = std::clamp(vehicles.front()->VEHICLE_UPDATER->m_currentSpeed, SlowSpeed, FastSpeed);
    m_parts->m_minimapCamera->m_orthographicSize = MapRange(speed, SlowSpeed, FastSpeed, SlowView, FastView);
}
