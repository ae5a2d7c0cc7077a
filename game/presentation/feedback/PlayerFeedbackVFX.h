#pragma once
// Sparks where the player's bike scrapes a wall or another bike.
#include "PlayerFeedback.h"

namespace engine {
class Particles;
}

class PlayerFeedbackVFX : public PlayerFeedback {
public:
    void Initialize() override;
    void OnWallCollisionEnter(const engine::ContactPoint&) override;
    void OnWallCollisionExit() override;
    void OnPlayerReset() override { OnWallCollisionExit(); }
    void OnVehicleCollisionEnter(const engine::ContactPoint&) override;
    void OnVehicleCollisionExit() override;
    void OnGameOver() override;

private:
    void Show(engine::Particles& sparks, const engine::ContactPoint& contact) const;
    engine::Ref<engine::Particles> m_wallCollisionPS, m_vehicleToVehicleCollisionPS;
};
