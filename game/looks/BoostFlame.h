#pragma once
// The fire from a boosting bike's exhaust: a flickering flame and the sparks that it throws back.
#include "engine/core/Template.h"

namespace engine {
class Particles;
class MeshRenderer;
class Trail;
} // namespace engine

// A flame behind an exhaust, pointing back along -z; scale its z to make it flicker.
engine::Part& AddFlame(engine::Part& parent, const std::string& name, engine::Vec3 place);
// The same with sparks and a trail of light. Burns while its sparks play: the part of this name, which is returned.
engine::Part& AddBoostFlame(engine::Part& parent, const std::string& name, engine::Vec3 place);

class BoostFlame : public engine::Component {
public:
    engine::Ref<engine::Particles> m_sparks;
    engine::Ref<engine::MeshRenderer> m_flame;
    engine::Ref<engine::Trail> m_trail; // of light, so that one sees from afar who boosts
    void OnFrame() override;
    bool IsForShow() const override { return true; }

private:
    float m_strength = 0;
};
