/*
 * Ties buttons to abilities by position: the button at index i is labelled and switched for the
 * player's ability i, and the three click handlers start abilities 0 to 2.
 */
#pragma once
// Plain buttons for the player's abilities, enabled by the distance to the target, whatever the abilities cost.
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"
#include "game/combat/BaseAttack.h"

class AllVehicleManager;

namespace Vask_Combat {

class TestUICombat : public engine::Component {
public:
    enum class ButtonState { Normal, Clicked, Disabled };
    struct AbilityButtons {
        AbilityBasicTypes abilityType = AbilityBasicTypes::Melee;
        engine::Ref<engine::Button> buttonComponent;
        ButtonState mButtonState = ButtonState::Disabled;
        void SetState(ButtonState state);
    };
    std::vector<engine::Ref<engine::Button>> m_buttons;
    FIELDS(m_buttons)
    HANDLERS(OnClickAbility_1, OnClickAbility_2, OnClickAbility_3)

    void OnClickAbility_1() { Start(0); }
    void OnClickAbility_2() { Start(1); }
    void OnClickAbility_3() { Start(2); }
    void ResetAbilityButtons();
    void DisableAbiityBtns();

    std::vector<AbilityButtons> abilityBtns;
    // The race whose player is in use; OnFrame compares it with the current one to notice a new
    // race.
    engine::Ref<AllVehicleManager> vehicleManager;
    engine::Ref<Character> mPlayerCharacter;
    void OnFrame() override; // takes the player of each new race

private:
    // The values are row numbers of the table in Allow, nearest first; a new one needs its row at
    // the same place.
    enum Range { Melee, Mid, Long, Away };
    void TakePlayer();
    void InitializeButtons();
    void Start(int ability);
    void Allow(Range range);
    void EnterMelee() { Allow(Melee); }
    void EnterMid() { Allow(Mid); }
    void EnterLong() { Allow(Long); }
};

} // namespace Vask_Combat
