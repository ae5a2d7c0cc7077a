#include "Preview.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/platform/Application.h"
#include "engine/text/Localisation.h"
#include "game/progression/MainMenu3dController.h"
#include "game/progression/MenuModel.h"
#include "game/shell/PopupManager.h"
#include "game/shell/SceneController.h"
#include "game/shell/ScreenController.h"
#include "game/shell/ToastMessage.h"

using namespace engine;

REGISTER_COMPONENT(Preview)

void Preview::OnStart() {
    const Options& options = Application::Current()->GetOptions();
    if (const auto language = FromName<Language>(options.Find("language", "English")))
        Localisation::Get().SetLanguage(*language);
    if (const auto screen = FromName<eScreens>(options.Find("screen"))) ScreenController::Instance->ShowScreen(*screen);
    if (const auto popup = FromName<ePopupName>(options.Find("popup")))
        PopupManager::Instance->ShowPopup(*popup, options.Find("title"), options.Find("text"), true, 0,
                                          [](int) { PopupManager::Instance->Hide(); });
    if (const auto scene = FromName<eScenes>(options.Find("goto"))) SceneController::Instance->ShowScreen(*scene);
    if (const auto background = FromName<eUiBgType>(options.Find("background"))) {
        MenuBGController::OnBgSceneLoaded.Add(this, [this, superstar = options.Find("superstar")](eUiBgType) {
            GetWorld().Instantiate(FindMenuModel(superstar), MainMenu3dController::Instance->m_characterManagerParent);
        });
        MenuBGController::OnEnableBG.Raise(*background);
    }
    if (options.Has("toast")) ToastMessage::ShowMessage(options.Find("toast"), eToastTypes::POSITIVE);
}
