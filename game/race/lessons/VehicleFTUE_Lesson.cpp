/*
 * What the lessons share: asking the player for a move, and directing the opponent and the meters.
 * Ask either pauses the race and shows the control, whose press comes back through Answer, or,
 * without controls, starts a countdown in FixedUpdate that ends with Perform. Both ways lead to
 * OnUIActionPerformed. ShowOpponent chooses the opponent's vehicle, so it must come before a
 * lesson paces him, measures his lead or speaks to his rider.
 */
#include "VehicleFTUE_Lesson.h"

#include "AllVehicleFTUEController.h"
#include "engine/physics/Body.h"
#include "engine/physics/Wheel.h"
#include "game/combat/Character.h"
#include "game/combat/HypeController.h"
#include "game/presentation/hud/lessons/UIFTUEControlOption.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/race/CheckPointParent.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleMovement.h"
#include "game/vehicles/VehicleUpdater.h"
#include "game/vehicles/ai/VehicleAISkillManager.h"

#include <algorithm>

using namespace engine;
using Vask_Combat::Character;

namespace {
constexpr float Patience = 3;          // seconds
const Vec3 BehindPlayer(3, 0.3f, -11); // metres, on his free side
constexpr float ClosesIn = 0.5f;       // m_moveTowardsDotValueBound: moved to the player even at an angle to the road
constexpr float CatchUpPart = 1.1f;    // of the player's speed
constexpr float CatchesUp = 25, Hurries = 100, Waits = -150; // speed units
constexpr int MostBehind = 3, MostAhead = 4;                 // checkpoints
} // namespace

VehicleFTUE_Lesson::VehicleFTUE_Lesson(AllVehicleManager& race)
    : m_allVehicleManager(race), m_playerVehicle(race.m_playerVehicle) {}

void VehicleFTUE_Lesson::Initialise() {
    m_isAsking = false;
    m_patience = 0;
}

void VehicleFTUE_Lesson::FixedUpdate() {
    // Zero means that no countdown runs. The step that takes it to zero or below makes the move,
    // and the first test then keeps it from being made twice.
    if (m_patience > 0 && (m_patience -= StepTime()) <= 0) {
        Perform();
        OnUIActionPerformed();
    }
    // Comes after the countdown, so the lesson sees in the same step that the move was made.
    Step();
}

void VehicleFTUE_Lesson::Ask() {
    UIFTUEControlOption* controls = m_allVehicleManager.m_allVehicleFTUEController->m_controlOption;
    // Just one of the two is set: with controls he is waited for without limit, without them for
    // three seconds.
    m_isAsking = controls;
    m_patience = controls ? 0 : Patience;
    if (!controls) return;
    m_allVehicleManager.OnGamePause();
    // The callback holds `this`, so the lesson must live for as long as the control can be
    // pressed.
    controls->ChangeIngameFTUEState(GetState(), [this] { Answer(); });
}

void VehicleFTUE_Lesson::Answer() {
    // Cleared before the lesson hears of the answer, so that it no longer counts as asking by
    // then.
    m_isAsking = false;
    m_allVehicleManager.OnGameResume();
    OnUIActionPerformed();
}

// ---- The opponent.

void VehicleFTUE_Lesson::ShowOpponent() {
    const AllVehicleManager& race = m_allVehicleManager;
    race.m_allVehicleFTUEController->DesableAllAI(race);
    // The race needs at least two vehicles, or at() throws.
    m_aiVehicle = race.m_allVehicles.at(1);
    m_aiVehicle->VEHICLE_UPDATER->SwitchCurrentVehicleState(VEHICLE_STATE::eVEHICLE_SHOW);
    PutOpponentBehind();
}

void VehicleFTUE_Lesson::BringOpponentAlongside() {
    // Set on each call, because the boost lesson changes both values.
    m_allVehicleManager.m_lockMoveStrength = m_allVehicleManager.m_ftueLockStrength;
    m_allVehicleManager.m_moveTowardsDotValueBound = ClosesIn;
    ShowOpponent();
}

