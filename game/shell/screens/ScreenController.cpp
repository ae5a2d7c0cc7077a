#include "ScreenController.h"

#include "MenuBGController.h"
#include "UIHUD.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/ToastMessage.h"
#include "game/shell/scenes/LoadingCanvas.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(ScreenController)

namespace {

constexpr double SwitchSeconds = 0.5;

Template FindScreenTemplate(eScreens id) { return FindTemplate("Prefabs/UI Screens/" + ToName(id)); }

bool IsShown(const UIScreen* screen) { return screen && screen->GetObject().IsActive(); }

} // namespace

void ScreenController::OnCreate() { Instance = this; }

void ScreenController::ShowScreen(eScreens a_screenName, bool a_ignoreHistory) {
    StartRoutine(ShowScreen_Delay(a_screenName, a_ignoreHistory));
    AnalyticsHandlerHelper::Screen_Vistit();
}

void ScreenController::ShowStore(eStoreTabs tab) {
    ShowScreen(eScreens::StoreScreen);
    if (UIScreen* store = GetScreen(eScreens::StoreScreen)) store->m_customData_1 = tab;
}

Routine ScreenController::ShowScreen_Delay(eScreens id, bool isIgnoringHistory) {
    if (!MakeCurrent(id, isIgnoringHistory)) co_return;
    co_await Seconds(SwitchSeconds);
    PrepareScreen();
}

bool ScreenController::MakeCurrent(eScreens id, bool isIgnoringHistory) {
    UIScreen* incoming = GetScreen(id);
    if (!incoming) incoming = LoadScreen(id);
    if (!incoming) return false;
    m_inComingScreen = incoming;

    const UIScreen* outgoing = GetScreen(m_currentScreen);
    if (IsShown(outgoing)) CloseScreen(incoming->m_overlayMask, false);
    else if (!m_screensList.contains(m_currentScreen) && incoming->m_overlayMask)
        LoadingCanvas::ShowLoadingScreen(true);

    if (!isIgnoringHistory) {
        if (outgoing && outgoing->m_rememberHistory) m_history.push_back(m_currentScreen);
        incoming->previousScreen = m_currentScreen;
    }
    m_previousScreen = m_currentScreen;
    m_currentScreen = id;
    ValidateHistory(*incoming);
    return true;
}

UIScreen* ScreenController::LoadScreen(eScreens id) {
    Object* object =
        GetWorld().Instantiate(FindScreenTemplate(id), m_screenParent ? m_screenParent.Get() : &GetObject());
    UIScreen* screen = object ? object->Get<UIScreen>() : nullptr;
    if (!screen) {
        LogWarning("There is no screen called " + ToName(id));
        ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("KEY_DOOR_CLOSED"));
        GetWorld().Destroy(object);
        return nullptr;
    }
    object->m_name = ToName(id);
    screen->m_screenName = id;
    AddScreen(*screen);
    return screen;
}

// Opening a screen of the history counts as going back to it: all later entries are removed.
void ScreenController::ValidateHistory(const UIScreen& screen) {
    const auto place = std::ranges::find(m_history, screen.m_screenName);
    if (screen.m_clearHistory) m_history.clear();
    else m_history.erase(place, m_history.end());
}

void ScreenController::PrepareScreen() {
    if (!m_inComingScreen) return;
    if (m_inComingScreen->m_requiredBgType == eUiBgType::NONE) return DisplsyScreen();
    MenuBGController::OnBgSceneLoaded.Remove(this, &ScreenController::BgSceneLoaded);
    MenuBGController::OnBgSceneLoaded.Add(this, &ScreenController::BgSceneLoaded);
    MenuBGController::OnEnableBG.Raise(m_inComingScreen->m_requiredBgType);
}

void ScreenController::BgSceneLoaded(eUiBgType) {
    MenuBGController::OnBgSceneLoaded.Remove(this, &ScreenController::BgSceneLoaded);
    DisplsyScreen();
}

void ScreenController::DisplsyScreen() {
    if (!m_inComingScreen) return;
    LoadingCanvas::ShowLoadingScreen(false);
    m_inComingScreen->GetObject().SetActive(true);
    UIHUD::OnSetHudState.Raise(m_inComingScreen->m_hudState);
}

void ScreenController::CloseScreen(bool a_fadeEffect, bool a_showPrevious) {
    if (a_fadeEffect) LoadingCanvas::ShowLoadingScreen(true);
    if (UIScreen* current = GetCurrentScreen()) current->GetObject().SetActive(false);
    if (a_showPrevious) DisplayLastOpenedScreen();
}

void ScreenController::DisplayLastOpenedScreen() {
    if (m_history.empty() || m_history.back() == m_currentScreen) return;
    const eScreens last = m_history.back();
    m_history.pop_back();
    ShowScreen(last, true);
}

// After a race there is no history, and the way from its first screen may lead there again: going back along it would
// never end.
bool ScreenController::IsInCircle(const UIScreen& screen) const {
    const UIScreen* before = GetScreen(screen.previousScreen);
    for (std::size_t steps = 0; steps < m_screensList.size() && before && before->m_rememberHistory; ++steps) {
        if (before == &screen) return true;
        before = GetScreen(before->previousScreen);
    }
    return false;
}

bool ScreenController::OnBackKey() {
    bool isAllowed = true;
    OnGoBack.Raise(isAllowed);
    if (!isAllowed) {
        ToastMessage::ShowHint("Back key not allowed");
        return false;
    }
    const UIScreen* current = GetCurrentScreen();
    if (m_history.empty()) {
        if (!current) return false;
        const UIScreen* previous = GetScreen(current->previousScreen);
        const bool hasFallBack = current->m_forceFallBackScreen != eScreens::None;
        if (previous && previous->m_rememberHistory && !(hasFallBack && IsInCircle(*current)))
            ShowScreen(current->previousScreen, true);
        else if (hasFallBack) ShowScreen(current->m_forceFallBackScreen, true);
        else return false;
    }
    current = GetCurrentScreen();
    if (!IsShown(current)) return false;
    CloseScreen(current->m_overlayMask, true);
    return true;
}

UIScreen* ScreenController::GetScreen(eScreens a_screenName) const {
    const auto found = m_screensList.find(a_screenName);
    return found == m_screensList.end() ? nullptr : found->second.Get();
}

UIScreen* ScreenController::GetCurrentScreen() const { return GetScreen(m_currentScreen); }

std::string ScreenController::GetCurrentScreenName() const {
    return m_currentScreen == eScreens::None ? std::string() : ToName(m_currentScreen);
}

bool ScreenController::HasScreen(eScreens a_screenName) { return FindScreenTemplate(a_screenName) != nullptr; }

void ScreenController::AddScreen(UIScreen& a_screen) {
    if (a_screen.m_screenName != eScreens::None) m_screensList[a_screen.m_screenName] = &a_screen;
}

void ScreenController::ForceClearHistory(UIScreen& a_screen) {
    m_history.clear();
    a_screen.previousScreen = eScreens::None;
}

// The screen's entry in m_screensList stays, as an empty reference.
void ScreenController::UnloadScreen(eScreens a_screenName) {
    if (UIScreen* screen = GetScreen(a_screenName)) GetWorld().Destroy(&screen->GetObject());
}

void ScreenController::UnloadAllScreens(const std::vector<eScreens>& a_excludeList) {
    if (!GetCurrentScreen()) return;
    for (const auto& [id, screen] : m_screensList)
        if (id != m_currentScreen && std::ranges::find(a_excludeList, id) == a_excludeList.end()) UnloadScreen(id);
}
