#pragma once
// A small health bar that floats over an opponent's bike once he has been hurt.
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class Vehicle;
namespace engine {
class FigureRenderer;
struct Part;
} // namespace engine

engine::Part& AddHealthBar(engine::Part& bike);

// Turns its object to the camera.
class FaceCamera : public engine::Component {
public:
    void OnLateFrame() override;
    bool IsForShow() const override { return true; }
};

class HealthBarUpdater : public engine::Component {
public:
    engine::Ref<Vehicle> m_myVehicle;
    engine::Ref<engine::FigureRenderer> m_healthBar;
    engine::Ref<engine::Object> m_filler;
    engine::Colour fullHealthColor{0.42f, 0.88f, 0.29f}, emptyHealthColor{0.95f, 0.25f, 0.23f};
    void OnStart() override;
    void OnFrame() override;
    bool IsForShow() const override { return true; }
    void OnChageHealth(float health); // 0..1

private:
    void Listen();
    bool m_isShown = false;
};
