#include "Character.h"

#include "engine/graphics/Renderers.h"
#include "game/presentation/audio/SoundController.h"
#include "game/progression/MySuperStar.h"
#include "game/vehicles/AI.h"
#include "game/vehicles/Vehicle.h"

namespace Vask_Combat {

namespace {
const MySuperStar* SuperStarOf(const Vehicle* vehicle) {
    return vehicle && vehicle->m_vehicleAssignedData ? vehicle->m_vehicleAssignedData->m_mySuperStar.get() : nullptr;
}
} // namespace

void Character::Initialize(Vehicle& vehicle) {
    mVehicleScript = &vehicle;
    const MySuperStar* superStar = SuperStarOf(&vehicle);
    if (!superStar) return;
    m_playerAudioEvents = PlayerAudioEvents::Find(superStar->m_characterShortName);
    SoundController::pInstance()->m_customBankLoader.LoadPlayerBank(superStar->m_characterShortName);
}

void Character::OnDestroy() {
    if (const MySuperStar* superStar = SuperStarOf(mVehicleScript))
        SoundController::pInstance()->m_customBankLoader.UnloadPlayerBankSet(superStar->m_characterShortName);
}

void Character::SetVisible(bool isVisible) {
    if (mCharacterRenderer) mCharacterRenderer->m_isVisible = isVisible;
}

} // namespace Vask_Combat
