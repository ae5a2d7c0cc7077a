#pragma once
// An experiment: a hovering car, steered with the arrow keys, and the camera behind it.
//     ./play --scene HoverCar
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Body;
}

class HoverCarControl : public engine::Component {
public:
    std::vector<engine::Ref<engine::Object>> m_hoverPoints; // where forces hold the car up
    float m_hoverHeight = 2, m_hoverForce = 9;              // of each
    float m_deadZone = 0.1f;
    float m_forwardAcl = 100, m_backwardAcl = 25, m_turnStrength = 10;
    float m_currThrust = 0, m_currTurn = 0; // of this frame

    void OnStart() override;
    void OnFrame() override;
    void OnPhysicsStep() override;

private:
    void HoldUp(const engine::Object& point);

    engine::Ref<engine::Body> m_body;
    std::uint32_t m_layerMask = 0;
};

class HoverFollowCam : public engine::Component {
public:
    engine::Ref<engine::Object> m_player; // what is tagged "Player"
    float m_camHeight = 0, m_camDist = 0; // from the player, as at the start

    void OnStart() override;
    void OnFrame() override;

private:
    std::uint32_t m_layerMask = 0;
};
