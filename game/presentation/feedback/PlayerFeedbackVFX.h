#pragma once
// What the player sees of his own race: numbers and words over the picture, and effects on bikes and riders. Its signs
// hide themselves.
#include "FeedbackSign.h"
#include "PlayerFeedback.h"
#include "engine/interface/Elements.h"
#include "game/presentation/effects/eVFXName.h"
#include "game/records/RaceMode.h"

namespace engine {
class Particles;
}

class PlayerFeedbackVFX : public PlayerFeedback { // on the canvas of its signs
public:
    engine::Ref<engine::Rect> m_parentCanvasRect;
    engine::Ref<engine::Label> m_LapText, m_InAirTimeText, mDriftTimeText; // shown and hidden with their parents
    engine::Ref<engine::Label> m_playerGainFeedbackText, m_playerLooseFeedbackText, m_OpponentNegativeFeedbackText;
    engine::Ref<FeedbackSign> m_critHealthPlayerGo, m_critHealthAIGo;
    engine::Ref<engine::Object> successAbilityObject, m_healthDrainLogo, m_criticalHealthNotification;
    engine::Ref<FeedbackSign> m_abilityNamePlayableDirector, m_KO;
    engine::Ref<engine::Label> m_abilityNameText_1, m_abilityNameText_2;
    FIELDS(m_parentCanvasRect, m_LapText, m_InAirTimeText, mDriftTimeText, m_playerGainFeedbackText,
           m_playerLooseFeedbackText, m_OpponentNegativeFeedbackText, m_critHealthPlayerGo, m_critHealthAIGo,
           successAbilityObject, m_healthDrainLogo, m_criticalHealthNotification, m_abilityNamePlayableDirector, m_KO,
           m_abilityNameText_1, m_abilityNameText_2)

    void Initialize() override;
    void HealthChange(float healthPercentage) override;
    void PlayerAsDealer(const RPGStats& hit) override;
    void PlayerAsReciverRPG(const RPGStats& hit) override;
    void OnSuccessReversal() override;
    void OnLapCompletion(int lapCount) override;
    void OnBikeJump() override;
    void OnBikeLand() override;
    void OnDriftStart() override;
    void OnDriftEnd() override;
    void OnBoostStart() override;
    void OnWallCollisionEnter(const engine::ContactPoint&) override;
    void OnWallCollisionExit() override;
    void OnPlayerReset() override;
    void OnVehicleCollisionEnter(const engine::ContactPoint&) override;
    void OnVehicleCollisionExit() override;
    void OnMoneyChange(float currentValue, float lastValue) override;
    void PlayerKnockout() override;
    void HealthDrainStarted(bool isActive) override;
    void OnGameOver() override;
    void OnAbilityExecution(Vask_Combat::BaseAttack* baseAttack) override;

    void OnFrame() override;
    void OnDisable() override;

private:
    RACE_MODE GetRaceMode() const;
    void Play(eVFXName effect, engine::Object* at, engine::Vec3 offset = engine::Vec3(0)) const;
    void PlayOnRider(eVFXName effect, const Vask_Combat::Character* rider) const;
    // `beside` is metres to the right and up in the picture. Without a rider the sign keeps its own place.
    void ShowBy(const Vask_Combat::Character* rider, FeedbackSign& sign, engine::Vec2 beside) const;
    void ShowAt(FeedbackSign& sign, engine::Vec2 place) const; // or above a sign that stands there
    void ShowNumber(engine::Label& label, const std::string& text) const;
    void ShowDamage(const RPGStats& hit);
    void ShowTouch(engine::Particles& sparks, eVFXName bump, const engine::ContactPoint& contact);
    void ShowHit(const RPGStats& hit) const;
    void DisableSuccessAbilityObject();
    void DisableLapNum();
    void DisableDriftTime();
    void ShowDrainLogo();
    void HideDrainLogo();
    void EndJump();
    void ClearCloseUps();
    bool IsWarned() const;
    void SlowMotionEffect();
    void ResetTimeScale();

    engine::Ref<engine::Particles> m_wallCollisionPS, m_vehicleToVehicleCollisionPS;
    double m_bumped = 0; // time of the last touch
    float m_health = 1;
    float m_InAirTime = 0, mDriftTime = 0, mDriftStartSpeed = 0;
    bool m_bikeInAir = false, mDriftStarted = false, m_wasCloseUp = false, m_isDrainSigned = false;
    bool m_isOver = false; // for the player, whose bike rides on behind the results
};
