#pragma once
// Small solid things that fly off and tumble: money, bolts, ribbons. One figure draws them all, as its bones.
#include "engine/core/Component.h"
#include "engine/core/Maths.h"
#include "engine/graphics/Mesh.h"

class Pieces : public engine::Component { // on that figure's object
public:
    float m_seconds = 0.8f, m_speedLow = 2, m_speedHigh = 5, m_angle = 50, m_spin = 700;
    engine::Quat m_way{1, 0, 0, 0}; // its up is where they fly
    engine::Vec3 m_pull{0, -12, 0};

    void OnEnable() override;
    void OnLateFrame() override;
    bool IsForShow() const override { return true; }

private:
    struct Flight {
        engine::Vec3 velocity, axis;
        float spin;
    };
    std::vector<Flight> m_flights;
    double m_began = 0;
};

// coin, note, bolt, shard or ribbon; each is one bone.
engine::MeshRef MakePieces(const std::string& shape, const std::vector<engine::Colour>& colours, float size, int count);
