#include "HypeController.h"

#include "Character.h"
#include "engine/core/World.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <algorithm>

namespace Vask_Combat {

HypeController::HypeController(Character& character) : m_character(character) {
    const auto& records = character.GetVehicle().m_currentAbilityProperties;
    const std::size_t count = records ? std::min(records->m_ability.size(), character.abilities.size()) : 0;
    for (std::size_t i = 0; i < count; ++i)
        if (const auto& record = records->m_ability[i])
            abilityHypeData.push_back(
                {.baseAttack = character.abilities[i], .requiredHypeValue = record->m_hypeToActivateAbility});

    character.PunchHitSuccessful.Add(this, &HypeController::OnPunchDeal);
    character.PunchTaken.Add(this, &HypeController::OnPunchTaken);
    character.KickHitSuccessful.Add(this, &HypeController::OnKickDeal);
    character.KickTaken.Add(this, &HypeController::OnKickTaken);
    character.ReversalSuccessfull.Add(this, &HypeController::OnReversalDeal);
    character.AbilityTaken.Add(this, &HypeController::OnAbilityTaken);
    character.OnAbilityExecuted.Add(this, &HypeController::OnAbilityExecution);
}

void HypeController::OnPunchDeal() { ChangeInTotalHype(m_character.GetVehicle().m_punchDealHype); }
void HypeController::OnPunchTaken() { ChangeInTotalHype(m_character.GetVehicle().m_damageByPunchHype); }
void HypeController::OnKickDeal() { ChangeInTotalHype(m_character.GetVehicle().m_kickDealHype); }
void HypeController::OnKickTaken() { ChangeInTotalHype(m_character.GetVehicle().m_damageByKickHype); }
void HypeController::OnReversalDeal() { ChangeInTotalHype(m_character.GetVehicle().m_reversalDealHype); }
void HypeController::OnAbilityTaken() { ChangeInTotalHype(m_character.GetVehicle().m_damageByAbilityHype); }

void HypeController::CustomUpdate() {
    ChangeInTotalHype(m_character.GetWorld().m_frameSeconds * m_character.GetVehicle().m_timeBasedHype);
}

// Every meter gets the full amount; abilities need more or less.
void HypeController::ChangeInTotalHype(float aChangeInHype) {
    for (AbilityHypeData& meter : abilityHypeData) Fill(meter, aChangeInHype);
}

void HypeController::Fill(AbilityHypeData& meter, float aChangeInHype) {
    if (meter.abilityActivated) return;
    meter.currentHypeValue += aChangeInHype;
    meter.abilityFillTime += m_character.GetWorld().m_frameSeconds;
    if (meter.currentHypeValue < meter.requiredHypeValue) return;
    meter.abilityActivated = true;
    m_character.GetVehicle().VEHICLE_UPDATER->AbilityFillTimerInfo(
        m_character.GetAbilityKey(meter.baseAttack->abilityID), meter.abilityFillTime);
}

void HypeController::OnAbilityExecution(BaseAttack* ability) {
    for (AbilityHypeData& meter : abilityHypeData)
        if (meter.baseAttack == ability)
            meter = {.baseAttack = meter.baseAttack, .requiredHypeValue = meter.requiredHypeValue};
}

void HypeController::FillAbilityHypeByPercentage(const BaseAttack& ability, float aPercentage) {
    for (AbilityHypeData& meter : abilityHypeData)
        if (meter.baseAttack == &ability) Fill(meter, aPercentage / 100 * meter.requiredHypeValue);
}

void HypeController::SetAbilityHypeByPercentage(const BaseAttack& ability, float aPercentage) {
    for (AbilityHypeData& meter : abilityHypeData)
        if (meter.baseAttack == &ability) meter.currentHypeValue = 0, meter.abilityActivated = false;
    FillAbilityHypeByPercentage(ability, aPercentage);
}

const HypeController::AbilityHypeData* HypeController::Find(const BaseAttack& ability) const {
    const auto found = std::ranges::find_if(
        abilityHypeData, [&ability](const AbilityHypeData& meter) { return meter.baseAttack == &ability; });
    return found == abilityHypeData.end() ? nullptr : &*found;
}

float HypeController::AbilityHypeData::AbilityFillAmount() const {
    if (requiredHypeValue <= 0) return abilityActivated ? 1 : 0;
    return currentHypeValue / requiredHypeValue;
}

bool HypeController::CanPerformAbility(const BaseAttack& ability) const {
    const AbilityHypeData* meter = Find(ability);
    return meter && meter->abilityActivated;
}

float HypeController::GetAbilityFillAmount(const BaseAttack& ability) const {
    const AbilityHypeData* meter = Find(ability);
    return meter ? meter->AbilityFillAmount() : 0;
}

} // namespace Vask_Combat
