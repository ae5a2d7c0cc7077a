#include "LoadingCanvas.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"

using namespace engine;

REGISTER_COMPONENT(LoadingCanvas)

void LoadingCanvas::OnCreate() {
    if (ClaimInstance(Instance)) mLoadingScreen->GetObject().SetActive(false);
}

void LoadingCanvas::ShowLoadingScreen(bool aShow) {
    if (!Instance || Instance->m_isShowing == aShow) return;
    Instance->m_isShowing = aShow;
    if (aShow) Instance->mLoadingScreen->GetObject().SetActive(true);
}

void LoadingCanvas::OnFrame() {
    if (!mLoadingScreen->GetObject().IsActiveSelf()) return;
    float& alpha = mLoadingScreen->m_alpha;
    alpha = MoveToward(alpha, m_isShowing ? m_maxAlpha : m_minAlpha, m_stepAlpha);
    mLoadingRT->m_angle -= 360 * GetWorld().m_frameSeconds;
    if (!m_isShowing && alpha <= m_minAlpha) mLoadingScreen->GetObject().SetActive(false);
}
