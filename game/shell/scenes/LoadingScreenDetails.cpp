#include "LoadingScreenDetails.h"

#include "LoadingScene.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"
#include "engine/storage/Preferences.h"

using namespace engine;

REGISTER_COMPONENT(LoadingScreenDetails)

namespace {
constexpr float loadingTimeInseconds = 1; // of an ordinary scene
constexpr float Waiting = 0.95f;          // the bar's limit while the scene is loading
constexpr double TipSeconds = 4.5;
constexpr const char* LastTip = "LastLoadingTip"; // stored: each run goes on with the next tip
} // namespace

void LoadingScreenDetails::OnEnable() {
    m_fill = elapsedTime = 0;
    ShowTip();
    Invoke(&LoadingScreenDetails::ShowTip, TipSeconds, TipSeconds);
}

void LoadingScreenDetails::OnFrame() {
    elapsedTime += GetWorld().m_frameSeconds;
    m_fill = MoveToward(m_fill, GetProgress(), 2.5f * GetWorld().m_frameSeconds);
    filledImage->m_fill = m_fill;
    if (m_rider) m_rider->m_anchorMin.x = m_rider->m_anchorMax.x = m_fill;
}

// Scenes report no progress: until one is loaded, the bar slows down towards its limit.
float LoadingScreenDetails::GetProgress() const {
    const auto& load = m_loadingScene->m_loadingAsyncOperation;
    if (!load) return 0;
    return load->isDone ? 1 : Waiting * elapsedTime / (elapsedTime + loadingTimeInseconds);
}

void LoadingScreenDetails::ShowTip() {
    if (m_tips == 0) return;
    const int tip = Preferences::Get().GetInt(LastTip) % m_tips + 1;
    Preferences::Get().SetInt(LastTip, tip);
    loadingTextDes->SetTerm("KEY_LOADING_TIP_" + std::to_string(tip));
    Object& label = loadingTextDes->GetObject();
    Tween::Cancel(label);
    Tween::Alpha(label, 0, 0);
    Tween::Alpha(label, 1, 0.4);
}
