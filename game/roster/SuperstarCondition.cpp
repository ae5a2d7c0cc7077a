#include "SuperstarCondition.h"

#include "SuperstarPlate.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/progression/MySuperStar.h"
#include "game/records/PlayerBike.h"
#include "game/roster/bikes/BikeHealthProgressBar.h"
#include "game/roster/bikes/BikeRepairPopup.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(SuperstarCondition)

void SuperstarCondition::Show(std::shared_ptr<MySuperStar> star) {
    if (m_star) m_star->OnSuperStarUpdated.Remove(this, &SuperstarCondition::Write);
    m_star = std::move(star);
    m_star->OnSuperStarUpdated.Add(this, &SuperstarCondition::Write);
    Write(*m_star);
}

void SuperstarCondition::Write(MySuperStar& star) {
    m_plate->Show(star);
    m_staminaFill->m_fill = static_cast<float>(star.m_stamina) / static_cast<float>(std::max(star.m_maxStamina, 1));
    m_stamina->SetText(std::to_string(star.m_stamina) + "/" + std::to_string(star.m_maxStamina));
    m_bikeName->SetTerm(ToName(static_cast<PLAYER_BIKE_CLASS>(star.m_bikeType)));
    m_bikeHealth->SetText(std::to_string(star.GetBikeCurrentActualHealth()) + "/" +
                          std::to_string(star.m_maxBikeHealth));
    m_bikeBar->Show(star.m_upgradeHealth);
    if (m_upgrade) m_upgrade->SetActive(!star.IsAtItsBest());
}

void SuperstarCondition::Refill() {
    PopupManager::Instance->ShowToClose(ePopupName::StarPowerPopup);
    AnalyticsHandlerHelper::Superstar_Roaster(false, false, true, false, m_star.get());
}
void SuperstarCondition::Repair() { BikeRepairPopup::Show(m_star, "Direct"); }
void SuperstarCondition::Upgrade() {
    AnalyticsHandlerHelper::Button_Clicked(LocalizationUtility::GetTermValue(LocalizeKey::KEY_UPGRADE));
    AnalyticsHandlerHelper::Superstar_Roaster(true, false, false, false, m_star.get());
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SuperstarScreen);
}
