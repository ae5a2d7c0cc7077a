/*
 * Decides in each frame whether the player sees a veil or the popup while somebody holds a Turn.
 * OnFrame works it out anew from the count, the dismissal and the current screen, so the code that
 * waits has nothing to close itself.
 */
#include "BundleWait.h"

#include "AssetBundleUtility.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "game/shell/popups/DownloadAssets.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/LoadingCanvas.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

REGISTER_COMPONENT(BundleWait)

namespace {

constexpr double Patience = 1; // seconds

// In a menu, with nothing in front of it.
bool MayInterrupt() {
    const auto& scenes = SceneController::Instance;
    const eScreens screen = SceneController::GetCurrentScreen();
    return scenes && scenes->mCurrentScene == eScenes::MainMenu && screen != eScreens::None &&
           screen != eScreens::HomeScreen && !PopupManager::Instance->IsPopup();
}

} // namespace

void BundleWait::OnFrame() {
    // A dismissal lasts until nobody waits any more; the next wait may show the popup again.
    if (m_count == 0) m_isDismissed = false;
    // An open popup is reason enough to go on, since MayInterrupt is false while any popup is
    // open, this one included.
    const bool isWaiting = m_count > 0 && !m_isDismissed && (m_popup || MayInterrupt());
    // Patience counts from the frame in which the veil appears.
    if (isWaiting && !m_hasVeil) m_since = GetWorld().m_time;
    LoadingCanvas::ShowLoadingScreen(isWaiting, LoadingCanvas::Wait::ForDownload);
    m_hasVeil = isWaiting;
    if (!isWaiting) return Close();
    if (!m_popup && GetWorld().m_time - m_since > Patience) ShowPopup();
    if (m_popup) m_popup->Show(GetObject().Get<AssetBundleUtility>()->DownloadPercent());
}

void BundleWait::ShowPopup() {
    // The callback only sets the flag; the next OnFrame then takes away the veil and calls Close.
    m_popup = dynamic_cast<DownloadAssets*>(PopupManager::Instance->ShowPopup(
        ePopupName::DownloadAssetsPopup, {}, {}, true, 0, IfAlive(this, [this](int) { m_isDismissed = true; })));
}

void BundleWait::Close() {
    if (m_popup) PopupManager::Instance->Close(*m_popup);
    m_popup = nullptr;
}
