/*
 * Connects the controls of the race's test panel with the race, the frame skip values in Utilities
 * and several external services. OnEnable fills the controls from the present state, and each
 * handler writes its control back to the place it was read from. The race handlers go through
 * Race(), so the panel may be enabled only while a race exists. The service buttons do not use the
 * race.
 */
#include "DevPanelScript.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/platform/CrashReporter.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Text.h"
#include "game/backend/OzyXManager.h"
#include "game/partners/ads/KvIronSourceManager.h"
#include "game/partners/social/FBHandler.h"
#include "game/presentation/minimap/VehicleMiniMapManager.h"
#include "game/race/AllVehicleHelper.h"
#include "game/race/AllVehicleManager.h"
#include "game/shell/Utilities.h"

#include <stdexcept>

using namespace engine;

REGISTER_COMPONENT(DevPanelScript)

namespace {
// The instance is dereferenced without a test; a caller must be sure that there is a race.
AllVehicleManager& Race() { return *AllVehicleManager::SharedInstance(); }
} // namespace

// Set runs a changed control's handler, which only writes the same value back.
void DevPanelScript::OnEnable() {
    m_enableCameraEffectToggel->Set(Race().m_isEnableCamEffect);
    m_enableUITestValuesToggel->Set(Race().m_isEnableUITestValues);
    m_enableTesterUIValuesToggel->Set(Race().m_isEnableTesterUIValues);
    m_disableVFXToggel->Set(Race().m_disableParticleSystem);
    // Negated, because the toggle is on when the map is hidden; OnDisableMiniMapToggel follows the
    // same sense.
    m_miniMapToggel->Set(!Race().m_vehicleMiniMapManager->IsMiniMapActive());
    m_frameSkipLayout->Set(Utilities::m_isFrameSkip);
    m_frameSkiupValue->Set(std::to_string(Utilities::m_frameSkipValue));
    // Drops the figures of an earlier click, which may no longer be true.
    m_vehDamageTextField->SetText("Click Show Damage Button");
}

void DevPanelScript::OnClickClose() { GetObject().SetActive(false); }

// ---- This race.

void DevPanelScript::OnEnableCameraEffectValueChanged() {
    Race().m_isEnableCamEffect = m_enableCameraEffectToggel->m_isOn;
    // Also stored in the preferences, unlike the other switches of this panel, which change values
    // in memory.
    Preferences::Get().SetInt("m_isEnableCamEffect", m_enableCameraEffectToggel->m_isOn);
}
void DevPanelScript::OnEnableUITestValueChanged() {
    Race().m_isEnableUITestValues = m_enableUITestValuesToggel->m_isOn;
}
void DevPanelScript::OnEnableTesterUIValuesToggel() {
    Race().m_isEnableTesterUIValues = m_enableTesterUIValuesToggel->m_isOn;
}
// The toggle means "off" despite the handler's name. DevOptionRunTime uses the same flag, and both
// panels read it when enabled, so they show the same state.
void DevPanelScript::OnEnableVFXToggel() { Race().m_disableParticleSystem = m_disableVFXToggel->m_isOn; }
// Frame skipping lives in static values of Utilities, so it carries over to the next race.
void DevPanelScript::OnEnableFrameSkipToggel() { Utilities::m_isFrameSkip = m_frameSkipLayout->m_isOn; }
void DevPanelScript::OnFrameSkipValueChanged() {
    // Text that is no number falls back on the present value, so a half-typed entry does no harm
    // to it.
    Utilities::m_frameSkipValue = ParseInt(m_frameSkiupValue->m_text, Utilities::m_frameSkipValue);
}
void DevPanelScript::OnDisableMiniMapToggel() {
    if (m_miniMapToggel->m_isOn) Race().m_vehicleMiniMapManager->DisableMiniMap();
    else Race().m_vehicleMiniMapManager->EnableMiniMap();
}
void DevPanelScript::OnWinClick() { Race().m_allVehicleHelper->MakeTheGameWin(); }
void DevPanelScript::OnLoseClick() { Race().m_allVehicleHelper->MakeTheGameLose(); }
// Takes the figures at the moment of the click; they do not follow the race afterwards.
void DevPanelScript::OnClickShowVehDamage() { m_vehDamageTextField->SetText(Race().GetVehicleDamageStatsForQATest()); }

// ---- External services.

void DevPanelScript::ResetUser() {
    // Cleared before the server is considered, so the device counts as unregistered even when the
    // method returns early below.
    Preferences::Get().SetInt("IsAlreadyRegisteredUser", 0);
    if (!OzyXManager::instance) return LogWarning("No server is asked in a race without menus");
    // The callbacks capture nothing, so they do not depend on this panel still existing when the
    // answer comes.
    OzyXManager::instance->UpdateUser([] { LogInfo("UpdateUser: done"); },
                                      [](int code) { LogError("UpdateUser: " + std::to_string(code)); });
}

// The last exception is not caught on purpose: the engine must end this handler and report it.
void DevPanelScript::OnClickServerButton_ONE() {
    LogInfo("Raises an error and catches it");
    try {
        throw std::logic_error("This exception should be caught");
    } catch (const std::exception& error) {
        LogInfo("Reports it");
        CrashReporter::LogException(error);
    }
    LogInfo("Adds a line");
    CrashReporter::Log("This is a log message.");
    LogInfo("Sets a key");
    CrashReporter::SetCustomKey("MyKey", "TheValue");
    LogInfo("Sets the user");
    CrashReporter::SetUserId("SomeUserId");
    LogInfo("Raises an error that nobody catches");
    // Has to stay last, since nothing after it would run. The log line, the key and the user are
    // set beforehand for that reason.
    throw std::logic_error("Uncaught exception created from UI.");
}

void DevPanelScript::OnClickServerButton_TWO() { FBHandler::Instance().FBLogin(); }
void DevPanelScript::OnClickServerButton_THREE() { KvIronSourceManager::Instance().ShowInterstitial(""); }
void DevPanelScript::OnClickServerButton_FOUR() {
    KvIronSourceManager::Instance().ShowRewardedVideo("Free_Energy", {});
}
