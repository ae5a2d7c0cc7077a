#include "Character.h"

#include "engine/graphics/Renderers.h"
#include "game/vehicles/Vehicle.h"

namespace Vask_Combat {

void Character::Initialize(Vehicle& vehicle) { mVehicleScript = &vehicle; }

void Character::SetVisible(bool isVisible) {
    if (mCharacterRenderer) mCharacterRenderer->m_isVisible = isVisible;
}

} // namespace Vask_Combat
