#include "ForceUpdateAndMaintenanceHandler.h"

#include "GameConfigData.h"
#include "engine/core/TemplateFile.h"
#include "engine/platform/Application.h"
#include "engine/platform/Device.h"
#include "engine/storage/Settings.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/GenericPopup.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(ForceUpdateAndMaintenanceHandler)

namespace {

struct StoreSetting {
    std::string address; // of the application store
    FIELDS(address)
};

void OpenStorePage() {
    engine::OpenAddress(engine::LoadSettings<StoreSetting>("Store").address +
                        "store/apps/details?id=" + engine::GetAppInfo().id);
}

std::string CurrentScreen() { return engine::ToName(SceneController::GetCurrentScreen()); }

} // namespace

void ForceUpdateAndMaintenanceHandler::OnCreate() {
    if (!Instance) Instance = this;
}

void ForceUpdateAndMaintenanceHandler::HandleForceUpdate(std::function<void()> onComplete) {
    m_onComplete = std::move(onComplete);
    const auto& gate = GameConfigData::masterConfigData;
    mIsForceUpdate = gate.forceUpdateData.isForceUpdateEnabled;
    mIsUpdateSkippable = gate.forceUpdateData.isSkippable;
    mIsUnderMaintenance = gate.systemMaintenanceData.isMaintenanceEnabled;

    static constexpr LocalizeKey update = LocalizeKey::K_BUTTON_UPDATE;
    constexpr auto answer = &ForceUpdateAndMaintenanceHandler::HandleForceUpdatePopupClicks;
    if (mIsUnderMaintenance || !mIsForceUpdate) CheckSystemMaintainence();
    else if (mIsUpdateSkippable)
        Ask(LocalizeKey::TITLE_SOFT_UPDATE, LocalizeKey::DES_SOFT_UPDATE, LocalizeKey::K_BUTTON_SKIP, &update,
            "Optional", answer);
    else Ask(LocalizeKey::TITLE_FORCED_UPDATE, LocalizeKey::DES_FORCED_UPDATE, update, nullptr, "Forced", answer);
}

void ForceUpdateAndMaintenanceHandler::CheckSystemMaintainence() {
    if (mIsUnderMaintenance)
        Ask(LocalizeKey::TITLE_SUM, LocalizeKey::DES_SUM, LocalizeKey::K_BUTTON_OKAY, nullptr, "Forced",
            &ForceUpdateAndMaintenanceHandler::HandleSysytemMaintanenceClicks);
    else if (m_onComplete) m_onComplete();
}

void ForceUpdateAndMaintenanceHandler::Ask(LocalizeKey title, LocalizeKey text, LocalizeKey first,
                                           const LocalizeKey* second, const char* action,
                                           void (ForceUpdateAndMaintenanceHandler::*answer)()) {
    const std::string titleText = LocalizationUtility::GetTermValue(title);
    std::vector<std::string> buttons{LocalizationUtility::GetTermValue(first)};
    if (second) buttons.push_back(LocalizationUtility::GetTermValue(*second));
    GenericPopup* popup = GenericPopup::Ask(titleText, LocalizationUtility::GetTermValue(text), buttons,
                                            engine::IfAlive(this, [this, answer](int) { (this->*answer)(); }), true);
    if (popup && !second) popup->HideCloseButton();
    AnalyticsHandlerHelper::Admin_Message(CurrentScreen(), action, titleText);
}

void ForceUpdateAndMaintenanceHandler::HandleSysytemMaintanenceClicks() {
    AnalyticsHandlerHelper::Popup_Action("SystemMaintenancePopup", CurrentScreen(), "OK");
    if (auto* application = engine::Application::Current()) application->Quit();
}

// Either button opens the store page; after an optional update's popup the start-up goes on.
void ForceUpdateAndMaintenanceHandler::HandleForceUpdatePopupClicks() {
    OpenStorePage();
    ServerSidePlayerPref::pInstance().SetInt("ForceUpdateFlag", mIsUpdateSkippable ? 0 : 1);
    if (!mIsUpdateSkippable) return;
    PopupManager::Instance->Hide();
    CheckSystemMaintainence();
}
