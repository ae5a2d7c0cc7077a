#include "SceneController.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/progression/BadgeSystem.h"
#include "game/shell/screens/BackKeyHandler.h"
#include "game/shell/screens/ScreenController.h"

using namespace engine;

REGISTER_COMPONENT(SceneController)

eScreens SceneController::GetCurrentScreen() {
    return Instance && Instance->screenController ? Instance->screenController->m_currentScreen : eScreens::None;
}

eScreens SceneController::pPreviousScreen() {
    return Instance && Instance->screenController ? Instance->screenController->m_previousScreen : eScreens::None;
}

void SceneController::OnCreate() { ClaimInstance(Instance); }

void SceneController::OnEnable() { GetWorld().m_onSceneLoaded.Hear(this, &SceneController::SceneLoaded); }

void SceneController::OnFocus(bool hasFocus) { m_IsInBackground = !hasFocus; }

// The application waits for pending requests before it ends.
void SceneController::OnQuit() {
    AnalyticsHandlerHelper::App_Kill(m_IsInBackground, GetCurrentScreen());
    BadgeSystem::SaveAll();
    ServerSidePlayerPref::pInstance().Save();
}

void SceneController::ShowScreen(eScenes aScene, eScreens aScreen, eScreens, LoadSceneMode aSceneLoadMode) {
    if (aScene != mCurrentScene) {
        LoadScene(aScene, aScreen, true, aSceneLoadMode);
    } else if (aScreen != GetCurrentScreen() || aScreen == eScreens::None) {
        if (aScreen == eScreens::None && screenController) aScreen = screenController->defaultScreen;
        if (aScreen != eScreens::None) ScreenController::Instance->ShowScreen(aScreen);
    } else {
        return;
    }
    BackKeyHandler::IS_BACK_KEY_AVAILABLE = true;
}

void SceneController::LoadScene(eScenes aScene, eScreens aScreen, bool aIsShowLoading, LoadSceneMode aSceneLoadMode) {
    StartRoutine(ChangeScene(aScene, aScreen, aIsShowLoading, aSceneLoadMode));
}

Routine SceneController::ChangeScene(eScenes scene, eScreens screen, bool isShowingLoading, LoadSceneMode mode) {
    co_await NextFrame();
    sceneToLoad = scene;
    screenToShow = screen;
    BackKeyHandler::IS_BACK_KEY_AVAILABLE = false;
    GetWorld().LoadScene(ToName(isShowingLoading ? eScenes::LoadingScene : scene), mode == LoadSceneMode::Additive);
}

void SceneController::SceneLoaded(const std::string& name) {
    const auto scene = FromName<eScenes>(name);
    if (!scene) return;
    if (*scene == eScenes::MainMenu3D || *scene == eScenes::LootBox_Final || *scene == eScenes::CharacterUnlockScene) {
        // After a race these are behind its results, and the menus are not loaded yet.
        if (!GetWorld().IsSceneLoaded(ToName(eScenes::CommonIngameScene))) mCurrentScene = eScenes::MainMenu;
        return;
    }
    mCurrentScene = *scene;
    if (mCurrentScene == eScenes::GameInitScene || mCurrentScene == eScenes::LoadingScene) return; // no way back there
    if (Object* found = GetWorld().FindTagged("ScreenController")) screenController = found->Get<ScreenController>();
    ShowScreen(mCurrentScene, ScreenController::HasScreen(screenToShow) ? screenToShow : eScreens::None);
}

// Goes back to the previous scene. No button uses it.
bool SceneController::OnBackKey() {
    if (!screenController || screenController->previousScene == eScenes::None) return false;
    LoadScene(screenController->previousScene);
    return true;
}
