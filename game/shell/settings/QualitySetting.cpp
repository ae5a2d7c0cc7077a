#include "QualitySetting.h"

#include "QualityIdentifier.h"
#include "engine/audio/Audio.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Stage.h"
#include "engine/platform/Application.h"
#include "engine/platform/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Text.h"
#include "game/shell/Utilities.h"

#include <algorithm>
#include <cmath>

using namespace engine;
using QualityControl::QualityIdentifier;
using QualityControl::QualitySetting;

REGISTER_COMPONENT(QualitySetting)

namespace {

constexpr const char* Preset = "QUALITY_PRESET"; // the player's choice: 0 is low, 1 is high
constexpr const char* Level = "QUALITY_LEVEL";   // found by the frame times

struct Detail {
    float scale;    // of the 3D picture's sides
    int preset;     // 0 is without shadows and with plain shading
    bool hasPolish; // glow, darker edges, streaks at speed
};
constexpr Detail Details[] = {{0.4f, 0, false}, {0.5f, 0, false}, {0.5f, 1, false},
                              {0.7f, 1, false}, {1, 1, false},    {1, 1, true}};

// Screenshots and measurements must not depend on how busy the machine is.
bool IsSteady() {
    if (!Application::Current()) return false;
    const Options& options = Application::Current()->GetOptions();
    return options.isAsFast || !options.picture.empty() || options.Has("film") || options.Has("quality");
}

int FindOwnLevel() {
    const Application* application = Application::Current();
    const int first = QualityIdentifier::GetFirstLevel();
    const int level = application && application->GetOptions().Has("quality")
                          ? ParseInt(application->GetOptions().Find("quality"))
                      : IsSteady() ? first
                                   : Preferences::Get().GetInt(Level, first);
    return std::clamp(level, QualityIdentifier::Lowest, QualityIdentifier::Highest);
}

} // namespace

void QualitySetting::OnCreate() {
    if (!ClaimInstance(Instance)) return;
    m_isSteady = IsSteady();
    Choose(GetChoice());
}

QualityChoice QualitySetting::GetChoice() {
    const Preferences& kept = Preferences::Get();
    if (!kept.Has(Preset)) return QualityChoice::Auto;
    return kept.GetInt(Preset) == 0 ? QualityChoice::Low : QualityChoice::High;
}

void QualitySetting::Choose(QualityChoice choice) {
    Preferences& kept = Preferences::Get();
    if (choice == QualityChoice::Auto) kept.Delete(Preset);
    else kept.SetInt(Preset, choice == QualityChoice::High);
    m_pace.Forget();
    Apply(choice == QualityChoice::Low    ? QualityIdentifier::Lowest
          : choice == QualityChoice::High ? QualityIdentifier::Highest
                                          : FindOwnLevel());
}

void QualitySetting::Apply(int level) {
    QualityIdentifier::QualityLevel = level;
    Show();
    OnQualityChanged.Raise();
}

Settings QualitySetting::GetShown() const {
    if (m_held) return *m_held;
    const Detail& detail = Details[QualityIdentifier::QualityLevel];
    return {.Resolution = static_cast<int>(std::lround(detail.scale * 100)),
            .PPS_Disable = !detail.hasPolish,
            .REFLECTION_Disable = detail.preset == 0};
}

void QualitySetting::Hold(const std::optional<Settings>& settings) {
    m_held = settings;
    Show();
}

void QualitySetting::Show() const {
    Stage* stage = Stage::Current();
    if (!stage) return;
    const Settings settings = GetShown();
    stage->SetRenderScale(static_cast<float>(settings.Resolution) / 100);
    stage->SetQuality(settings.REFLECTION_Disable ? 0 : 1);
    stage->SetPostProcessing(!settings.PPS_Disable && !Utilities::m_disablePPS);
    stage->SetVSync(static_cast<int>(settings.VSyncCount));
    stage->SetTextureLimit(static_cast<int>(settings.textureQuality));
}

void QualityControl::ResolutionManager::SetCustomResolution(float a_scaleFactor) {
    QualitySetting* quality = QualitySetting::Instance;
    if (!quality) return;
    Settings settings = quality->GetShown();
    settings.Resolution = static_cast<int>(std::lround(a_scaleFactor * 100));
    quality->Hold(settings);
}

void QualitySetting::OnPause(bool isPaused) { m_isPaused = isPaused; }

void QualitySetting::OnFrame() {
    if (m_isSteady || !Stage::Current()) return;
    const double now = GetWorld().m_realTime, processor = GetProcessorSeconds();
    const QualityPace::Frame frame{now - std::exchange(m_realTime, now),
                                   processor - std::exchange(m_processor, processor), !GetDevice().hasFastGraphics,
                                   Audio::Get().IsMaking()};
    if (m_isPaused || m_held || GetChoice() != QualityChoice::Auto) return;
    if (!Camera::Main()) return m_pace.Forget(); // no 3D picture: nothing to draw smaller
    const QualityPace::Advice advice = m_pace.Judge(frame);
    if (advice == QualityPace::Advice::Stay) return;
    const int level = QualityIdentifier::QualityLevel + (advice == QualityPace::Advice::Richer ? 1 : -1);
    if (level < QualityIdentifier::Lowest || level > QualityIdentifier::Highest) return;
    Preferences::Get().SetInt(Level, level);
    Apply(level);
}
