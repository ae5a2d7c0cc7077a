/*
 * Switches the ability buttons on and off as the player's distance to a target changes. OnFrame
 * waits for an initialized race it has not seen yet and calls TakePlayer, which subscribes to the
 * player's events and sets up the buttons. From then on the range events call Allow, which sets
 * each button by its ability's type. A started ability disables them all until the next range
 * event or reset.
 */
#include "TestUICombat.h"

#include "engine/core/TemplateFile.h"
#include "game/combat/Character.h"
#include "game/race/AllVehicleManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleEventManager.h"

#include <algorithm>

using namespace engine;
using Vask_Combat::TestUICombat;

REGISTER_COMPONENT(TestUICombat)

namespace Vask_Combat {

void TestUICombat::AbilityButtons::SetState(ButtonState state) {
    mButtonState = state;
    buttonComponent->SetInteractable(state == ButtonState::Normal);
}

void TestUICombat::OnFrame() {
    AllVehicleManager* race = AllVehicleManager::SharedInstance();
    if (!race || !race->m_isAllVehicleManagerInitialized || race == vehicleManager) return;
    vehicleManager = race;
    TakePlayer();
}

void TestUICombat::TakePlayer() {
    const Vehicle& bike = *vehicleManager->m_playerVehicle;
    mPlayerCharacter = bike.m_playerCharacter;
    mPlayerCharacter->CharacterReset.Add(this, &TestUICombat::ResetAbilityButtons);
    mPlayerCharacter->AbilityStarted.Add(this, &TestUICombat::DisableAbiityBtns);
    mPlayerCharacter->MeleeRangeEnter.Add(this, &TestUICombat::EnterMelee);
    // Leaving a range counts as entering the next wider one: out of melee means mid, out of mid
    // means long, and out of the target range leaves just the independent abilities.
    mPlayerCharacter->MeleeRangeExit.Add(this, &TestUICombat::EnterMid);
    mPlayerCharacter->MidRangeEnter.Add(this, &TestUICombat::EnterMid);
    mPlayerCharacter->MidRangeExit.Add(this, &TestUICombat::EnterLong);
    bike.VEHICLE_EVENT_MANAGER->TargetRangeEnter.Add(this, &TestUICombat::EnterLong);
    bike.VEHICLE_EVENT_MANAGER->TargetRangeExit.Add(this, &TestUICombat::ResetAbilityButtons);
    InitializeButtons();
}

void TestUICombat::InitializeButtons() {
    abilityBtns.clear();
    for (std::size_t i = 0; i < m_buttons.size(); ++i) {
        const bool isUsed = i < mPlayerCharacter->abilities.size();
        m_buttons[i]->GetObject().SetActive(isUsed);
        if (!isUsed) return;
        const BaseAttack& ability = *mPlayerCharacter->abilities[i];
        FindNamed<Label>(m_buttons[i]->GetObject(), "Label")
            .SetText(LocalizationUtility::GetTermValue(ability.abilityName));
        abilityBtns.push_back({ability.abilityType, m_buttons[i]});
        // The same state that Allow(Away) gives, as no range event has come in yet.
        abilityBtns.back().SetState(ability.abilityType == AbilityBasicTypes::Independent ? ButtonState::Normal
                                                                                          : ButtonState::Disabled);
    }
}

void TestUICombat::Allow(Range range) {
    // Indexed by Range, so the rows must stay in its order. At Mid, for example, Mid_Range and
    // Long_Range buttons are on and Melee ones off. Independent abilities are in no row because
    // the test below lets them through at any range.
    static constexpr std::initializer_list<AbilityBasicTypes> allowed[] = {
        {AbilityBasicTypes::Melee, AbilityBasicTypes::Mid_Range},
        {AbilityBasicTypes::Mid_Range, AbilityBasicTypes::Long_Range},
        {AbilityBasicTypes::Long_Range},
        {}};
    for (AbilityButtons& button : abilityBtns) {
        const bool isOn = button.abilityType == AbilityBasicTypes::Independent ||
                          std::ranges::count(allowed[range], button.abilityType) > 0;
        button.SetState(isOn ? ButtonState::Normal : ButtonState::Disabled);
    }
}

void TestUICombat::ResetAbilityButtons() { Allow(Away); }

void TestUICombat::DisableAbiityBtns() {
    for (AbilityButtons& button : abilityBtns) button.SetState(ButtonState::Disabled);
}

void TestUICombat::Start(int ability) {
    // Before the first race there is no player, and a click does nothing.
    if (mPlayerCharacter) mPlayerCharacter->StartAbility(ability);
}

} // namespace Vask_Combat
