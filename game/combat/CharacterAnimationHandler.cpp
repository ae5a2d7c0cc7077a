/*
 * Plays what a rider's body does between fights, set off by events of his bike, of the race and of
 * the rider himself. OnStart finds the rider and signs up for these events, and most handlers end
 * in PlayFreely, which lets a move through only while he is driving and his rig is at rest. Moves
 * that come at a busy moment are dropped. The result of the race is the exception: a routine waits
 * until he is free and then plays his victory or defeat.
 */
#include "CharacterAnimationHandler.h"

#include "Character.h"
#include "body/FightStyle.h"
#include "body/RiderRig.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/presentation/effects/VFXManager.h"
#include "game/race/AllVehicleHelper.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/GameEventManager.h"
#include "game/roster/stage/CenterBikeHandler.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleEventManager.h"
#include "game/vehicles/VehicleUpdater.h"

using namespace engine;

namespace Vask_Combat {

// characterClass must be found first, since the handlers all reach the rider through it.
void CharacterAnimationHandler::OnStart() {
    characterClass = GetObject().Get<Character>();
    VehicleEventManager& bike = *characterClass->GetVehicle().VEHICLE_EVENT_MANAGER;
    bike.BrakeStart.Hear(this, &CharacterAnimationHandler::BrakeStart);
    bike.BoostStart.Hear(this, &CharacterAnimationHandler::OnBosotStart);
    bike.RampJumpStart.Hear(this, &CharacterAnimationHandler::BikeJump);
    bike.RampJumpLand.Hear(this, &CharacterAnimationHandler::BikeLands);
    bike.TargetRangeEnter.Hear(this, &CharacterAnimationHandler::Glance);
    GameEventManager::Instance().CountDownStart.Hear(this, &CharacterAnimationHandler::RevUp);
    characterClass->ActionCharacterInitialized.Hear(this, &CharacterAnimationHandler::GameStartAnimation);
    GameEventManager::Instance().PlayerFinishedRace.Hear(this, &CharacterAnimationHandler::OnGameOver);
    const auto& player = characterClass->GetVehicle().VEHICLE_UPDATER->m_allVehicleManager.m_playerVehicle;
    // Opponents also wait for the player's rider to be set up, and show their habits on the grid
    // from then on.
    if (characterClass->GetVehicle().m_isAI && player)
        player->m_playerCharacter->ActionCharacterInitialized.Hear(this, &CharacterAnimationHandler::WaitAtGrid);
}

bool CharacterAnimationHandler::IsFree() const {
    return characterClass->GetCharState() == Character::CharacterState::Driving && characterClass->GetRig().IsResting();
}

void CharacterAnimationHandler::PlayFreely(const std::string& move) {
    if (IsFree()) characterClass->GetRig().Play(move, nullptr);
}

// While the cameras go round the grid, every rider shows a habit; the player's own once the camera reaches him.
void CharacterAnimationHandler::GameStartAnimation() {
    // Seconds after the start move. If he is still busy by then, the habit is left out.
    constexpr double CameraComes = 2.3;
    PlayFreely("start");
    Invoke(&CharacterAnimationHandler::ShowHabit, CameraComes);
}

void CharacterAnimationHandler::BrakeStart() { PlayFreely("brake"); }
void CharacterAnimationHandler::OnBosotStart() { PlayFreely("boost"); }
void CharacterAnimationHandler::BikeJump() { PlayFreely("jump"); }
// Goes round PlayFreely, because a rider in the middle of a jump is not at rest. If a blow or
// another move has replaced the jump, no landing is played.
void CharacterAnimationHandler::BikeLands() {
    const FightMove* move = characterClass->GetRig().GetMove();
    if (move && move->name == "jump") characterClass->GetRig().Play("land", nullptr);
}

// 1 looks to the right and -1 to the left.
void CharacterAnimationHandler::Glance() {
    constexpr float Seconds = 0.9f;
    if (IsFree()) characterClass->GetRig().Glance(characterClass->IsTargetOnRightSide() ? 1.0f : -1.0f, Seconds);
}

void CharacterAnimationHandler::WaitAtGrid() { // not all at once
    const std::string& superstar = characterClass->GetRig().m_superstar;
    // The name spreads the delays over 0.1 to 0.9 seconds, the same each time: "Abc" gives (65 +
    // 99) % 5 = 4, so 0.9 seconds. An empty name has no first or last letter to read, so that
    // rider gets no delay and no habit here.
    if (!superstar.empty())
        Invoke(&CharacterAnimationHandler::ShowHabit, 0.1 + 0.2 * ((superstar[0] + superstar.back()) % 5));
}
void CharacterAnimationHandler::ShowHabit() { PlayFreely(FindFightStyle(characterClass->GetRig().m_superstar).grid); }
void CharacterAnimationHandler::RevUp() { PlayFreely("start"); }

void CharacterAnimationHandler::OnGameOver() { Invoke(&CharacterAnimationHandler::DelayedOnGameOver, 0.1); }

// Delayed until all places are known. Opponents whose place counts as a victory cheer as well.
void CharacterAnimationHandler::DelayedOnGameOver() {
    const Vehicle& bike = characterClass->GetVehicle();
    const AllVehicleHelper& race = *bike.VEHICLE_UPDATER->m_allVehicleManager.m_allVehicleHelper;
    // The place decides, so several riders can count as winners.
    const bool hasWon = GamePlayDataManager::Instance().GetWinStatus(race.GetFinalPlace(bike));
    if (!bike.m_isAI) CenterBikeHandler::Greet(hasWon ? RiderManner::Won : RiderManner::Lost); // back in the menus
    if (hasWon || !bike.m_isAI) StartRoutine(TakeResult(hasWon)); // opponents who lose still ride for their places
    if (!hasWon) return;
    if (!bike.m_isAI && VFXManager::Instance)
        VFXManager::Instance->PlayVFX(eVFXName::VFX_RaceEndFX, eVFXDocks::VFX_Dock_RaceEnd);
}

// Waits for the last blow to end.
Routine CharacterAnimationHandler::TakeResult(bool hasWon) {
    // Without this wait PlayFreely would drop the cheer of a rider who is still striking or
    // reeling.
    co_await Until([this] { return IsFree(); });
    RiderRig& rig = characterClass->GetRig();
    rig.m_emptySide = -1; // to the left, from where the finish is shown
    const FightStyle& style = FindFightStyle(rig.m_superstar);
    PlayFreely(hasWon ? style.victory : style.defeat);
}

} // namespace Vask_Combat
