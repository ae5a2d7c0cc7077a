#pragma once
// A part of an obstacle that flies off when it is hit, hops over the road and comes to lie on it. Dozens fly at a
// time and nothing collides with them, so they are no physics bodies.
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

#include <optional>

class LoosePart : public engine::Component {
public:
    engine::Vec3 m_centre{0}, m_size{1}; // of its box

    // To the side, away from `from`. After these seconds it stays where it is.
    void Fly(engine::Vec3 velocity, engine::Vec3 from, float seconds);
    void Return(); // to its place

    void OnCreate() override;
    void OnFrame() override;
    bool IsForShow() const override { return true; }

private:
    void Touch(engine::Pose& pose, float seconds);
    std::optional<engine::Pose> m_place; // none before OnCreate
    engine::Vec3 m_velocity{0}, m_spin{0};
    float m_secondsLeft = 0;
    engine::Vec3 m_floor{0}, m_up{0, 1, 0}; // the road where it last touched it
};
