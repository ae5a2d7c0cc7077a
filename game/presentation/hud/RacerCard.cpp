#include "RacerCard.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "game/combat/CharacterClass.h"
#include "game/combat/VehicleHealth.h"
#include "game/presentation/looks/SuperstarPortrait.h"
#include "game/progression/MySuperStar.h"
#include "game/shell/LocalizationUtility.h"
#include "game/vehicles/AI.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

using namespace engine;

REGISTER_COMPONENT(RacerCard)

namespace {
const char* IconOf(CHARACTER_CLASS kind) {
    switch (kind) {
    case CHARACTER_CLASS::eGIANT: return "skull";
    case CHARACTER_CLASS::eTECHNICIAN: return "gear";
    case CHARACTER_CLASS::ePOWERHOUSE: return "muscle";
    case CHARACTER_CLASS::eHighFlyer: return "bolt";
    default: return "fist";
    }
}
} // namespace

void RacerCard::Show(const Vehicle& racer) {
    const MySuperStar* star = racer.m_vehicleAssignedData ? racer.m_vehicleAssignedData->m_mySuperStar.get() : nullptr;
    m_picture->m_picture = PortraitOf(star ? star->m_characterShortName : racer.m_playerName);
    m_name->SetText(LocalizationUtility::GetTermValue(star ? star->m_displayName : racer.m_playerName));
    m_power->SetText(star ? std::to_string(star->GetCurrentPower()) : "");
    m_class->m_icon = IconOf(star ? ServerToGameplayEnumConversion::GetCharacterClass(star->m_characterClass) : CHARACTER_CLASS::eSTRIKER);
    for (std::size_t i = 0; i < m_stars.size(); ++i) m_stars[i]->GetObject().SetActive(star && static_cast<int>(i) < star->m_starLevel);
    ShowCondition(racer);
}

void RacerCard::ShowCondition(const Vehicle& racer) {
    const VehicleHealth& condition = *racer.VEHICLE_UPDATER->m_vehicleHealth;
    m_health->Set(condition.GetNormalizedHealth());
    m_armor->m_fill = condition.GetNormalizedArmor();
}
