/*
 * Fills the popup each time it is enabled, from the superstar selected in GameManager. The name of
 * the bike's class serves as heading term, as part of the description's key and as the key for the
 * three stat values.
 */
#include "VehicleInfoPopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Layouts.h"
#include "game/content/AssetDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/roster/bikes/BikeRepairSystem.h"
#include "game/roster/bikes/BikeStatBar.h"
#include "game/shell/GameManager.h"

REGISTER_COMPONENT(VehicleInfoPopup)

void VehicleInfoPopup::OnEnable() {
    constexpr float Whole = 100; // percent: the values of an undamaged bike
    GenericInfoPopUp::OnEnable();
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    // Without a superstar the base popup still opens, with its contents left as they were.
    if (!star) return;
    const std::string kind = engine::ToName(static_cast<PLAYER_BIKE_CLASS>(star->m_bikeType));
    headingTxt->SetTerm(kind);
    descriptionTxt->SetTerm("Info_Descrip_" + kind + "_Key");
    // The picture follows the superstar's signature bike, not the class used for the texts.
    AssetDataManager::GetVehicleIcon(engine::ToName(GameManager::GetSignatureBike(star->m_characterShortName)))
        .ShowIn(*bikeImg);
    accelerationFillerImg->Show(BikeRepairSystem::GetAccelerationVal(kind), Whole);
    topSpeedFillerImg->Show(BikeRepairSystem::GetTopSpeedVal(kind), Whole);
    handlingFillerImg->Show(BikeRepairSystem::GetHandlingVal(kind), Whole);
}
