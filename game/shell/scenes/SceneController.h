#pragma once
// Changes scenes, and shows screens of any scene.
#include "eScenes.h"
#include "engine/core/Component.h"
#include "game/shell/screens/eScreens.h"

class ScreenController;

enum class LoadSceneMode { Single, Additive };

class SceneController : public engine::Component {
public:
    static inline engine::Ref<SceneController> Instance;

    // Shows a screen of any scene, through the loading scene if that is not the current one. None is the scene's
    // default screen. The screen is current and can be given its data at once; it is displayed half a second later.
    void ShowScreen(eScenes aScene, eScreens aScreen = eScreens::None,
                    eScreens aCurrentUIScreenToSetAsPreviousScreen = eScreens::None,
                    LoadSceneMode aSceneLoadMode = LoadSceneMode::Single);
    void ShowScreen(eScreens aScreen) { ShowScreen(mCurrentScene, aScreen); } // of the current scene
    // Loads the scene even if it is the current one.
    void LoadScene(eScenes aScene, eScreens aScreen = eScreens::None, bool aIsShowLoading = true,
                   LoadSceneMode aSceneLoadMode = LoadSceneMode::Single);
    eScenes GetCurrentScene() const { return mCurrentScene; }
    bool OnBackKey();

    // None while there is no screen controller, or no instance yet.
    static eScreens GetCurrentScreen();
    static eScreens pPreviousScreen();

    eScenes mCurrentScene = eScenes::None;
    eScenes sceneToLoad = eScenes::LoadingScene;
    eScreens screenToShow = eScreens::None;
    engine::Ref<ScreenController> screenController;
    bool m_IsInBackground = false;

    void OnCreate() override;
    void OnEnable() override;
    void OnFocus(bool hasFocus) override;
    void OnQuit() override;

private:
    engine::Routine ChangeScene(eScenes scene, eScreens screen, bool isShowingLoading, LoadSceneMode mode);
    void SceneLoaded(const std::string& name);
};
