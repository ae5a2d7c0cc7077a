/*
 * Keeps the lessons in an array indexed by state and steps the current one. The lessons themselves
 * call SwitchCurrentVehicleFTUEState to go on, which starts the next one. While the state is
 * eNONE, nothing is stepped and the player gets no help.
 */
#include "AllVehicleFTUEController.h"

#include "Lessons.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleInputManager.h"
#include "game/vehicles/VehicleUpdater.h"
#include "game/vehicles/ai/VehicleAI_InputManager.h"

#include <cmath>

// The order must be that of VEHICLE_FTUE_STATES, since GetStateInterface uses the state as the
// index; the null at 0 stands for eNONE. The race must already have its player vehicle, as the
// lessons read it while they are built.
AllVehicleFTUEController::AllVehicleFTUEController(AllVehicleManager& allVehicleManager)
    : m_allVehicleManager(allVehicleManager), m_lessons{nullptr,
                                                        std::make_unique<VehicleFTUE_Turn>(allVehicleManager),
                                                        std::make_unique<VehicleFTUE_Ability_1>(allVehicleManager),
                                                        std::make_unique<VehicleFTUE_Boost>(allVehicleManager),
                                                        std::make_unique<VehicleFTUE_Kick>(allVehicleManager),
                                                        std::make_unique<VehicleFTUE_Ability_2>(allVehicleManager)} {}

// Defined here because the header only declares VehicleFTUE_Lesson, and unique_ptr needs the whole
// type to delete it.
AllVehicleFTUEController::~AllVehicleFTUEController() = default;

void AllVehicleFTUEController::DesableAllAI(const AllVehicleManager& allVehicleManager) {
    for (const auto& vehicle : allVehicleManager.m_allAIVehicles)
        vehicle->VEHICLE_UPDATER->SwitchCurrentVehicleState(VEHICLE_STATE::eVEHICLE_HIDE);
}

VehicleFTUE_Lesson* AllVehicleFTUEController::GetStateInterface(VEHICLE_FTUE_STATES state) const {
    return m_lessons.at(static_cast<std::size_t>(state)).get();
}

const VehicleFTUE_Lesson* AllVehicleFTUEController::GetAskingLesson() const {
    const VehicleFTUE_Lesson* lesson = GetStateInterface(m_currentFTUEState);
    return lesson && lesson->IsAsking() ? lesson : nullptr;
}

void AllVehicleFTUEController::SwitchCurrentVehicleFTUEState(VEHICLE_FTUE_STATES state) {
    // The new state is stored before Initialise runs, so the lesson already counts as current
    // there. Asking for the state that is already set does not restart its lesson.
    if (std::exchange(m_currentFTUEState, state) == state) return;
    if (VehicleFTUE_Lesson* lesson = GetStateInterface(state)) lesson->Initialise();
}

void AllVehicleFTUEController::FixedUpdate() {
    VehicleFTUE_Lesson* lesson = GetStateInterface(m_currentFTUEState);
    if (!lesson) return;
    HelpPlayer();
    // If the lesson switches the state in here, the next one is initialised at once but first
    // stepped in the following step.
    lesson->FixedUpdate();
}

// Keeps a beginner on the road: the bike steers itself whenever he doesn't. If he keeps a button pressed beside the
// road, it ignores him until he lets go.
void AllVehicleFTUEController::HelpPlayer() {
    constexpr float MostSecondsAstray = 1.5f;
    VehicleUpdater& player = *m_allVehicleManager.m_playerVehicle->VEHICLE_UPDATER;
    // A reference: setting it to 0 below overrides the player's input itself.
    float& steering = m_allVehicleManager.m_playerInputManager->m_finalHorizonatlValue;
    const bool isAstray = std::abs(player.m_distanceFromCPVerticlePlane) > m_allVehicleManager.m_roadWidthFromCenter;
    // Time beside the road adds up even while he steers. Back on the road it is cleared only once
    // he lets go, so a button held for more than 1.5 seconds out there stays ignored after his
    // return.
    if (isAstray) m_secondsAstray += m_allVehicleManager.m_stepTime;
    else if (steering == 0) m_secondsAstray = 0;
    if (m_secondsAstray > MostSecondsAstray) steering = 0;
    if (steering == 0) player.SetDriveAssist();
    // In the middle there is room for the opponent: on the racing line he may find none.
    m_allVehicleManager.m_playerVehicle->m_vehicleAI_InputManager->m_pathFollow = PATH_FOLLOW_TYPE::eFTUE_Path;
}
