#include "ChallengesFlag.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/progression/MiscDataManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/GenericPopup.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

REGISTER_COMPONENT(ChallengesFlag)

bool ChallengesFlag::AreChallengesOpen() {
    return BackendDataManager::GetScores().LEVEL >= MiscDataManager::CHALLENGE_UNLOCK_LEVEL;
}

std::string ChallengesFlag::GetRequiredLevel() {
    return Format(LocalizationUtility::GetTermValue("SEASON_FROM_LEVEL"), {MiscDataManager::CHALLENGE_UNLOCK_LEVEL});
}

void ChallengesFlag::OnEnable() { FindColour(AreChallengesOpen() ? "gold" : "faint", m_flagImage->m_colour); }

void ChallengesFlag::OnClick_ChallengesButton() {
    if (SceneController::GetCurrentScreen() == eScreens::CampaignSelectScreen)
        AnalyticsHandlerHelper::Button_Clicked("Challenge");
    ShowChallenges();
}

void ChallengesFlag::ShowChallenges() {
    if (AreChallengesOpen()) PopupManager::Instance->ShowToClose(ePopupName::ChallengesProgressPopup);
    else ShowRequiredLevel();
}

void ChallengesFlag::ShowRequiredLevel() {
    const auto say = [](const char* term) { return LocalizationUtility::GetTermValue(term); };
    GenericPopup::Ask(say("SEASON_REQUIRED_LEVEL_GENERIC_POPUP_HEADER"),
                      say("SEASON_REQUIRED_LEVEL_GENERIC_POPUP_MESSAGE"), {"OK"},
                      [](int) { PopupManager::Instance->Hide(); });
}
