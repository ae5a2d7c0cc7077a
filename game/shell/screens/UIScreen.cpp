#include "UIScreen.h"

#include "ScreenController.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/audio/MasterAudioHelper.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(UIScreen)

namespace {

// What analytics call the buttons that open these: a text's key or a plain name.
constexpr std::pair<ePopupName, const char*> InfoButtons[] = {
    {ePopupName::InfoPopUpStars, "Stars Info"},          {ePopupName::InfoPopupQuality, "Key_QUALITY"},
    {ePopupName::InfoPopUpAbility, "Ability Info"},      {ePopupName::InfoPopUpAttributes, "Attributes Info"},
    {ePopupName::VehicleInfoPopup, "Vehicle Info"},      {ePopupName::SuperstarInfoPopup, "Character Info"},
    {ePopupName::CharacterClassInfoPopup, "Class info"}, {ePopupName::InfoPopUpSuperstarPower, "Power Info"}};

} // namespace

void UIScreen::OnCreate() {
    if (m_screenName == eScreens::None) m_screenName = FromName<eScreens>(GetObject().m_name).value_or(eScreens::None);
    if (ScreenController::Instance) ScreenController::Instance->AddScreen(*this);
    m_customData_1.reset();
    m_customData_2.reset();
    if (activeOnAwake) ScreenController::Instance->ShowScreen(m_screenName);
    else GetObject().SetActive(false);
}

void UIScreen::ButtonClicked(const std::string& aButtonName) {
    AnalyticsHandlerHelper::Button_Clicked(LocalizationUtility::GetTermOrName(aButtonName));
}

void UIScreen::ShowInfo(const std::string& popup) {
    const auto name = FromName<ePopupName>(popup);
    const auto* button = std::ranges::find(InfoButtons, name, &std::pair<ePopupName, const char*>::first);
    ButtonClicked(button == std::end(InfoButtons) ? popup : button->second);
    const bool isReported = name == ePopupName::SuperstarInfoPopup; // the only one whose closing is
    if (name) PopupManager::Instance->ShowToClose(*name, isReported);
}

void UIScreen::PlayButtonGenericSound() { MasterAudioHelper::PlaySound(GAME_SOUND::eBUTTON_TAP); }
