#pragma once
// Shows what CombatTest measures while its switches are on: the times of the player's move, and the numbers of hits.
#include "RPGTestScript.h"

class Vehicle;

class CombatReadOuts : public engine::Component {
public:
    engine::Ref<RPGTestScript> RPGDebugValuesGO;
    engine::Ref<engine::Object> TimerUI;
    engine::Ref<engine::Label> abilityName, abilityStartedTimer, abilityActionStartedTimer;
    FIELDS(RPGDebugValuesGO, TimerUI, abilityName, abilityStartedTimer, abilityActionStartedTimer)

    void UpdateRPGDebugVal(const RPGStats& aStat);
    void OnFrame() override;

private:
    void HearHits(Vehicle& player);
    engine::Ref<Vehicle> m_player; // whose hits are shown
};
