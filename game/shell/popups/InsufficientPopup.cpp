#include "InsufficientPopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/ScreenController.h"

using namespace engine;

REGISTER_COMPONENT(InsufficientPopup)

void InsufficientPopup::SetButtonText(const std::string& icon, const std::string& aTextBtn1,
                                      const std::string& aTextBtn2) {
    titleImage->m_icon = icon;
    FindColour(icon == "gem" ? "pink" : "gold", titleImage->m_colour);
    if (!aTextBtn1.empty()) _TextButtonList.at(0)->SetText(aTextBtn1);
    if (!aTextBtn2.empty()) _TextButtonList.at(1)->SetText(aTextBtn2);
}

void InsufficientPopup::OpenStore(int a_index) {
    const auto* known = std::any_cast<eStoreTabs>(&myCustonData);
    const eStoreTabs tab = known ? *known : eStoreTabs::None;
    if (SceneController::GetCurrentScreen() == eScreens::StoreScreen) OnTabWanted.Raise(tab);
    else ScreenController::Instance->ShowStore(tab);
    PopupManager::Instance->HideAll();
    ButtonPressInvoke(a_index);
}

void InsufficientPopup::ClosePopup() {
    AnalyticsHandlerHelper::Popup_Action("InsufficientPopup", ToName(SceneController::GetCurrentScreen()),
                                         "Click_Close");
    PopupManager::Instance->Hide();
}
