#pragma once
// Boosts of every kind: button, launch, pick-up, combat. While one runs the drive model pushes harder and the bike may
// ride faster; after it the bonus fades. Seconds throughout.
#include "VehicleFunction.h"

enum class Damage_Type : int;

class VehicleBoost : public VehicleFunction {
public:
    void Init(VehicleUpdater& vehicleUpdater) override;
    void FixedUpdate() override;

    void ApplyTimedBoost(); // the button: its own boost once it has cooled down, else the one that blows have filled
    void ApplyAITimerBoost(bool isBest);
    void JumpStartBoost();
    void ApplyDriftBoost(float boostTimer);
    void ApplyPickUpBoost(float boostTimer);
    void ApplyRampBoost(); // only a sound
    void AddExtraBoost(Damage_Type type);
    void StopBoost();
    void StopBoostSFX(bool allowFadeout);

    float m_boostUsedTime = 0; // in the whole race

private:
    void ApplyBoost();
    void StartBoost(float seconds);
    void UpdateWornBike();
    void UpdateTimer();
    void UpdateBoostFX();
    void UpdateBoostDeplete();
    void PlayNosEffect();
    void StopNosEffect();
    void SetBoostParameter(float value);

    float m_boostTimer = 0, m_boostySpeedLerp = 0;
    bool m_isBoostActive = false; // false in the gaps of a worn bike's boost; the hub's stays true
    bool m_isBoostDeplete = false, m_enableExtraBoostDepleteEffect = false; // button's meter, blows' meter runs down
    float m_extraTimeBoostDepleteTimer = 0;
    float m_boostBreakIntervalTimer = 0;
    bool m_isDamageEffectOn = false;
    bool m_isNosStop = true;
    float m_audioBoostRPMValue = 0;
};
