#pragma once
// One method for each event of the player's rider, his bike and the race. Subclasses show them or make them heard.
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class AllVehicleManager;
struct RPGStats;
namespace engine {
struct ContactPoint;
}
namespace Vask_Combat {
class BaseAttack;
class Character;
} // namespace Vask_Combat

class PlayerFeedback : public engine::Component {
public:
    virtual void Initialize(); // when the bikes stand on the grid

    virtual void HealthChange(float) {} // 0 to 1
    virtual void PlayerAsDealer(const RPGStats&) {}
    virtual void PlayerAsReciverRPG(const RPGStats&) {}
    virtual void OnReversalButtonActivation() {} // an opponent's ability is on its way
    virtual void DisableAllIndicators() {}
    virtual void DisableReversalIndicator() {}
    virtual void OnSuccessReversal() {}
    virtual void OnLateReversal() {}
    virtual void OnLapCompletion(int) {} // completed laps
    virtual void OnLockingAIReference() {}
    virtual void OnBreakLockingAIReference() {}
    virtual void OnBikeJump() {}
    virtual void OnBikeLand() {}
    virtual void OnDriftStart() {}
    virtual void OnDriftEnd() {}
    virtual void OnBoostStart() {}
    virtual void OnBoostStop() {}
    virtual void OnWallCollisionEnter(const engine::ContactPoint&) {}
    virtual void OnWallCollisionStay(const engine::ContactPoint&) {}
    virtual void OnWallCollisionExit() {}
    virtual void OnPlayerReset() {}
    virtual void OnVehicleCollisionEnter(const engine::ContactPoint&) {}
    virtual void OnVehicleCollisionStay(const engine::ContactPoint&) {}
    virtual void OnVehicleCollisionExit() {}
    virtual void OnMoneyChange(float, float) {} // now and before
    virtual void PlayerKnockout() {}
    virtual void PlayerKnockOutOpponent() {}
    virtual void HealthDrainStarted(bool) {} // false: it has ended
    virtual void OnExtraTimeStarted() {}
    virtual void OnGameOver() {} // for the player; again when nobody rides any more
    virtual void PlayerIntroStart() {}
    virtual void OnAbilityExecution(Vask_Combat::BaseAttack*) {}

    void OnStart() override;
    void OnDisable() override { DeactivateEvents(); }

protected:
    Vask_Combat::Character* GetPlayerCharacter() const;
    bool IsPlayerRacing() const; // else the results are shown, while others may still ride
    float GetCurrentSpeed() const;
    engine::Ref<AllVehicleManager> mAllVehicleManager;

private:
    void DeactivateEvents();
    // Removes each handler before adding it: setting up twice never binds twice.
    void Bind(bool isOn);
};
