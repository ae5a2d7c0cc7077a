#include "CharacterAnimationHandler.h"

#include "Character.h"
#include "body/FightStyle.h"
#include "body/RiderRig.h"
#include "game/presentation/effects/VFXManager.h"
#include "game/race/AllVehicleHelper.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/GameEventManager.h"
#include "game/race/GamePlayDataManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleEventManager.h"
#include "game/vehicles/VehicleUpdater.h"

using namespace engine;

namespace Vask_Combat {

void CharacterAnimationHandler::OnStart() {
    characterClass = GetObject().Get<Character>();
    VehicleEventManager& bike = *characterClass->GetVehicle().VEHICLE_EVENT_MANAGER;
    bike.BrakeStart.Hear(this, &CharacterAnimationHandler::BrakeStart);
    bike.BoostStart.Hear(this, &CharacterAnimationHandler::OnBosotStart);
    bike.RampJumpStart.Hear(this, &CharacterAnimationHandler::BikeJump);
    bike.RampJumpLand.Hear(this, &CharacterAnimationHandler::BikeLands);
    characterClass->ActionCharacterInitialized.Hear(this, &CharacterAnimationHandler::GameStartAnimation);
    GameEventManager::Instance().PlayerFinishedRace.Hear(this, &CharacterAnimationHandler::OnGameOver);
}

bool CharacterAnimationHandler::IsFree() const {
    return characterClass->GetCharState() == Character::CharacterState::Driving && characterClass->GetRig().IsResting();
}

void CharacterAnimationHandler::PlayFreely(const std::string& move) {
    if (IsFree()) characterClass->GetRig().Play(move, nullptr);
}

void CharacterAnimationHandler::GameStartAnimation() { PlayFreely("start"); }
void CharacterAnimationHandler::BrakeStart() { PlayFreely("brake"); }
void CharacterAnimationHandler::OnBosotStart() { PlayFreely("boost"); }
void CharacterAnimationHandler::BikeJump() { PlayFreely("jump"); }
void CharacterAnimationHandler::BikeLands() {
    const FightMove* move = characterClass->GetRig().GetMove();
    if (move && move->name == "jump") characterClass->GetRig().Play("land", nullptr);
}

void CharacterAnimationHandler::OnGameOver() { Invoke(&CharacterAnimationHandler::DelayedOnGameOver, 0.1); }

// By the time the last places are known. Opponents who would have won as well cheer, too.
void CharacterAnimationHandler::DelayedOnGameOver() {
    const Vehicle& bike = characterClass->GetVehicle();
    const AllVehicleHelper& race = *bike.VEHICLE_UPDATER->m_allVehicleManager.m_allVehicleHelper;
    if (!GamePlayDataManager::Instance().GetWinStatus(race.GetFinalPlace(bike))) return;
    StartRoutine(Cheer());
    if (!bike.m_isAI && VFXManager::Instance)
        VFXManager::Instance->PlayVFX(eVFXName::VFX_RaceEndFX, eVFXDocks::VFX_Dock_RaceEnd);
}

// The blow that wins a fight comes to its end first.
Routine CharacterAnimationHandler::Cheer() {
    co_await Until([this] { return IsFree(); });
    PlayFreely(FindFightStyle(characterClass->GetRig().m_superstar).victory);
}

} // namespace Vask_Combat
