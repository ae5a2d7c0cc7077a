#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "game/backend/ozyx/NetworkVerifier.h"

namespace engine {
class Graphic;
}

// Covers the screen with a pulsing sign until the connection is back.
class NoInternetOverlay : public engine::Component {
public:
    static inline engine::Ref<NoInternetOverlay> Instance;

    engine::Ref<engine::Graphic> m_backGround, m_networkLogo;
    float m_stepAlpha = 0.02f, m_maxAlpha = 1, m_minAlpha = 0.3f; // a step each frame
    FIELDS(m_backGround, m_networkLogo, m_stepAlpha, m_maxAlpha, m_minAlpha)

    void OnCreate() override;
    void ShowNetworkOverlay(bool show);
    void HideNetworkOverlay() { ShowNetworkOverlay(false); }

private:
    engine::Routine Pulse();
    void OnStatChange(OzyX::NetworkVerifier::InternetStatStat stat);
};
