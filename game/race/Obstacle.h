#pragma once
// Something on the track that bikes run into.
#include "engine/core/Component.h"

class Vehicle;

class Obstacle : public engine::Component {
public:
    float m_actualDiameter = 1; // metres
    virtual void OnBikeHit(Vehicle&) {}
};
