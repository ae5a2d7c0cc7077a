// The rider's special moves: who may start which, and what hits bring.
#include "Character.h"
#include "HypeController.h"
#include "RPGStats.h"
#include "VehicleHealth.h"
#include "game/progression/MySuperStar.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/AI.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

namespace Vask_Combat {

void Character::AttackOnOtherAI() {}
bool Character::StartAbility(int) { return false; }
bool Character::PerformAbilityOnPlayer() { return false; }
bool Character::CanForceChangeTargetOnOnPlayer() const { return !currentAbility; }
void Character::InvokeReversal() {}
void Character::OpponentStartedAbility(BaseAttack&) {}
void Character::OpponentStartedRangeAbility(BaseAttack&) {}

std::string Character::GetAbilityKey(const std::string& abilityID) const {
    const AI* racer = GetVehicle().m_vehicleAssignedData.get();
    const MySuperStar* superStar = racer ? racer->m_mySuperStar.get() : nullptr;
    return (superStar ? superStar->m_characterShortName : "") + "|" + abilityID;
}

void Character::UpdateValAsPerModes(RPGStats& aStats) {
    VehicleUpdater& hub = *GetVehicle().VEHICLE_UPDATER;
    VehicleHealth& health = *hub.m_vehicleHealth;
    if (aStats.knockOut) {
        ++hub.m_totalKnocOuts;
        CharacterKnockedOutOpponent.Raise();
    }
    hub.m_damageDelt += aStats.damageGivenByDealer;
    if (aStats.damageType == Damage_Type::Ability) ++hub.m_playerAbilityPerformData[GetAbilityKey(aStats.abilityName)];
    if (hub.m_allVehicleManager.m_sceneData->raceMode == RACE_MODE::eVAULT_RUN)
        health.SetCurrentMoney(health.GetCurrentMoney() + aStats.involvedMoney);
    else health.RegainHealthByDealingDamage(aStats);
    DealerStatsUpdate.Raise(aStats);
    aStats.recieverPlayer->RecieverStatsUpdate.Raise(aStats);
}

void Character::HypePickedUp(float aHypeVal) {
    if (m_hypeManager) m_hypeManager->HypePickedUp(aHypeVal);
}

} // namespace Vask_Combat
