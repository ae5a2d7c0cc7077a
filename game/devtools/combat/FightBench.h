#pragma once
// Tests fights in the running race: plays any move of the player or of an opponent at once, shows its times and
// numbers, and has all of CombatTest's switches. ./play --race arena --bench Fights
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"

class AllVehicleManager;
class OffsetPanel;
class Vehicle;
namespace Vask_Combat {
class CombatTest;
class TestCombatOffsetting;
} // namespace Vask_Combat

class FightBench : public engine::Component {
public:
    std::vector<engine::Ref<engine::Toggle>> m_tabs;  // one is on
    std::vector<engine::Ref<engine::Object>> m_pages; // by tab
    engine::Ref<engine::Label> m_opponent;            // name and size of the chosen one
    engine::Ref<engine::Toggle> m_opponentDoesIt;     // the opponent attacks the player
    std::vector<engine::Ref<engine::Toggle>> m_moves; // one is on
    engine::Ref<engine::Object> m_switches, m_goOn;   // m_goOn is shown while the race is paused
    engine::Ref<OffsetPanel> m_offsets;
    FIELDS(m_tabs, m_pages, m_opponent, m_opponentDoesIt, m_moves, m_switches, m_goOn, m_offsets)
    HANDLERS(ShowPage, NextOpponent, ShowMoves, ChooseMove, DoIt, GoOn)

    void ShowPage();
    void NextOpponent();
    void ShowMoves();
    void ChooseMove();
    void DoIt(); // as soon as both riders are free
    void GoOn();

    void OnCreate() override;
    void OnFrame() override;

private:
    void HoldRace();
    bool IsFree(const Vehicle& bike) const;
    void Perform();
    Vehicle* FindOpponent() const;
    Vehicle& GetAttacker() const;
    int GetMove() const;

    engine::Ref<Vask_Combat::CombatTest> m_test;
    engine::Ref<Vask_Combat::TestCombatOffsetting> m_offsetting;
    engine::Ref<AllVehicleManager> m_race; // whose riders are shown
    std::size_t m_chosen = 1;              // the opponent's index in m_allVehicles
    bool m_isWanted = false;               // the move is to be played
};
