#include "PlayerFeedback.h"

#include "game/combat/Character.h"
#include "game/combat/RPGStats.h"
#include "game/combat/VehicleHealth.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/GameEventManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleEventManager.h"
#include "game/vehicles/VehicleUpdater.h"

void PlayerFeedback::OnStart() {
    mAllVehicleManager = AllVehicleManager::SharedInstance();
    if (mAllVehicleManager && mAllVehicleManager->m_isAllVehicleManagerInitialized) return Initialize();
    GameEventManager::Instance().AllVehicleManagerInitialised.Hear(this, &PlayerFeedback::Initialize);
}

void PlayerFeedback::Initialize() { Bind(true); }

void PlayerFeedback::DeactivateEvents() { Bind(false); }

void PlayerFeedback::Bind(bool isOn) {
    const auto bind = [this, isOn](auto& event, auto operation) {
        event.Remove(this, operation);
        if (isOn) event.Add(this, operation);
    };
    if (Vask_Combat::Character* rider = GetPlayerCharacter()) {
        bind(rider->ActivateReversalButton, &PlayerFeedback::OnReversalButtonActivation);
        bind(rider->DeactivateReversalButton, &PlayerFeedback::DisableReversalIndicator);
        bind(rider->CharacterReset, &PlayerFeedback::DisableAllIndicators);
        bind(rider->ReversalSuccessfull, &PlayerFeedback::OnSuccessReversal);
        bind(rider->ReversalTooLate, &PlayerFeedback::OnLateReversal);
        bind(rider->ActionCharacterInitialized, &PlayerFeedback::PlayerIntroStart);
        bind(rider->CharacterKnockedOutOpponent, &PlayerFeedback::PlayerKnockOutOpponent);
        bind(rider->DealerStatsUpdate, &PlayerFeedback::PlayerAsDealer);
        bind(rider->RecieverStatsUpdate, &PlayerFeedback::PlayerAsReciverRPG);
        bind(rider->OnAbilityExecuted, &PlayerFeedback::OnAbilityExecution);
    }
    if (Vehicle* bike = mAllVehicleManager ? mAllVehicleManager->m_playerVehicle.Get() : nullptr) {
        VehicleEventManager& events = *bike->VEHICLE_EVENT_MANAGER;
        bind(events.LapCompleted, &PlayerFeedback::OnLapCompletion);
        bind(events.CombatMeleeRangeEnter, &PlayerFeedback::OnLockingAIReference);
        bind(events.CombatMeleeRangeExit, &PlayerFeedback::OnBreakLockingAIReference);
        bind(events.RampJumpStart, &PlayerFeedback::OnBikeJump);
        bind(events.RampJumpLand, &PlayerFeedback::OnBikeLand);
        bind(events.DriftStart, &PlayerFeedback::OnDriftStart);
        bind(events.DriftEnd, &PlayerFeedback::OnDriftEnd);
        bind(events.BoostStart, &PlayerFeedback::OnBoostStart);
        bind(events.BoostStop, &PlayerFeedback::OnBoostStop);
        VehicleHealth& health = *bike->VEHICLE_UPDATER->m_vehicleHealth;
        bind(health.ActionHealthChangeNormalized, &PlayerFeedback::HealthChange);
        bind(health.ActionMoneyChange, &PlayerFeedback::OnMoneyChange);
        bind(health.PlayerKnockOut, &PlayerFeedback::PlayerKnockout);
        bind(bike->sideWallCollisionEnterEvent, &PlayerFeedback::OnWallCollisionEnter);
        bind(bike->sideWallCollisionStayEvent, &PlayerFeedback::OnWallCollisionStay);
        bind(bike->sideWallCollisionExitEvent, &PlayerFeedback::OnWallCollisionExit);
        bind(bike->VehicleReset, &PlayerFeedback::OnPlayerReset);
        bind(bike->vehicleCollisionEnter, &PlayerFeedback::OnVehicleCollisionEnter);
        bind(bike->vehicleCollisionStay, &PlayerFeedback::OnVehicleCollisionStay);
        bind(bike->vehicleCollisionExit, &PlayerFeedback::OnVehicleCollisionExit);
    }
    GameEventManager& race = GameEventManager::Instance();
    bind(race.BleedingEventActive, &PlayerFeedback::HealthDrainStarted);
    bind(race.extraTimeStarted, &PlayerFeedback::OnExtraTimeStarted);
    bind(race.PlayerGameOver, &PlayerFeedback::OnGameOver);
    // The player's bike has ridden on behind the results: what has begun since then would never end.
    bind(race.GameOver, &PlayerFeedback::OnGameOver);
    bind(race.GameOver, &PlayerFeedback::DeactivateEvents);
}

Vask_Combat::Character* PlayerFeedback::GetPlayerCharacter() const {
    Vehicle* bike = mAllVehicleManager ? mAllVehicleManager->m_playerVehicle.Get() : nullptr;
    return bike ? bike->m_playerCharacter.Get() : nullptr;
}

bool PlayerFeedback::IsPlayerRacing() const {
    const VehicleUpdater& player = *mAllVehicleManager->m_playerVehicle->VEHICLE_UPDATER;
    return !player.m_hasCompletedRace && !player.m_hasEliminatedFromRace;
}

float PlayerFeedback::GetCurrentSpeed() const {
    return mAllVehicleManager->m_playerVehicle->VEHICLE_UPDATER->m_currentSpeed;
}
