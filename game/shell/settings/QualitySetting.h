#pragma once
// How richly the 3D picture is drawn. By itself it becomes smaller and then plainer when pictures come late, and richer
// again after a calm while; or the player decides. The interface stays sharp. Both are remembered.
#include "QualityPace.h"
#include "engine/core/Component.h"
#include "engine/core/Names.h"

NAMED_ENUM(QualityChoice, Auto, Low, High)

namespace QualityControl {

class QualitySetting : public engine::Component {
public:
    static inline engine::Ref<QualitySetting> Instance;
    static inline engine::Event<> OnQualityChanged;

    static QualityChoice GetChoice();
    void Choose(QualityChoice choice);

    void OnCreate() override;
    void OnFrame() override;
    void OnPause(bool isPaused) override;

private:
    void Apply(int level);

    QualityPace m_pace;
    double m_realTime = 0, m_processor = 0; // at the last frame
    bool m_isSteady = false;                // no steps by itself
    bool m_isPaused = false;
};

} // namespace QualityControl
