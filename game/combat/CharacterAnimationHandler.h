#pragma once
// What a rider's body does besides fighting: revs up at the start, sits up to brake, hangs on when it boosts, stands in
// jumps, cheers when it has won.
#include "engine/core/Component.h"

#include <string>

namespace Vask_Combat {

class Character;

class CharacterAnimationHandler : public engine::Component { // on the rider's object
public:
    void GameStartAnimation();
    void BrakeStart();
    void OnBosotStart();
    void BikeJump();
    void BikeLands();
    void OnGameOver();
    void DelayedOnGameOver();
    void OnStart() override;

private:
    bool IsFree() const;
    void PlayFreely(const std::string& move); // if it is idle
    engine::Routine TakeResult(bool hasWon);
    void Glance();
    void WaitAtGrid();
    void ShowHabit();
    void RevUp();
    engine::Ref<Character> characterClass;
};

} // namespace Vask_Combat
