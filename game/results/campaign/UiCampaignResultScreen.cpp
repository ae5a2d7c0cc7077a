/*
 * Handles the two ways out of the screen after a lost campaign race: back to the campaign map, or
 * on to the superstar screen.
 */
#include "UiCampaignResultScreen.h"

#include "CampaignResults.h"
#include "engine/core/TemplateFile.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/ScreenController.h"

REGISTER_COMPONENT(UiCampaignResultScreen)

void UiCampaignResultScreen::OnEnable() { ShowCampaignResultStage(); }
void UiCampaignResultScreen::OnDisable() { LeaveCampaignResultStage(); }

void UiCampaignResultScreen::OnClick_ContinueButton() {
    ButtonClicked("Continue");
    ReturnToCampaignMap();
}

void UiCampaignResultScreen::OnClick_UpgradeButton() {
    ButtonClicked("KEY_UPGRADE");
    SceneController::Instance->ShowScreen(eScreens::SuperstarScreen);
    // The flag can only be set once ShowScreen was called, and is skipped if the screen is not
    // found.
    if (UIScreen* superstar = ScreenController::Instance->GetScreen(eScreens::SuperstarScreen))
        superstar->SetCustonData_2(true);
}
