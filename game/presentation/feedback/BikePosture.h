#pragma once
// Tilts a bike and its rider for show only: they lean into bends, the front wheel lifts as boost sets in, and the
// springs give at landings.
#include "engine/core/Component.h"
#include "game/combat/body/BikeSway.h"

class Vehicle;

class BikePosture : public engine::Component { // on the parent of all that is seen of both
public:
    engine::Ref<Vehicle> m_vehicle;
    float GetLean() const;                   // degrees to the right, including the steering's lean
    float GetRise() const { return m_rise; } // 0 to 1: how far the rider stands up in a jump
    void OnFrame() override;

private:
    bool HasCompany() const;
    void Bank(float seconds);
    void Fly(float seconds);
    void Boost(float seconds);

    float m_bank = 0, m_rise = 0, m_airTime = 0; // degrees beyond the steering's lean, part, seconds
    bool m_isBoosting = false;
    Wobble m_wheelie{.hertz = 0.9f, .damping = 0.5f};  // degrees
    Wobble m_springs{.hertz = 2.6f, .damping = 0.35f}; // metres
};