// Out of sight, but not far: he is beside the player, or past him, within two seconds.
void VehicleFTUE_Lesson::PutOpponentBehind() {
    VehicleUpdater &hub = *m_aiVehicle->VEHICLE_UPDATER, &player = *m_playerVehicle->VEHICLE_UPDATER;
    // With the player's checkpoint and lap, his lead reads 0 right after the move, although he is
    // 11 metres behind.
    hub.m_currentCheckPoint = player.m_currentCheckPoint;
    hub.m_currentLapCount = player.m_currentLapCount;
    // Only the sideways part is mirrored: 3 when the player's distance is above 0, otherwise -3.
    const float towardMiddle = player.m_distanceFromCPVerticlePlane > 0 ? 1.0f : -1.0f;
    const Pose place = m_playerVehicle->GetPose();
    hub.PlaceOnTrack({place.ToWorld(BehindPlayer * Vec3(towardMiddle, 1, 1)), place.rotation});
    const auto &own = m_aiVehicle->m_allWheels, &others = m_playerVehicle->m_allWheels;
    // Stops at the shorter list, as the two vehicles may differ in their number of wheels.
    for (std::size_t i = 0; i < std::min(own.size(), others.size()); ++i)
        own[i]->m_motorTorque = others[i]->m_motorTorque;
    SetPace(CatchesUp);
    hub.m_vehicleMovement->SkipRubberBand();
    // If the player rides at 40, the opponent starts at 44 and so gains on him at once.
    hub.m_vehicleRigidbody->SetVelocity(player.m_vehicleRigidbody->GetVelocity() * CatchUpPart);
}

int VehicleFTUE_Lesson::FindLead() const {
    const int count = static_cast<int>(m_allVehicleManager.m_checkPointParent->m_checkPointsList.size());
    const int lead = m_aiVehicle->VEHICLE_UPDATER->m_currentCheckPoint->m_listIndex -
                     m_playerVehicle->VEHICLE_UPDATER->m_currentCheckPoint->m_listIndex;
    // Takes the shorter way round the lap. With 100 checkpoints, the opponent at 2 and the player
    // at 98, the difference is -96; (-96 + 150) % 100 - 50 gives 4 ahead. Adding `count` keeps the
    // sum above zero, since % would keep a minus sign. The list must not be empty.
    return (lead + count + count / 2) % count - count / 2;
}

void VehicleFTUE_Lesson::PaceOpponent() {
    const int lead = FindLead();
    if (lead == 0) return SetPace(0);
    // Three behind or four ahead is too far, and he is put back behind the player; but not during
    // a fall.
    const bool isLost = lead <= -MostBehind || lead >= MostAhead;
    if (isLost && m_aiVehicle->m_vehicleCurrentState != VEHICLE_STATE::eFALL) PutOpponentBehind();
    // Level with the player in laps, but for the way between them across the line.
    VehicleUpdater &hub = *m_aiVehicle->VEHICLE_UPDATER, &player = *m_playerVehicle->VEHICLE_UPDATER;
    const int between = hub.m_currentCheckPoint->m_ingameListIndex - player.m_currentCheckPoint->m_ingameListIndex;
    // With the opponent at 1 and the player at 98, `between` is negative though he leads: he has
    // crossed the line first and gets one lap more. The other way round he gets one less.
    hub.m_currentLapCount = player.m_currentLapCount + (between < 0 && lead > 0) - (between > 0 && lead < 0);
    SetPace(lead < 0 ? Hurries : Waits);
}

void VehicleFTUE_Lesson::SetPace(float rubberBandSpeed) {
    m_aiVehicle->VEHICLE_AI_SKILL_MANAGER->UpdateVehicleSkillForFTUE(rubberBandSpeed);
}

// ---- The riders.

Character& VehicleFTUE_Lesson::GetRider() const { return *m_playerVehicle->m_playerCharacter; }
Character& VehicleFTUE_Lesson::GetOpposingRider() const { return *m_aiVehicle->m_playerCharacter; }

void VehicleFTUE_Lesson::SetHype(int ability, float percent) {
    const auto place = static_cast<std::size_t>(ability);
    // A rider without that ability is passed over; a negative number turns into a huge one and is
    // passed over too.
    if (place < GetRider().abilities.size())
        GetRider().m_hypeManager->SetAbilityHypeByPercentage(*GetRider().abilities[place], percent);
}

void VehicleFTUE_Lesson::LetThemPunch(bool isOn) {
    for (Character* rider : {&GetRider(), &GetOpposingRider()}) isOn ? rider->StartAutoPunch() : rider->StopAutoPunch();
}

float VehicleFTUE_Lesson::StepTime() const { return m_allVehicleManager.m_stepTime; }
