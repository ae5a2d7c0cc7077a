/*
 * Opens the popup that helps to find a missing item, handing it the request and an action for
 * closing.
 */
#include "FindRequest.h"

#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

void ShowFindPopup(const FindRequest& request) {
    const auto close = [](int) {
        // The screen is looked up when the popup is closed, not when it is opened.
        AnalyticsHandlerHelper::Popup_Action("FindPopup", engine::ToName(SceneController::GetCurrentScreen()),
                                             "Click_Close");
        PopupManager::Instance->Hide();
    };
    PopupManager::Instance->ShowPopup(ePopupName::FindPopup, {}, {}, true, 0, close, request);
}
