#pragma once
// Stands in for an advertising network: a sponsor's board for some seconds. Who leaves early gets nothing.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <functional>

namespace engine {
class Label;
class Shape;
} // namespace engine

class RewardedVideo : public engine::Component {
public:
    engine::Ref<engine::Label> m_countdown;
    engine::Ref<engine::Shape> m_ring;
    engine::Ref<engine::Object> m_take, m_leave;
    float m_seconds = 6;
    FIELDS(m_countdown, m_ring, m_take, m_leave, ("seconds", m_seconds))
    HANDLERS(Close)

    std::function<void(bool isWatched)> m_onClosed;
    void Close();
    void OnEnable() override;
    void OnDisable() override;
    void OnPause(bool isPaused) override { m_isPaused = isPaused; } // nobody sees it
    void OnFrame() override;

private:
    void Finish();
    void GoBack(bool& isTaken);
    float m_left = 0;
    bool m_isClosing = false, m_isPaused = false;
};
