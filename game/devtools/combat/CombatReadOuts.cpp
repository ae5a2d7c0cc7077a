/*
 * Copies the state of CombatTest to labels in each frame, and passes on the numbers of hits as
 * they happen. OnFrame looks up the player's vehicle and subscribes to its character through
 * HearHits; from then on UpdateRPGDebugVal is called by the character's events. Two switches in
 * CombatTest turn the hit numbers and the timers on and off separately.
 */
#include "CombatReadOuts.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/text/Text.h"
#include "game/combat/Character.h"
#include "game/combat/CombatTest.h"
#include "game/combat/RPGStats.h"
#include "game/race/AllVehicleManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/vehicles/Vehicle.h"

using namespace engine;
using Vask_Combat::CombatTest;

REGISTER_COMPONENT(CombatReadOuts)

void CombatReadOuts::OnFrame() {
    const CombatTest* test = CombatTest::Instance;
    if (!test) return;
    const AllVehicleManager* race = AllVehicleManager::SharedInstance();
    Vehicle* player = race ? race->m_playerVehicle.Get() : nullptr;
    // Subscribes once for each new player vehicle. Without the comparison, a handler would be
    // added in every frame.
    if (player && player != m_player) HearHits(*player);
    RPGDebugValuesGO->GetObject().SetActive(test->showRPGDebugVal && player);
    if (test->showRPGDebugVal && player) RPGDebugValuesGO->InitValues(*player);

    TimerUI->SetActive(test->enableAbilityTimers);
    // The hit panel is handled above this line because it must work when the timers are off.
    if (!test->enableAbilityTimers) return;
    const double now = GetWorld().m_time;
    const auto show = [](const Ref<Label>& text, const char* what, double seconds) {
        text->SetText(what + Number(seconds, "0.00"));
    };
    if (test->mAbilityStarted) {
        abilityName->SetText(
            test->mAbilityInFocus ? LocalizationUtility::GetTermValue(test->mAbilityInFocus->abilityName) : "");
        // The time since the start: a move begun at 11.25 shows 1.25 at 12.50. Once the flag is
        // off, the label keeps its last text.
        show(abilityStartedTimer, "Ability Started: ", now - test->mAbilityStartedTime);
        // Clears the time left by the previous move until this one's action begins.
        if (!test->mActionStarted) abilityActionStartedTimer->SetText("0");
    }
    if (test->mActionStarted) show(abilityActionStartedTimer, "Action Started: ", now - test->mActionStartTime);
}

void CombatReadOuts::HearHits(Vehicle& player) {
    m_player = &player;
    // One handler serves both events, so the panel shows hits that the player deals and hits that
    // the player takes.
    player.m_playerCharacter->DealerStatsUpdate.Add(this, &CombatReadOuts::UpdateRPGDebugVal);
    player.m_playerCharacter->RecieverStatsUpdate.Add(this, &CombatReadOuts::UpdateRPGDebugVal);
}

void CombatReadOuts::UpdateRPGDebugVal(const RPGStats& aStat) {
    const CombatTest* test = CombatTest::Instance;
    if (test && test->showRPGDebugVal && aStat.isAnyPlayer) RPGDebugValuesGO->UpdateRPGValue(aStat);
}
