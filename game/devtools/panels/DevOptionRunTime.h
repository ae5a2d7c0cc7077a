/*
 * Offers switches for races in two groups that work at different times. The first group copies its
 * toggles into static values of Utilities, which a race reads when it is set up. The second group,
 * whose names start with m_runTime, acts on the running race at once and needs one to exist.
 * OnEnable refreshes the second group from the race, while the first keeps what the tester chose.
 */
#pragma once
// Changes how races are set up and run, without a new build. What it sets is off again at the next start.
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"
#include "game/shell/Utilities.h"

// A declaration is enough here, as the class just keeps a Ref to it; the source file includes the
// full type.
class AllVehicleManager;

class DevOptionRunTime : public engine::Component {
public:
    // Read when a race is set up; some also work in the running race.
    engine::Ref<engine::Toggle> m_disableIngameUI, m_destroySideWall, m_disableEnvironment, m_loadLowEndScene,
        m_changeAICountAI, m_changeCamFarClip, m_changeCamNearClip, m_disableIK, m_disablePPS, m_disableCombat,
        m_disableCharVisual, m_disableVehVisual, m_disableObsPickups, m_stopSensor, m_stopMovement, m_stopSideWall,
        m_stopVehToVeh, m_stopObstacle, m_stopBoost, m_stopLocking;
    // The boxes supply values, while toggles such as m_changeAICountAI switch their use on. Both
    // parts are set independently and in either order.
    engine::Ref<engine::TextInput> m_aiCountInputFeild, m_camFarClipInputFeild; // the latter for both clip planes
    // For the running race, at once.
    engine::Ref<engine::Toggle> m_runTimeSideWall1, m_runTimeSideWall2, m_runTimeEnvironment, m_runTimePickUp,
        m_runTimeStaticObs, m_runTimeDynamicObs, m_runTimePSToggel, m_runTimeMiniMapToggel;
    engine::Ref<engine::Slider> m_resolutionValSlider;
    engine::Ref<engine::Label> m_resolutionValText;
    // New controls have to be listed here, and new handlers in HANDLERS below, besides being
    // declared.
    FIELDS(m_disableIngameUI, m_destroySideWall, m_disableEnvironment, m_loadLowEndScene, m_changeAICountAI,
           m_changeCamFarClip, m_changeCamNearClip, m_disableIK, m_disablePPS, m_disableCombat, m_disableCharVisual,
           m_disableVehVisual, m_disableObsPickups, m_stopSensor, m_stopMovement, m_stopSideWall, m_stopVehToVeh,
           m_stopObstacle, m_stopBoost, m_stopLocking, m_aiCountInputFeild, m_camFarClipInputFeild,
           m_resolutionValSlider, m_resolutionValText, m_runTimeSideWall1, m_runTimeSideWall2, m_runTimeEnvironment,
           m_runTimePickUp, m_runTimeStaticObs, m_runTimeDynamicObs, m_runTimePSToggel, m_runTimeMiniMapToggel)
    HANDLERS(OnCloseClick, OnDisableIngameUIValueChanged, OnDisableSideWallValueChanged,
             OnDisableEnvironmnetValueChanged, OnLoadLowEndSceneValueChanged, OnChangeAIValueChanged,
             OnCamFarClipToggleValueChanged, OnCamNearClipToggleValueChanged, OnDisableIKValueChanged,
             OnDisablePPSValueChanged, OnDisableCombatValueChanged, OnDisableCharVisualValueChanged,
             OnDisableVehiclVisalValueChanged, OnDisableObsPickupsValueChanged, OnStopSensorValueChanged,
             OnStopMovementValueChanged, OnStopSideWallValueChanged, OnStopVehToVehValueChanged,
             OnStopObstacleValueChanged, OnStopBoostValueChanged, OnStopLockValueChanged, OnChangeAICountChanged,
             OnCamFarClipInputValueChanged, OnCamNearClipInputValueChanged, DisableShadows, OnRunTimeSideWall1,
             OnRunTimeSideWall2, OnRunTimeEnvironment, OnRunTimePickUps, OnRunTimeStaticObs, OnRunDynamicObs,
             OnRunDisableParticleSystem, OnRunDisableMinimap, OnResolutionValueChange, OnResolutionValueApply)

