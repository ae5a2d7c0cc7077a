#include "LessonView.h"

#include "PlayerCameraData.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/lessons/AllVehicleFTUEController.h"
#include "game/race/lessons/VehicleFTUE_Lesson.h"
#include "game/vehicles/Vehicle.h"

using namespace engine;

namespace {

constexpr int Priority = 10; // above the chase, below the shots of special moves

struct Glide { // offsets from the player's bike, with the opponent on its right
    const char* camera;
    Vec3 from, to, aim;
    float fieldOfView;
    float staysFor; // seconds after the answer
};
const Glide IntoBend{"Lesson", {0, 1.8f, -4.6f}, {-0.8f, 1.1f, -3.4f}, {1.5f, 1.2f, 10}, 60, 0};
const Glide FarAhead{"Duel", {0, 1.8f, 1.5f}, {0, 1.6f, 3}, {0, 0.9f, 0}, 13, 0}; // aims at the opponent
const Glide FaceToFace{"Duel", {-0.4f, 1.5f, 4.6f}, {0.9f, 1.1f, 3.6f}, {0.4f, 0.9f, 0}, 44, 1};
constexpr float ForWords = 0.9f; // metres that the aim moves: leaves room for text on the right

const Glide& GlideFor(VEHICLE_FTUE_STATES lesson) {
    if (lesson == VEHICLE_FTUE_STATES::eTURN) return IntoBend;
    return lesson == VEHICLE_FTUE_STATES::eBOOST ? FarAhead : FaceToFace;
}

} // namespace

void LessonView::OnFrame() {
    const AllVehicleManager* race = AllVehicleManager::SharedInstance();
    if (!race || !race->m_allVehicleFTUEController) return;
    const VehicleFTUE_Lesson* asking = race->m_isPaused ? race->m_allVehicleFTUEController->GetAskingLesson() : nullptr;
    if (std::exchange(m_shown, asking) != asking && asking) Show(*asking);
    else if (!asking && m_camera && (m_staysFor -= GetWorld().m_frameSeconds) <= 0) Hide();
}

void LessonView::Hide() {
    m_camera->m_priority = 0;
    m_camera->GetObject().SetActive(false);
    m_camera = nullptr;
}

void LessonView::Show(const VehicleFTUE_Lesson& lesson) {
    if (m_camera) Hide();
    Vehicle& player = *AllVehicleManager::SharedInstance()->m_playerVehicle;
    Vehicle* opponent = lesson.GetOpponent();
    const Glide& glide = GlideFor(lesson.GetState());
    const bool isOnLeft = opponent && player.GetPose().ToLocal(opponent->GetPosition()).x < 0;
    const Vec3 side(isOnLeft ? -1.0f : 1.0f, 1, 1);
    m_camera = &FindNamed<VirtualCamera>(GetObject(), glide.camera);
    CameraDolly& dolly = *m_camera->GetObject().Get<CameraDolly>();
    m_camera->m_offset = dolly.m_from = glide.from * side;
    dolly.m_to = glide.to * side;
    m_camera->m_follow = m_camera->m_lookAt = &player.GetObject();
    if (&glide == &FarAhead && opponent) m_camera->m_lookAt = &opponent->GetObject();
    m_camera->m_aimOffset = glide.aim * side - Vec3(&glide == &FaceToFace ? ForWords : 0, 0, 0);
    m_camera->m_fieldOfView = glide.fieldOfView;
    m_camera->m_priority = Priority;
    m_camera->GetObject().SetActive(true);
    m_staysFor = glide.staysFor;
}
