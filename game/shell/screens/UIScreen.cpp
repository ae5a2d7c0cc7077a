#include "UIScreen.h"

#include "ScreenController.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/audio/MasterAudioHelper.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"

using namespace engine;

REGISTER_COMPONENT(UIScreen)

void UIScreen::OnCreate() {
    if (m_screenName == eScreens::None) m_screenName = FromName<eScreens>(GetObject().m_name).value_or(eScreens::None);
    if (ScreenController::Instance) ScreenController::Instance->AddScreen(*this);
    m_customData_1.reset();
    m_customData_2.reset();
    if (activeOnAwake) ScreenController::Instance->ShowScreen(m_screenName);
    else GetObject().SetActive(false);
}

void UIScreen::ButtonClicked(const std::string& aButtonName) {
    const std::string text = LocalizationUtility::GetTermValue(aButtonName);
    AnalyticsHandlerHelper::Button_Clicked(text.empty() ? aButtonName : text);
}

void UIScreen::ShowInfo(const std::string& popup) {
    AnalyticsHandlerHelper::Button_Clicked(popup);
    if (const auto name = FromName<ePopupName>(popup)) PopupManager::Instance->ShowToClose(*name);
}

void UIScreen::PlayButtonGenericSound() { MasterAudioHelper::PlaySound(GAME_SOUND::eBUTTON_TAP); }
