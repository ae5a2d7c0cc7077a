#pragma once
// Moves the game between its scenes and is the one way for everybody to go to a screen.
#include "eScenes.h"
#include "engine/core/Component.h"
#include "game/shell/screens/eScreens.h"

class ScreenController;

enum class LoadSceneMode { Single, Additive };

class SceneController : public engine::Component {
public:
    static inline engine::Ref<SceneController> Instance;

    // To a screen of any scene: through the loading scene when it is another one. None is the scene's own first
    // screen. The screen is current and can be given its data at once; it is displayed half a second later.
    void ShowScreen(eScenes aScene, eScreens aScreen = eScreens::None,
                    eScreens aCurrentUIScreenToSetAsPreviousScreen = eScreens::None,
                    LoadSceneMode aSceneLoadMode = LoadSceneMode::Single);
    void ShowScreen(eScreens aScreen) { ShowScreen(mCurrentScene, aScreen); } // of the scene that is there
    // Always loads, also the scene that is there.
    void LoadScene(eScenes aScene, eScreens aScreen = eScreens::None, bool aIsShowLoading = true,
                   LoadSceneMode aSceneLoadMode = LoadSceneMode::Single);
    eScenes GetCurrentScene() const { return mCurrentScene; }
    bool OnBackKey();

    // None without a screen controller, also before this one exists.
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
