/*
 * Collects the reasons for waiting in a set and covers the screen while one is left.
 * ShowLoadingScreen changes the set and starts the cover at the first reason; OnFrame moves its
 * opacity and ends it.
 */
#include "LoadingCanvas.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"

using namespace engine;

REGISTER_COMPONENT(LoadingCanvas)

namespace {
constexpr double ShortWait = 0.6; // seconds; a change of screens takes no longer and must not flicker
} // namespace

void LoadingCanvas::OnCreate() {
    if (ClaimInstance(Instance)) mLoadingScreen->GetObject().SetActive(false);
}

void LoadingCanvas::ShowLoadingScreen(bool aShow, Wait wait) {
    if (!Instance) return;
    const bool wasShowing = !Instance->m_waits.empty();
    // A set holds each kind once, so a single hide ends a wait that was shown twice.
    if (aShow) Instance->m_waits.insert(wait);
    else Instance->m_waits.erase(wait);
    if (wasShowing || !aShow) return;
    Instance->m_darkensAt = Instance->GetWorld().m_time + ShortWait;
    Instance->mLoadingScreen->GetObject().SetActive(true);
    Object& wheel = Instance->mLoadingRT->GetObject(); // appears only in longer waits
    // Stops the fade of an earlier wait, which could bring the wheel up too early in this one.
    Tween::Cancel(wheel);
    Tween::Alpha(wheel, 0, 0);
    Tween::Alpha(wheel, 1, 0.25, {.delay = 0.7});
}

void LoadingCanvas::OnFrame() {
    if (!mLoadingScreen->GetObject().IsActiveSelf()) return;
    float& alpha = mLoadingScreen->m_alpha;
    const bool isShowing = !m_waits.empty(), isDark = isShowing && GetWorld().m_time >= m_darkensAt;
    // From 0 to 0.6 in steps of 0.06 takes about 10 frames.
    alpha = MoveToward(alpha, isDark ? m_maxAlpha : m_minAlpha, m_stepAlpha);
    mLoadingRT->m_angle -= 360 * GetWorld().m_frameSeconds;
    // Until the fade is over the cover stays active and goes on blocking touches.
    if (!isShowing && alpha <= m_minAlpha) mLoadingScreen->GetObject().SetActive(false);
}
