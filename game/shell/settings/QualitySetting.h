#pragma once
// How richly the 3D picture is drawn. When frames are late it becomes smaller and then plainer, and after a calm while
// richer again, unless the player has chosen a quality. The interface stays sharp. Level and choice are stored.
#include "QualityPace.h"
#include "engine/core/Component.h"
#include "engine/core/Names.h"

#include <optional>

NAMED_ENUM(QualityChoice, Auto, Low, High)

NAMED_ENUM(TextureQuality, FULL_RES, HALF_RES, QUAT_RES, EIGHT_RES)
NAMED_ENUM(VSYNC_COUNT, DONT_SYNC, EVERY_V_BLANK, EVERY_SECOND_V_BLANK)

// How the picture is drawn, value by value. Developers can replace a level's.
struct Settings {
    std::string name{};
    TextureQuality textureQuality = TextureQuality::FULL_RES;
    VSYNC_COUNT VSyncCount = VSYNC_COUNT::DONT_SYNC;
    int Resolution = 100;            // percent of the window's sides
    bool PPS_Disable = false;        // no glow, darker edges and streaks
    bool REFLECTION_Disable = false; // plain shading, no shadows
};

namespace QualityControl {

class QualitySetting : public engine::Component {
public:
    static inline engine::Ref<QualitySetting> Instance;
    static inline engine::Event<> OnQualityChanged;

    static QualityChoice GetChoice();
    void Choose(QualityChoice choice);
    Settings GetShown() const;
    void Show() const;                                  // applies the settings again
    void Hold(const std::optional<Settings>& settings); // in place of the level's; empty: follows the level again

    void OnCreate() override;
    void OnFrame() override;
    void OnPause(bool isPaused) override;

private:
    void Apply(int level);
    std::optional<Settings> m_held;

    QualityPace m_pace;
    double m_realTime = 0, m_processor = 0; // at the last frame
    bool m_isSteady = false;                // the level never changes by itself
    bool m_isPaused = false;
};

class ResolutionManager {
public:
    static void SetCustomResolution(float a_scaleFactor); // of the window's sides; the interface stays sharp
};

} // namespace QualityControl
