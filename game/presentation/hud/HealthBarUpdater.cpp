#include "HealthBarUpdater.h"

#include "engine/core/Template.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderers.h"
#include "game/combat/VehicleHealth.h"
#include "game/presentation/minimap/VehicleMiniMapManager.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/GameEventManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

using namespace engine;

namespace {
constexpr float Above = 2, HalfWidth = 0.45f, HalfHeight = 0.05f, Rim = 0.025f;

// Two bones: the background, and the remaining health, which is scaled from the left.
MeshRef MakeBar() {
    MeshBuilder mesh;
    const auto card = [&mesh](float left, float low, float right, float high, float near) {
        mesh.Quad({left, low, near}, {left, high, near}, {right, high, near}, {right, low, near});
    };
    mesh.SetPaint({{0.04f, 0.03f, 0.08f}, 0});
    card(-HalfWidth - Rim, -HalfHeight - Rim, HalfWidth + Rim, HalfHeight + Rim, 0);
    mesh.SetBone(1);
    mesh.SetPaint({{1, 1, 1}, 0, 0.7f});
    card(0, -HalfHeight, 2 * HalfWidth, HalfHeight, -0.12f);
    return mesh.Build("lit", 2);
}
} // namespace

Part& AddHealthBar(Part& bike) {
    static const MeshRef mesh = MakeBar();
    Part& bar = bike.Child("HealthBar");
    bar.pose.position = {0, Above, 0};
    bar.Child("Health").pose.position = {-HalfWidth, 0, 0};
    bar.Add<FaceCamera>();
    bar.Add<FigureRenderer>([](FigureRenderer& figure) {
        figure.SetMesh(mesh);
        figure.m_hasShadow = figure.m_isVisible = false;
        figure.m_bones = {&figure.GetObject(), &FindNamed(figure.GetObject(), "Health")};
    });
    bar.Add<HealthBarUpdater>([](HealthBarUpdater& updater) {
        updater.m_myVehicle = updater.GetObject().GetInParents<Vehicle>();
        updater.m_healthBar = updater.GetObject().Get<FigureRenderer>();
        updater.m_filler = &FindNamed(updater.GetObject(), "Health");
    });
    return bar;
}

void FaceCamera::OnLateFrame() {
    const Camera* eye = Camera::Main();
    if (!eye) return;
    Pose pose = GetObject().GetWorldPose();
    pose.rotation = LookRotation(pose.position - eye->GetObject().GetWorldPose().position);
    GetObject().SetWorldPose(pose);
}

void HealthBarUpdater::OnStart() {
    GameEventManager::Instance().AllVehicleManagerInitialised.Add(this, &HealthBarUpdater::Listen);
}

void HealthBarUpdater::Listen() {
    if (!m_myVehicle->m_isAI) return; // the player's health is on the HUD
    m_myVehicle->VEHICLE_UPDATER->m_vehicleHealth->ActionHealthChangeNormalized.Add(this,
                                                                                    &HealthBarUpdater::OnChageHealth);
}

// Close-ups hide the minimap, and this bar with it.
void HealthBarUpdater::OnFrame() {
    m_healthBar->m_isVisible =
        m_isShown && m_myVehicle->VEHICLE_UPDATER->m_allVehicleManager.m_vehicleMiniMapManager->IsMiniMapActive();
}

void HealthBarUpdater::OnChageHealth(float health) {
    m_isShown = health > 0;
    const float opacity = m_healthBar->m_material.colour.a; // ClearSight may be fading the bike
    m_healthBar->m_material.colour = Lerp(emptyHealthColor, fullHealthColor, health).WithAlpha(opacity);
    m_filler->m_local.scale.x = health;
}
