#pragma once
// Holds the rider on the bike: leans into bends, crouches at speed.
#include "engine/core/Object.h"
#include "game/progression/PlayerBike.h"

class Vehicle;

class RidingPose : public engine::Component {
public:
    engine::Ref<Vehicle> m_vehicle;
    engine::Ref<engine::Object> m_model;
    std::string m_superstar;
    PLAYER_BIKE_CLASS m_bike{};
    void OnLateFrame() override;

private:
    float m_lean = 0, m_crouch = 0;
};
