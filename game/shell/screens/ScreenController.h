#pragma once
// Shows one screen of its scene at a time, with a history for the back key. Its object is tagged
// "ScreenController". Screens come from "Prefabs/UI Screens/<name>" when they are first shown.
#include "UIScreen.h"
#include "game/shell/eStoreTabs.h"
#include "game/shell/scenes/eScenes.h"

#include <map>
#include <vector>

class ScreenController : public engine::Component {
public:
    static inline engine::Ref<ScreenController> Instance; // the newest
    static inline engine::Event<bool&> OnGoBack;          // a listener that forbids it sets false

    // The screen is loaded and current when this returns, so it can be given its data; it is displayed half a
    // second later. Of two quick requests only the last is displayed.
    void ShowScreen(eScreens a_screenName, bool a_ignoreHistory = false);
    void ShowStore(eStoreTabs tab);
    UIScreen* GetScreen(eScreens a_screenName) const; // none when it is not loaded
    UIScreen* GetCurrentScreen() const;
    std::string GetCurrentScreenName() const;
    static bool HasScreen(eScreens a_screenName); // whether the game has it at all

    void AddScreen(UIScreen& a_screen);
    void UnloadScreen(eScreens a_screenName);
    void UnloadAllScreens(const std::vector<eScreens>& a_excludeList = {}); // all but the current one
    void CloseScreen(bool a_fadeEffect, bool a_showPrevious);
    void ClearHistory() { m_history.clear(); }
    void ForceClearHistory(UIScreen& a_screen);
    bool OnBackKey();

    eScenes previousScene = eScenes::None;
    eScreens defaultScreen = eScreens::None; // shown when the scene is entered without a screen
    engine::Maybe<engine::Object> m_screenParent;
    FIELDS(previousScene, defaultScreen, m_screenParent)

    std::vector<eScreens> m_history; // the last is the most recent
    std::map<eScreens, engine::Ref<UIScreen>> m_screensList;
    eScreens m_currentScreen = eScreens::None;
    eScreens m_previousScreen = eScreens::None;

    void OnCreate() override;

private:
    engine::Routine ShowScreen_Delay(eScreens id, bool isIgnoringHistory);
    bool MakeCurrent(eScreens id, bool isIgnoringHistory);
    UIScreen* LoadScreen(eScreens id);
    void ValidateHistory(const UIScreen& screen);
    bool IsInCircle(const UIScreen& screen) const;
    void PrepareScreen();
    void BgSceneLoaded(eUiBgType type);
    void DisplsyScreen();
    void DisplayLastOpenedScreen();

    engine::Ref<UIScreen> m_inComingScreen; // the last one asked for; only it is displayed
};
