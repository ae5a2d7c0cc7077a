#pragma once
// Turns the player's controls into steering and throttle. The bike always accelerates unless it brakes.
#include "engine/core/Component.h"
#include "engine/core/Names.h"

class AllVehicleManager;
class VehicleUpdater;

NAMED_ENUM(INPUT_CONTROL_TYPE, eRIGHT_LEFT_BUTTONS_CONTROL, eTILT_CONTROL, eD_PAD_CONTROL)

class VehicleInputManager : public engine::Component {
public:
    void Initialise(AllVehicleManager& allVehicleManager);
    void UpdateInputManager(); // once a frame

    void RightPressed();
    void RightReleased() { m_rightPressed = false; }
    void LeftPressed();
    void LeftReleased() { m_leftPressed = false; }
    void BreakButtonPressed();
    void BreakButtonReleased() { m_breakButtonPressAndHold = false; }
    void BoostPressed() { m_boostPressed = true; }
    void ResetPressed() { m_resetPressed = true; }
    bool IS_BREKE_PRESSED_STATE() const { return m_brakePressed || m_breakButtonPressAndHold; }

    float m_finalHorizonatlValue = 0;                    // -1..1, to the right
    float m_finalVerticleValue = 0;                      // 1, or 0 while braking
    bool m_resetPressed = false, m_boostPressed = false; // until the bike has taken them
    bool m_turnRightLeftPressed = false;                 // both at once
    INPUT_CONTROL_TYPE m_inputControlType = INPUT_CONTROL_TYPE::eRIGHT_LEFT_BUTTONS_CONTROL;
    float m_horizontalContrlValue = 0; // what tilt or pad steers, -1..1
    float m_minBreakDuration = 0.5f;   // seconds that a tap brakes

private:
    void UpdateMovementValues();
    void UpdateButtonTurningValues(const VehicleUpdater& player);
    void UpdateTiltValue(const VehicleUpdater& player);
    void GenerateFinalInputValues();

    engine::Ref<AllVehicleManager> m_allVehicleManager;
    float m_horizontalValue = 0;
    bool m_rightPressed = false, m_leftPressed = false, m_brakePressed = false, m_breakButtonPressAndHold = false;
    int m_newSide = 0; // 1 or -1: where the player has pressed since the last frame
    float m_brakeSwiped = 0;
    float m_leftTurnMinTimer = 0.1f, m_rightTurnMinTimer = 0.1f;
};
