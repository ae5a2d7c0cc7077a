#pragma once
// Knows who is still racing, who has finished and who is out, and in what order.
#include "engine/core/Life.h"

#include <vector>

class AllVehicleManager;
class CheckPoint;
class Vehicle;
enum class RACE_RESULTS : int;

class AllVehicleHelper {
public:
    using Vehicles = std::vector<engine::Ref<Vehicle>>;

    explicit AllVehicleHelper(AllVehicleManager& allVehicleManager);

    void FixedUpdateAll();          // once a race step: positions, neighbours, groups, ranges
    void UpdateNearbyAllVehicles(); // neighbours and ranges alone, for the tutorial

    // Both do nothing for a bike that is not racing any more.
    void CompletedRaceVehicle(Vehicle& veh);
    void EliminateVehicle(Vehicle& veh);
    void CompleteAllRemainingPlayers();
    void CompleteAllByRank(); // the same where nothing keeps the order up to date: in the tutorial
    void CompleteAllRemainingPlayersFromResultsScreen();
    void EliminateAllRemainingPlayers();
    void MakeTheGameWin(); // both end the race at once, for developers
    void MakeTheGameLose();
    void OnLapCompleted(Vehicle& veh); // lap elimination
    void OnGamePauseQuitPressed();
    void UpdateRankForFTUE();

    Vehicles GetSortedVehListForGameMode() const; // the final order
    int GetFinalPlace(const Vehicle& veh) const;  // in that order, from 1
    Vehicle* GetNearestVehicleOf(const Vehicle& veh) const;
    RACE_RESULTS GetRaceResult() const;

    // By lap, then checkpoint, then the way past the checkpoint.
    static bool IsAhead(const Vehicle& a, const Vehicle& b);
    // Those that have finished are ahead, too. Of two that are level, the one earlier in the list is ahead.
    static int CountAhead(const Vehicle& veh, const Vehicles& racers);
    static bool IsNextTo(const CheckPoint& a, const CheckPoint& b); // the same, or one step apart

    // Every bike is in one of the first three.
    Vehicles m_vehicleInTheRaceList;          // the player first
    Vehicles m_vehicleCompletedRaceList;      // in finishing order
    Vehicles m_vehicleEliminatedRaceList;     // in elimination order
    Vehicles m_sortedRankVehicles;            // by position
    int m_lapNumberToEliminatePlayer;         // when this position ends a lap, the next one is eliminated
    float m_lastPersonEliminationTimer = 100; // seconds
    bool m_isLastPersonEliminationTimerRunning = false;
    bool m_isResultsUIContinuePressed = false, m_isFromGameQuit = false;
    bool m_playerWinStatus = false;

private:
    void RankAndFindNeighbours(Vehicle& veh);
    void FindNeighbours(Vehicle& veh);
    void UpdateVehicleRankForGameMode();
    void UpdateVehicleToPlayerRange(Vehicle& veh) const;
    void CalculateOnlyPosRankAndUpdateSortedList();
    int FindPosition(const Vehicle& veh) const;
    void SetPosition(Vehicle& veh, int position);
    void EndRaceIfNobodyIsLeft();
    void EndRaceFor(bool isWon, float money);
    Vehicles SortByWorth(float (*worthOf)(const Vehicle&)) const;

    AllVehicleManager& m_allVehicleManager;
};
