#pragma once
// The panel of the race's screen that holds the player's buttons and the signs of what happens around the bike.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"

class AllVehicleManager;
class UIInGameControlOptions;
class Vehicle;
class VehicleInputManager;
namespace Vask_Combat {
class Character;
}

class IngameHUD : public engine::Component {
public:
    engine::Ref<engine::Group> m_canvasGroup;
    engine::Ref<engine::Object> controllerParrent, PauseButtonObject, wrongTurnText;
    engine::Ref<engine::Rect> nearByVehicleObject; // marks the bike right behind the player
    engine::Ref<engine::Object> warningGO;         // shown when its rider is about to attack
    engine::Ref<engine::Label> nearByVehicleName;
    engine::Maybe<engine::Label> m_speedoMeterTxt;
    engine::Maybe<engine::Shape> m_driftMeter; // for developers
    FIELDS(m_canvasGroup, controllerParrent, PauseButtonObject, wrongTurnText, nearByVehicleObject, warningGO,
           nearByVehicleName, m_speedoMeterTxt, m_driftMeter)
    HANDLERS(PauseButtonPressed, OnClickDevButton)

    void Initialize();
    void CustomUpdate(); // once a frame
    void LoadController(const std::string& layout);
    void LoadFTUEController(const std::string& layout); // buttons with the tutorial's lessons
    void PauseButtonPressed();
    void Pause();
    void OnClickDevButton();

    engine::Ref<AllVehicleManager> m_allvehicleManager;
    engine::Ref<Vehicle> m_vehicle;
    engine::Ref<VehicleInputManager> m_vehicleInputManager;
    engine::Ref<Vask_Combat::Character> mPlayerCharacter;
    engine::Ref<UIInGameControlOptions> m_loadedControl;
    bool m_canTakeInput = false; // from the end of the countdown on

private:
    void EnableCanvasGroup();
    void EnableInput();
    void UpdateBoostBars();
    void UpdateVehicleBehind();
    void UpdateDriftMeter() const;
    engine::Ref<engine::Object> m_devPanel;
};
