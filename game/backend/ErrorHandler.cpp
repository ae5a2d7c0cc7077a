#include "ErrorHandler.h"

#include "engine/core/Log.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/backend/ozyx/Response.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/popups/ToastMessage.h"

namespace {

enum class Reaction { Nothing, GeneralToast, Toast, Popup, NoInternet, GeneralPopup };

// First and last code, and what follows. Every other code gets the general popup.
struct Row {
    int first, last;
    Reaction reaction;
};
constexpr Row Reactions[] = {
    {1190001, 1190001, Reaction::Nothing},      {1200004, 1200004, Reaction::GeneralToast},
    {1200005, 1200005, Reaction::Toast},        {1200006, 1200006, Reaction::Nothing},
    {1200007, 1200007, Reaction::GeneralToast}, {1300004, 1300004, Reaction::Nothing},
    {1500001, 1500001, Reaction::GeneralToast}, {1510001, 1510006, Reaction::Nothing},
    {1560009, 1560009, Reaction::Toast},        {1590001, 1590012, Reaction::Popup},
    {1800003, 1800005, Reaction::Nothing},      {2000001, 2000005, Reaction::Nothing},
    {2100001, 2100004, Reaction::Toast},        {2200001, 2200005, Reaction::Toast},
    {2900001, 2900004, Reaction::Toast},        {3000005, 3000006, Reaction::Toast},
    {3100001, 3100014, Reaction::Toast},        {5000003, 5000007, Reaction::Toast},
    {5100001, 5100005, Reaction::Toast},        {5200001, 5200004, Reaction::Toast},
    {5400001, 5400005, Reaction::Toast},        {5500001, 5500005, Reaction::Toast},
    {7860000, 7860003, Reaction::NoInternet},
};

Reaction ReactionTo(int code) {
    for (const Row& row : Reactions)
        if (row.first <= code && code <= row.last) return row.reaction;
    return Reaction::GeneralPopup;
}

void ShowCode(const std::string& message, int code) {
    if (PopupManager::Instance) PopupManager::Instance->GenericErrorPopup(message, code, "ERROR");
}

} // namespace

void ErrorHandler::HandleNoInternetError() {
    if (PopupManager::Instance) PopupManager::Instance->ShowGenericApiFailError(false, 0);
}

void ErrorHandler::HandleError(const OzyX::Status& status, const std::string& callingApi,
                               const std::string& callingScreen) {
    const int code = status.code;
    const std::string term = "ERR_" + std::to_string(code);
    engine::LogWarning(callingApi + " failed with code " + std::to_string(code) + ": " + status.message);
    switch (ReactionTo(code)) {
    case Reaction::Nothing: break;
    case Reaction::GeneralToast:
        ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("SOMETHING_WENT_WRONG"), eToastTypes::WARNING);
        break;
    case Reaction::Toast:
        ToastMessage::ShowMessage(LocalizationUtility::GetTermValue(term), eToastTypes::WARNING);
        break;
    case Reaction::Popup: ShowCode(term, code); break;
    case Reaction::NoInternet: HandleNoInternetError(); break;
    case Reaction::GeneralPopup:
        ShowCode(PopupManager::IsDiskFull() ? "DISK_FULL"
                                            : "There has been an unexpected error while performing your request",
                 code);
        break;
    }
    if (code == OzyX::ResopnseCode::ERR_INSUFFICIENT_CURRENCY) return;
    AnalyticsHandlerHelper::Popup_Action("Unknown Error", callingScreen, "OK", nullptr, std::to_string(code),
                                         callingApi);
}
