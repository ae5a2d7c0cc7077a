#pragma once
// Tries fights in the race that runs: any move of the player or of an opponent, at once and as often as one likes, its
// times and numbers, and all of CombatTest's switches. ./play --race arena --bench Fights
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
    engine::Ref<engine::Label> m_opponent;            // who he is, and his size
    engine::Ref<engine::Toggle> m_opponentDoesIt;     // and the player suffers it
    std::vector<engine::Ref<engine::Toggle>> m_moves; // one is on
    engine::Ref<engine::Object> m_switches, m_goOn;   // the latter while the race stands still
    engine::Ref<OffsetPanel> m_offsets;
    FIELDS(m_tabs, m_pages, m_opponent, m_opponentDoesIt, m_moves, m_switches, m_goOn, m_offsets)
    HANDLERS(ShowPage, NextOpponent, ShowMoves, ChooseMove, DoIt, GoOn)

    void ShowPage();
    void NextOpponent();
    void ShowMoves();
    void ChooseMove();
    void DoIt(); // as soon as both are free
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
    std::size_t m_chosen = 1;              // of the race's bikes
    bool m_isWanted = false;               // the move
};
