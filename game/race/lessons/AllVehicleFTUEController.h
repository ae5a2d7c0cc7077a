#pragma once
// Leads the player through the lessons of a tutorial race, with one opponent at a time. The race loop steps it.
#include "VEHICLE_FTUE_STATES.h"
#include "engine/core/Life.h"

#include <array>
#include <memory>

class AllVehicleManager;
class UIFTUEControlOption;
class VehicleFTUE_Lesson;

class AllVehicleFTUEController {
public:
    explicit AllVehicleFTUEController(AllVehicleManager& allVehicleManager);
    ~AllVehicleFTUEController();

    void DesableAllAI(const AllVehicleManager& allVehicleManager);
    void SwitchCurrentVehicleFTUEState(VEHICLE_FTUE_STATES state);
    VehicleFTUE_Lesson* GetStateInterface(VEHICLE_FTUE_STATES state) const; // none before the first and after the last
    void FixedUpdate();
    VEHICLE_FTUE_STATES CURRENT_FTUE_STATE() const { return m_currentFTUEState; }
    const VehicleFTUE_Lesson* GetAskingLesson() const; // none while no lesson waits for the player

    engine::Ref<UIFTUEControlOption> m_controlOption; // none in league trials

private:
    void HelpPlayer();
    AllVehicleManager& m_allVehicleManager;
    std::array<std::unique_ptr<VehicleFTUE_Lesson>, 6> m_lessons; // by VEHICLE_FTUE_STATES
    VEHICLE_FTUE_STATES m_currentFTUEState = VEHICLE_FTUE_STATES::eNONE;
    float m_secondsAstray = 0; // that the player has spent beside the road without letting go
};
