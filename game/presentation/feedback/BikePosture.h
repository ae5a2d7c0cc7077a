#pragma once
// How a bike carries itself, for the eye alone: leans into the bends that it rides, lifts its front wheel as boost sets
// in, and goes down in its springs where it lands.
#include "engine/core/Component.h"
#include "game/combat/body/BikeSway.h"

class Vehicle;

class BikePosture : public engine::Component { // on what is seen of the bike and its rider
public:
    engine::Ref<Vehicle> m_vehicle;
    float GetLean() const;                   // degrees to the right, with what its steering does
    float GetRise() const { return m_rise; } // of the rider, off the seat while they fly: 0 to 1
    void OnFrame() override;

private:
    bool HasCompany() const;
    void Bank(float seconds);
    void Fly(float seconds);
    void Boost(float seconds);

    float m_bank = 0, m_rise = 0, m_airTime = 0; // degrees beyond its steering's, part, seconds
    bool m_isBoosting = false;
    Wobble m_wheelie{.hertz = 0.9f, .damping = 0.5f};  // degrees
    Wobble m_springs{.hertz = 2.6f, .damping = 0.35f}; // metres
};