    void OnCloseClick();
    // This handler and those after it, down to OnStopLockValueChanged, copy one toggle into one
    // static flag. They need no race, and since the flags are static, they outlast both this panel
    // and the race.
    void OnDisableIngameUIValueChanged() { Utilities::m_disableInGameUI = m_disableIngameUI->m_isOn; }
    // The toggle and the flag have different names here: m_destroySideWall sets m_disableSideWall.
    // OnStopSideWallValueChanged sets another flag, m_stopSideWall, so the two options can be
    // combined freely.
    void OnDisableSideWallValueChanged() { Utilities::m_disableSideWall = m_destroySideWall->m_isOn; }
    void OnDisableEnvironmnetValueChanged() { Utilities::m_disableEnvironment = m_disableEnvironment->m_isOn; }
    void OnLoadLowEndSceneValueChanged() { Utilities::m_loadLowEndScene = m_loadLowEndScene->m_isOn; }
    // Sets the switch but not the number; that comes from OnChangeAICountChanged, which stores it
    // in Utilities::m_totalAICount.
    void OnChangeAIValueChanged() { Utilities::m_changeAICount = m_changeAICountAI->m_isOn; }
    // As with the opponents, this is the switch alone. The distance is stored by
    // OnCamFarClipInputValueChanged.
    void OnCamFarClipToggleValueChanged() { Utilities::m_changeCamFarClip = m_changeCamFarClip->m_isOn; }
    void OnCamNearClipToggleValueChanged() { Utilities::m_changeCamNearClip = m_changeCamNearClip->m_isOn; }
    void OnDisableIKValueChanged() { Utilities::m_disbaleIK = m_disableIK->m_isOn; }
    void OnDisablePPSValueChanged() { Utilities::m_disablePPS = m_disablePPS->m_isOn; }
    void OnDisableCombatValueChanged() { Utilities::m_disableCombat = m_disableCombat->m_isOn; }
    void OnDisableCharVisualValueChanged() { Utilities::m_disableCharVisual = m_disableCharVisual->m_isOn; }
    void OnDisableVehiclVisalValueChanged() { Utilities::m_disableVehVisual = m_disableVehVisual->m_isOn; }
    void OnDisableObsPickupsValueChanged() { Utilities::m_disableObsPickups = m_disableObsPickups->m_isOn; }
    void OnStopSensorValueChanged() { Utilities::m_stopSensor = m_stopSensor->m_isOn; }
    void OnStopMovementValueChanged() { Utilities::m_stopMovement = m_stopMovement->m_isOn; }
    void OnStopSideWallValueChanged() { Utilities::m_stopSideWall = m_stopSideWall->m_isOn; }
    void OnStopVehToVehValueChanged() { Utilities::m_stopVehToVeh = m_stopVehToVeh->m_isOn; }
    void OnStopObstacleValueChanged() { Utilities::m_stopObstacle = m_stopObstacle->m_isOn; }
    void OnStopBoostValueChanged() { Utilities::m_stopBoost = m_stopBoost->m_isOn; }
    void OnStopLockValueChanged() { Utilities::m_stopLocking = m_stopLocking->m_isOn; }

    // These three parse text, put the accepted value back into the box, and keep the old value
    // when the text is no number.
    void OnChangeAICountChanged();
    void OnCamFarClipInputValueChanged();
    void OnCamNearClipInputValueChanged();

    // Acts on the current mood instead of a flag. There is no toggle for it, and no handler here
    // brings the shadows back.
    void DisableShadows();
    // From here to OnRunDisableMinimap the handlers return without effect unless a race is fully
    // loaded.
    void OnRunTimeSideWall1();
    void OnRunTimeSideWall2();
    void OnRunTimeEnvironment();
    void OnRunTimePickUps();
    void OnRunTimeStaticObs();
    void OnRunDynamicObs();
    void OnRunDisableParticleSystem();
    void OnRunDisableMinimap();
    // Shows the slider's value as text; OnResolutionValueApply is the step that changes the
    // resolution.
    void OnResolutionValueChange();
    void OnResolutionValueApply();

    void OnEnable() override; // a new race starts with everything on

private:
    // Kept to compare with the present race in OnEnable, which tells a new race from a reopened
    // panel. The handlers look the race up afresh instead of using this.
    engine::Ref<AllVehicleManager> m_race; // whose state was shown last
};
