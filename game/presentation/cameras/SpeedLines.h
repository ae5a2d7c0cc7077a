#pragma once
// Thin lines around the picture that point to where the player rides: faint at top speed, bright in a boost.
#include "engine/core/Component.h"

namespace engine {
class MeshRenderer;
struct Part;
} // namespace engine

engine::Part& AddSpeedLines(engine::Part& parent);

class SpeedLines : public engine::Component {
public:
    engine::Ref<engine::MeshRenderer> m_lines;
    void OnStart() override;
    void OnLateFrame() override;
    bool IsForShow() const override { return true; }

private:
    float m_strength = 0;
    int m_frames = 0;
};
