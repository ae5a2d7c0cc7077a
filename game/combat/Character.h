#pragma once
// The rider on a bike.
#include "engine/core/Component.h"

class Vehicle;
namespace engine {
class MeshRenderer;
class Object;
}

namespace Vask_Combat {

class Character : public engine::Component {
public:
    void Initialize(Vehicle& vehicle); // when the bike starts
    void ShakeCamera(float) {}
    void DisableRagdoll() {}
    void HypePickedUp(float) {}
    void SetVisible(bool isVisible);

    engine::Maybe<engine::Object> spine2; // upper back; effects and cameras aim at it
    engine::Maybe<engine::MeshRenderer> mCharacterRenderer;
    engine::Event<> OnAbilityComplete;

protected:
    engine::Ref<Vehicle> mVehicleScript;
};

} // namespace Vask_Combat
