#pragma once
// A part of an obstacle that flies off when it is hit, hops over the road and comes to lie on it. Dozens do so at a
// time and nothing ever meets them, so that they do without the physics.
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

#include <optional>

class LoosePart : public engine::Component {
public:
    engine::Vec3 m_centre{0}, m_size{1}; // of its box

    // Aside from what came from there. After that time it lies where it has come to.
    void Fly(engine::Vec3 velocity, engine::Vec3 from, float seconds);
    void Return(); // to its place

    void OnCreate() override;
    void OnFrame() override;
    bool IsForShow() const override { return true; }

private:
    void Touch(engine::Pose& pose, float seconds);
    std::optional<engine::Pose> m_place; // none until it is first seen
    engine::Vec3 m_velocity{0}, m_spin{0};
    float m_secondsLeft = 0;
    engine::Vec3 m_floor{0}, m_up{0, 1, 0}; // the road where it last touched it
};
