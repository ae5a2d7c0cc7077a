#include "CombatTest.h"

#include "Character.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "game/vehicles/Vehicle.h"

using namespace engine;
using Vask_Combat::CombatTest;

REGISTER_COMPONENT(CombatTest)

namespace Vask_Combat {

CombatTest* CombatTest::Watching(const Character& rider) {
    return Instance && !rider.GetVehicle().m_isAI ? Instance.Get() : nullptr;
}

bool CombatTest::MayPunchByItself(const Character& rider) const {
    return !disableAutoAttacks && !(rider.GetVehicle().m_isAI ? disableAIAutoAttack : disablePlayerAutoAttack);
}

bool CombatTest::MayTry(AbilityBasicTypes type) const {
    if (type == AbilityBasicTypes::Independent) return false;
    if (performSpecificAbilityType) return type == specificAbilityType;
    return !avoidSpecificAbilityType || type != avoidAbilityType;
}

void CombatTest::PerformKick(Character& rider) {
    if (!aiPerformKickOnPlayer) return;
    StartRoutine(CallMethodAfterTime(IfAlive(&rider, [&rider] { rider.PlayKick(); }), aiPerformKickAfterTime));
}

Routine CombatTest::CallMethodAfterTime(std::function<void()> action, float seconds) {
    co_await Seconds(seconds);
    action();
}

void CombatTest::AbilityStarted(BaseAttack& aAbility) {
    mAbilityInFocus = &aAbility;
    mAbilityStarted = true;
    mActionStarted = aAbility.abilityType == AbilityBasicTypes::Melee;
    mAbilityStartedTime = mActionStartTime = GetWorld().m_time;
}

void CombatTest::ActionStarted(const BaseAttack& aAbility) {
    if (mAbilityInFocus != &aAbility || aAbility.abilityType != AbilityBasicTypes::Mid_Range) return;
    mActionStarted = true;
    mActionStartTime = GetWorld().m_time;
}

void CombatTest::StopTimer() {
    if (mAbilityInFocus) mAbilityStarted = mActionStarted = false;
}

// Over his shoulder, at whoever comes from behind.
void CombatTest::ShowRearView(Character& rider) const {
    if (!rearViewCamEnable) return;
    constexpr int AboveAll = 1000;
    Object& view = GetWorld().NewObject("RearView", &rider.GetObject());
    view.m_local = {{0, 2.1f, 1.2f}, LookRotation({0, -0.2f, -1})};
    view.Add<VirtualCamera>().m_priority = AboveAll;
}

} // namespace Vask_Combat
