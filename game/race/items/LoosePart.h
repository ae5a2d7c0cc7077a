#pragma once
// A part of an obstacle that flies off when it is hit. Until then it costs the physics nothing.
#include "engine/core/Component.h"
#include "engine/core/Transform.h"

#include <optional>

class LoosePart : public engine::Component {
public:
    void Fly(engine::Vec3 velocity, engine::Vec3 from); // aside from what came from there
    void Rest();                                        // lies where it has come to
    void Return();                                      // to its place

    void OnCreate() override;

private:
    void SetLoose(bool isLoose);
    std::optional<engine::Pose> m_place; // none until it is first seen
};
