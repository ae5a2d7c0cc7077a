#pragma once
// Small things that bring a track's scenery to life. They turn and move by a fixed amount each frame.
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

#include <vector>

namespace engine {
class MeshRenderer;
}

// Two groups of people, each on a sheet with two pictures: arms down, arms up.
class CrowdAnimationController : public engine::Component {
public:
    engine::Ref<engine::MeshRenderer> CrowdMat1, CrowdMat2;
    void OnEnable() override;
    void OnDisable() override { mIsAnimationStart = false; }

private:
    engine::Routine StartCrowdAnim();
    bool mIsAnimationStart = false, mIsChearUp = true;
};

// Scrolls the picture of the mesh on its object.
class UVTiling : public engine::Component {
public:
    float xSpeed = 0, ySpeed = 0; // pictures a second
    void OnFrame() override;
    bool IsForShow() const override { return true; }
};

// Flies round its points without end: quickly toward a far one, ever slower near it.
class Move : public engine::Component {
public:
    std::vector<engine::Vec3> points, orients; // places, and angles about the axes
    float accuracy = 1;                        // square metres at which a point is reached
    bool V3Equal(engine::Vec3 a, engine::Vec3 b) const;
    void OnFrame() override;
    bool IsForShow() const override { return true; }

private:
    std::size_t indexp = 0, indexo = 0;
};

class WindmillRotate : public engine::Component {
public:
    engine::Vec3 m_turn{0.4f, 0, 0}; // degrees a frame about its own axes
    void OnFrame() override;
    bool IsForShow() const override { return true; }
};
