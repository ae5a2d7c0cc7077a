#include "LongRangeAttack.h"

#include "game/combat/Character.h"
#include "game/combat/body/RiderRig.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <glm/geometric.hpp>

namespace Vask_Combat {

namespace {
constexpr float FasterThanALeap = 5;              // speed units that a target must gain to leave it behind
constexpr float LeastArc = 0.5f, ArcPart = 0.12f; // metres; of the way
constexpr float FarthestHome = 40;                // metres from his own bike
} // namespace

void LongRangeAttack::StartAbility(Vehicle* aTargetVehicle) {
    BaseAttack::StartAbility(aTargetVehicle);
    mRotStarted = false;
    m_homeTime = 0;
    Play(m_move->name);
    OpenReversal();
}

float LongRangeAttack::FindWay() const {
    return glm::distance(mPlayerCharScript->GetVehicle().GetPosition(), mTargetCharScript->GetVehicle().GetPosition());
}

float LongRangeAttack::FindArc() const { return LeastArc + ArcPart * FindWay(); }

void LongRangeAttack::AttachAndOffsetPlayer(float seconds) {
    mRotStarted = true;
    mTargetSpeed = mTargetCharScript->GetVehicle().VEHICLE_UPDATER->m_currentSpeed;
    mPlayerCharScript->GetVehicle().VEHICLE_UPDATER->m_abilityAutoControllPlayer = true;
    mPlayerCharScript->GetRig().MoveTo(&mTargetCharScript->GetRig(), seconds, FindArc());
    mPlayerCharScript->mbikeDetached = true;
}

// A target that speeds up during the leap gets away. If the bikes part too far, as when one of them hits a wall, he
// throws his target off at once and leaps home.
void LongRangeAttack::Advance() {
    if (m_homeTime > 0 && mPhaseTime >= m_homeTime) TakeTheBars();
    if (mPlayerCharScript->GetRig().IsOn(mTargetCharScript->GetRig()) && FindWay() > FarthestHome) {
        FallBothPlayers();
        GiveUp();
    } else if (mRotStarted &&
               mTargetCharScript->GetVehicle().VEHICLE_UPDATER->m_currentSpeed >= mTargetSpeed + FasterThanALeap) {
        mPlayerCharScript->EnableRagdoll();
    }
}

void LongRangeAttack::StartReactionOnOpponent() {
    if (!std::exchange(mRotStarted, false)) return;
    if (mReversalInvoked) return mPlayerCharScript->EnableRagdoll();
    if (!mTargetCharScript->CanGetAttackedByAnotherPlayer()) return; // somebody else was quicker
    abilityState = AbilityState::Action;
    StrikeTarget();
    mPlayerCharScript->OnAbilityExecuted.Raise(this);
}

void LongRangeAttack::FallBothPlayers() {
    if (abilityState == AbilityState::Action) mTargetCharScript->EnableRagdoll();
}

void LongRangeAttack::GetPlayerBackToBike(float seconds) {
    mPlayerCharScript->GetRig().MoveTo(nullptr, seconds, FindArc());
    m_homeTime = mPhaseTime + seconds;
}

// From here on the player can steer; until he does, the bike still rides by itself.
void LongRangeAttack::TakeTheBars() {
    m_homeTime = 0;
    mPlayerCharScript->BackToInitialPos(true);
    mPlayerCharScript->GetVehicle().VEHICLE_UPDATER->SetDriveAssist();
}

// The counter may hit him just before he lands.
void LongRangeAttack::StartReversalRagdollReaction() {
    if (mReversalInvoked) mPlayerCharScript->EnableRagdoll();
}

bool LongRangeAttack::ReversalInvoked() { return AcceptReversal(AbilityState::Prep); }

bool LongRangeAttack::CancelMove() { return abilityState == AbilityState::Prep && !mRotStarted && GiveUp(); }

void LongRangeAttack::Drop() {
    mRotStarted = false;
    BaseAttack::Drop();
}

} // namespace Vask_Combat
