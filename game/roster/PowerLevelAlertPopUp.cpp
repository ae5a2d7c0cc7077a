#include "PowerLevelAlertPopUp.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Layouts.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/content/AssetDataManager.h"
#include "game/lobby/RecommendedPowerManager.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(PowerLevelAlertPopUp)

void PowerLevelAlertPopUp::OnEnable() {
    GenericInfoPopUp::OnEnable();
    const std::string& id = GameManager::instance->currentSelectedCharId;
    const auto star = CharacterManager::Instance().GetMySuperStar(id);
    const int trophies = BackendDataManager::GetScores().TROPHY;
    AssetDataManager::SetSprite(*m_imageTransform, id, TextureTypes::Inventory);
    m_currentPower->SetText(engine::Number(star ? star->GetCurrentPower() : 0, "#,##0"));
    m_recommendedPower->SetText(
        engine::Number(RecommendedPowerManager::Instance().GetRecommendedPower(trophies), "#,##0"));
}

void PowerLevelAlertPopUp::UpgradeBtnClicked() {
    ButtonClicked("KEY_UPGRADE");
    PopupManager::Instance->Hide();
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SuperstarScreen);
}

// The registered function hides the popup.
void PowerLevelAlertPopUp::ContinueAnywayBtnClicked() {
    AnalyticsHandlerHelper::Button_Clicked("Continue");
    if (const auto next = mContinueBtnClicked) next();
}
