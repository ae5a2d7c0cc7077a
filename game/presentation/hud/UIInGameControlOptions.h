#pragma once
// The player's buttons over the race: steering, brake, boost, reset, blows and abilities.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"
#include "game/combat/BaseAttack.h"

#include <vector>

class AbilityButton;
class IngameHUD;
class VehicleInputManager;
namespace Vask_Combat {
class Character;
}

class UIInGameControlOptions : public engine::Component {
public:
    std::vector<engine::Ref<AbilityButton>> abilityBtns;
    engine::Ref<engine::Button> weaponButton, kickBtnComponent, punchButton, resetButton;
    engine::Ref<engine::Label> punchLabel;
    engine::Ref<engine::Shape> fillerImg, resetRing; // progress to the next kick, and to the next reset
    engine::Ref<engine::Shape> boostTimerBarRollover, extraBoostTimerBarRollover;
    engine::Ref<engine::Group> m_steerButtons;
    engine::Ref<engine::Object> m_steerPad;
    engine::Colour activatedBtnColor{1, 0.78f, 0.16f};
    FIELDS(abilityBtns, weaponButton, kickBtnComponent, punchButton, punchLabel, resetButton, fillerImg, resetRing,
           boostTimerBarRollover, extraBoostTimerBarRollover, m_steerButtons, m_steerPad, activatedBtnColor)
    HANDLERS(OnRightPressPointerDown, OnRightPressPointerUp, OnLefttPressPointerDown, OnLefttPressPointerUp,
             OnBreakPressPointerDown, OnBreakPressPointerUp, OnClickBoost, OnClickReset, OnClickPunch, OnClickKick,
             OnClickWeaponBtn, OnClickAbility)

    virtual void InitializeControls(IngameHUD& inGameHUD);
    void ShowPad(bool isOn); // hides the two steer buttons, which the keys still press
    void UpdateAbilities();

    virtual void OnRightPressPointerDown();
    void OnRightPressPointerUp();
    virtual void OnLefttPressPointerDown();
    void OnLefttPressPointerUp();
    void OnBreakPressPointerDown();
    void OnBreakPressPointerUp();
    virtual void OnClickBoost();
    void OnClickReset();
    void OnClickPunch();
    virtual void OnClickKick();
    void OnClickWeaponBtn();
    virtual void OnClickAbility(int number); // from 0

protected:
    engine::Ref<IngameHUD> m_inGameHUD;
    engine::Ref<VehicleInputManager> m_vehicleInputManager;
    engine::Ref<Vask_Combat::Character> mPlayerCharacter;

private:
    void BindKeys() const;
    void ResetAbilityButtons();
    void DisableAbiityBtns();
    void ShowCounter() const;
    void MeleeRangeEnter();
    void TargetOutOfMeleeRange();
    void ActivateWeaponBtn(bool isActive);
    void KickStarted();
    void KickCoolDown(float part);
    void KickActivated();

    void VehicleReset();
    void UpdateReset() const;
    float m_onRoadSince = 0; // race time of the last reset
};

enum class AbilityButtonState { Normal, Clicked, Disabled };

// Fills with the hype of one ability and shines when it is ready.
class AbilityButton : public engine::Component {
public:
    engine::Ref<engine::Button> buttonComponent;
    engine::Ref<engine::Shape> fillerImage;
    engine::Ref<engine::Icon> abilityImg;
    engine::Ref<engine::Object> glowObject;
    engine::Ref<engine::Object> buttonFillVFX, buttonPressVFX; // sparks, whenever they become active
    bool m_isQuiet = false;                                    // without them, and without a sound
    FIELDS(buttonComponent, fillerImage, abilityImg, glowObject, buttonFillVFX, buttonPressVFX, m_isQuiet)

    void Initialize(Vask_Combat::BaseAttack& ability);
    void UpdateButton();
    void SetState(AbilityButtonState state);
    AbilityButtonState GetState() const { return mButtonState; }
    bool IsMelee() const { return targetAbility->abilityType == Vask_Combat::AbilityBasicTypes::Melee; }

    void OnDisable() override; // by a pause, after which the same sparks would fly again

private:
    float GetFillAmount() const; // of the hype that it needs
    bool IsReady() const;
    engine::Ref<Vask_Combat::BaseAttack> targetAbility;
    AbilityButtonState mButtonState = AbilityButtonState::Normal;
    bool m_abilityButtonFilled = false;
};
