#pragma once
#include "engine/audio/SoundEmitter.h"
#include "engine/core/Template.h"
#include "engine/graphics/Renderers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Wheel.h"

// Rides over the ramp again and again.
class TestBike : public engine::Component {
public:
    static engine::Part MakePart();

    engine::Event<float> m_onLanded; // metres of the jump; not raised for short hops
    float m_speed = 14;              // m/s that it tries to keep
    void Boost();
    void OnStart() override;
    void OnPhysicsStep() override;
    void OnFrame() override;

private:
    void PlaceAtStart();
    engine::Ref<engine::Body> m_body;
    engine::Ref<engine::Wheel> m_front, m_rear;
    engine::Ref<engine::Particles> m_dust;
    engine::Ref<engine::SoundEmitter> m_engine;
    float m_takeOff = 0; // where it left the ground
    bool m_isFlying = false;
};
