#pragma once
// A flat comic-style shape for impacts: opens within two frames, faces the camera and vanishes.
#include "engine/core/Component.h"
#include "engine/core/Transform.h"
#include "engine/graphics/Mesh.h"

namespace engine {
class MeshRenderer;
}

class Burst : public engine::Component {
public:
    engine::Ref<engine::MeshRenderer> m_renderer;
    std::vector<engine::MeshRef> m_frames; // shown one after the other; each has a radius of a metre
    engine::Vec3 m_place{0};               // of its middle, relative to the parent
    float m_size = 0.5f, m_at = 0, m_seconds = 0.13f, m_nearer = 0.25f;
    bool m_liesFlat = false, m_isUpright = false; // else turned at random

    void OnEnable() override;
    void OnLateFrame() override;
    bool IsForShow() const override { return true; }

private:
    void Place(float size);
    double m_began = 0;
    float m_turn = 0;
};

// star, ring, rays, puff or plus; colours from the outer layer to the inner one.
std::vector<engine::MeshRef> MakeBurstFrames(const std::string& shape, const std::vector<engine::Colour>& colours);
