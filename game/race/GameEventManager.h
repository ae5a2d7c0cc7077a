#pragma once
// Events of the whole race. This hub outlives every race; listeners leave it when they are disabled. One that may start
// after AllVehicleManagerInitialised has to ask AllVehicleManager whether the race is ready.
#include "engine/core/Event.h"

class Vehicle;

class GameEventManager {
public:
    static GameEventManager& Instance();

    engine::Event<> AllVehicleManagerInitialised;
    engine::Event<> UnloadEnvironmentScene;
    engine::Event<> CountDownStart, CountDownComplete;
    engine::Event<> PlayerRespawned;
    engine::Event<> PlayerFinishedRace, PlayerEliminated;
    engine::Event<> PlayerGameOver;                            // the player's own race is over; others may still ride
    engine::Event<> GameOver;                                  // nobody races any more
    engine::Event<> PlayerCPChangedFront, PlayerCPChangedBack; // once for each checkpoint
    engine::Event<Vehicle*> VehicleFinishedRace, VehicleEliminatedFromRace, VehicleRespawns;
    engine::Event<bool> BleedingEventActive;
    engine::Event<> extraTimeStarted;
    engine::Event<float> PlayerProgressPercentageChange;
    engine::Event<> OnPause, OnResume; // raised by the race loop itself

    void OnAllVehicleManagerInitialised() { AllVehicleManagerInitialised.Raise(); }
    void OnUnloadEnvironmentScene() { UnloadEnvironmentScene.Raise(); }
    void OnCountDownStart() { CountDownStart.Raise(); }
    void OnCountDownComplete() { CountDownComplete.Raise(); }
    void OnPlayerFinishedRace();
    void OnPlayerEliminated();
    void OnGameOver() { GameOver.Raise(); }
    void OnPlayerCPChangedFront() { PlayerCPChangedFront.Raise(); }
    void OnPlayerCPChangedBack() { PlayerCPChangedBack.Raise(); }
    void OnVehicleFinishedRace(Vehicle* veh) { VehicleFinishedRace.Raise(veh); }
    void OnVehicleEliminatedFromRace(Vehicle* veh) { VehicleEliminatedFromRace.Raise(veh); }
    void OnVehicleRespawns(Vehicle* veh) { VehicleRespawns.Raise(veh); }
    void OnBleedingEventActive(bool status) { BleedingEventActive.Raise(status); }
    void OnExtraTimeStarted() { extraTimeStarted.Raise(); }
    void OnPlayerProgressPercentageChange(float progressPercnt) {
        PlayerProgressPercentageChange.Raise(progressPercnt);
    }
};
