#include "SlowMotion.h"

#include "engine/core/World.h"
#include "game/combat/Character.h"
#include "game/combat/body/RiderRig.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

namespace Vask_Combat {

void SlowMotion::OnFrame() { SetScale(FindScale()); }

// Asked anew each frame: however a move ends, time goes on as before.
float SlowMotion::FindScale() const {
    const Character& player = *GetObject().Get<Character>();
    const VehicleUpdater& hub = *player.GetVehicle().VEHICLE_UPDATER;
    const AllVehicleManager& race = hub.m_allVehicleManager;
    if (race.m_isPaused || race.m_gamePlayState != GAMEPLAYSTATE::eRACE || hub.m_hasCompletedRace ||
        hub.m_hasEliminatedFromRace)
        return 1;
    const bool isSuffering = player.GetCharState() == Character::CharacterState::InAttack;
    const Character* mover = isSuffering ? player.abilityOpponent.Get() : &player;
    if (!mover || !mover->currentAbility || mover->GetCharState() == Character::CharacterState::Ragdoll) return 1;
    const FightMove* move = mover->GetRig().GetMove();
    return move && !move->slow.keys.empty() ? move->slow.At(mover->GetRig().GetTime()) : 1;
}

void SlowMotion::SetScale(float scale) {
    const bool wasSlow = std::exchange(m_isSlow, scale != 1);
    if (m_isSlow || wasSlow) GetWorld().m_timeScale = scale;
}

} // namespace Vask_Combat
