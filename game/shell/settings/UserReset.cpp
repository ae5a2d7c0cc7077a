#include "UserReset.h"

#include "engine/platform/Application.h"
#include "engine/storage/Preferences.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/UserData.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/PlayerPrefsPlus.h"
#include "game/shell/popups/GenericPopup.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/LoadingCanvas.h"

using namespace engine;

namespace {

std::string Say(const char* term) { return LocalizationUtility::GetTermValue(term); }

void Tell(const char* term) {
    PopupManager::Instance->ShowPopup(ePopupName::GenericPopup, Say("RESET_TITLE"), Say(term), true, 0,
                                      [](int) { PopupManager::Instance->Hide(); });
}

} // namespace

void UserReset::Ask() {
    GenericPopup::Ask(Say("RESET_TITLE"), Say("RESET_QUESTION"), {Say("Cancel_Button_Key"), Say("RESET_BUTTON")},
                      [](int button) {
                          PopupManager::Instance->Hide();
                          if (button == 1) Begin();
                      });
}

bool UserReset::MayLeave() {
    bool mayReset = true;
    OnAsked.Raise(mayReset);
    return mayReset;
}

void UserReset::Begin() {
    if (!MayLeave()) return Tell("RESET_WAIT");
    ShowWait(true);
    const auto onFailed = [](int) {
        ShowWait(false);
        Tell("RESET_FAILED");
    };
    OzyXManager::instance->UpdateUser([] { Leave(); }, onFailed);
}

void UserReset::ShowWait(bool isOn) {
    if (isOn) PopupManager::Instance->HideAll(); // they lie above the cover
    LoadingCanvas::ShowLoadingScreen(isOn, LoadingCanvas::Wait::ForServer);
}

void UserReset::Leave(const std::string& nextUser) {
    OzyX::UserData::Reset();
    PlayerPrefsPlus::DeleteAll();
    if (!nextUser.empty()) OzyX::UserData::SetUserId(nextUser);
    Preferences::Get().Save();
    if (Application* application = Application::Current()) application->Quit();
}
