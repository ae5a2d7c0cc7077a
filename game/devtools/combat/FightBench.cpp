/*
 * Lets a tester pick an opponent, an attacker and a move, and has the move performed in a running
 * race. OnCreate sets up CombatTest and the offsetting test on an object that is kept across
 * scenes. OnFrame carries out a waiting request and takes up a new race when one is ready. A new
 * race or opponent goes through ShowMoves, which ends in ChooseMove, so the move buttons and the
 * offsets panel stay in step.
 */
#include "FightBench.h"

#include "MoveTrial.h"
#include "OffsetPanel.h"
#include "TestCombatOffsetting.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "game/combat/Character.h"
#include "game/combat/CombatTest.h"
#include "game/combat/body/RiderRig.h"
#include "game/devtools/panels/SwitchBoard.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"

using namespace engine;
using Vask_Combat::CharacterSize;
using Vask_Combat::CombatTest;

REGISTER_COMPONENT(FightBench)

// The switches must work while the panel is hidden.
void FightBench::OnCreate() {
    Object& object = GetWorld().NewObject("CombatTest");
    GetWorld().KeepAcrossScenes(object);
    m_test = &object.Add<CombatTest>();
    m_test->enableAbilityTimers = m_test->showRPGDebugVal = true;
    m_test->m_onPause.Add(this, &FightBench::HoldRace);
    SwitchBoard::Bind(*m_switches, *m_test);
    m_offsetting = &object.Add<Vask_Combat::TestCombatOffsetting>();
    // Adds one entry for each named CharacterSize, so a new size needs no change here.
    for (const auto& [name, size] : NamesOf<CharacterSize>())
        m_offsetting->testingCharacters.push_back({.characterSize = static_cast<CharacterSize>(size)});
    m_goOn->SetActive(false);
}

void FightBench::OnFrame() {
    if (m_isWanted && m_race) Perform();
    AllVehicleManager* race = AllVehicleManager::SharedInstance();
    // A race is taken up once, and only after its manager is initialized, because ShowMoves reads
    // the vehicles and their riders.
    if (!race || !race->m_isAllVehicleManagerInitialized || race == m_race) return;
    m_race = race;
    m_chosen = 1;
    ShowMoves();
}

void FightBench::ShowPage() {
    for (std::size_t i = 0; i < m_pages.size(); ++i) m_pages[i]->SetActive(m_tabs.at(i)->m_isOn);
}

// ---- Choosing riders and moves.

Vehicle* FightBench::FindOpponent() const {
    // Gives null without a race or when the index is past the end, as in a race with a single
    // vehicle.
    return m_race && m_chosen < m_race->m_allVehicles.size() ? m_race->m_allVehicles[m_chosen].Get() : nullptr;
}

Vehicle& FightBench::GetAttacker() const {
    Vehicle* opponent = FindOpponent();
    // Needs m_race, since the player is the fallback. The callers make sure of it, either directly
    // or by having found an opponent first.
    return opponent && m_opponentDoesIt->m_isOn ? *opponent : *m_race->m_playerVehicle;
}

int FightBench::GetMove() const { return static_cast<int>(SwitchBoard::GetChosen(m_moves)); }

void FightBench::NextOpponent() {
    if (!m_race) return;
    // Goes round from 1, so index 0 is never chosen: with four vehicles the order is 1, 2, 3, 1.
    m_chosen = m_chosen + 1 < m_race->m_allVehicles.size() ? m_chosen + 1 : 1;
    ShowMoves();
}

// Shows the moves' names in files; the name that players see is beside the times.
void FightBench::ShowMoves() {
    if (!m_race) return;
    const Vehicle* opponent = FindOpponent();
    m_opponent->SetText(!opponent ? "nobody"
                                  : opponent->m_playerName + ", " + ToName(opponent->m_playerCharacter->characterSize));
    const auto& abilities = GetAttacker().m_playerCharacter->abilities;
    // Buttons without a move are hidden: with six buttons and four abilities, the last two
    // disappear.
    for (std::size_t i = 0; i < m_moves.size(); ++i) {
        m_moves[i]->GetObject().SetActive(i < abilities.size());
        if (i < abilities.size())
            FindNamed<Label>(m_moves[i]->GetObject(), "Label").SetText(abilities[i]->GetMove().name);
    }
    ChooseMove();
}

void FightBench::ChooseMove() {
    const Vehicle* opponent = FindOpponent();
    if (!opponent) return;
    const Vask_Combat::Character& attacker = *GetAttacker().m_playerCharacter;
    // The victim is whichever of the two does not attack. Its size is what the offsets depend on
    // here, while the rig and the move are the attacker's.
    const Vehicle& victim = m_opponentDoesIt->m_isOn ? *m_race->m_playerVehicle : *opponent;
    Vask_Combat::BaseAttack& ability = *attacker.abilities.at(static_cast<std::size_t>(GetMove()));
    m_offsetting->abilityObj = &ability;
    m_offsetting->characterSize = victim.m_playerCharacter->characterSize;
    // Show receives m_offsetting, so its ability and size are set before this call.
    m_offsets->Show(*m_offsetting, attacker.GetRig().m_superstar, ability.GetMove());
}

// Only notes the wish; Perform acts on it in a later frame. Without a race nothing is noted.
void FightBench::DoIt() { m_isWanted = m_race; }

bool FightBench::IsFree(const Vehicle& bike) const {
    const Vask_Combat::Character& rider = *bike.m_playerCharacter;
    return bike.m_vehicleCurrentState == VEHICLE_STATE::eRACE && rider.mCanPerformAbility && !rider.currentAbility;
}

void FightBench::Perform() {
    Vehicle *opponent = FindOpponent(), *player = m_race->m_playerVehicle;
    // The request stays open and is tried again in the next frame until both riders are racing and
    // have no move under way.
    if (!opponent || !IsFree(*opponent) || !IsFree(*player)) return;
    // Cleared before the move starts, so one press gives one move.
    m_isWanted = false;
    if (&GetAttacker() == player) TryMove(*player, *opponent, GetMove());
    else TryMove(*opponent, *player, GetMove());
}

// ---- Pausing the race.

void FightBench::HoldRace() {
    // Called by CombatTest's pause event. Outside the racing state it does nothing, so the button
    // to go on appears only for a pause made here.
    if (!m_race || m_race->m_gamePlayState != GAMEPLAYSTATE::eRACE) return;
    m_race->OnGamePause();
    m_goOn->SetActive(true);
}

void FightBench::GoOn() {
    m_goOn->SetActive(false);
    // The state is checked again because the race may have left the pause by other means; the
    // button is hidden in any case.
    if (m_race && m_race->m_gamePlayState == GAMEPLAYSTATE::ePAUSE) m_race->OnGameResume();
}
