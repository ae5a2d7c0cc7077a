#pragma once
// The shapes behind PropLook.h.
#include "engine/graphics/Mesh.h"

using PropShape = std::function<void(engine::MeshBuilder&)>;
const PropShape* FindPropShape(const std::string& name); // none for an unknown name

inline constexpr engine::Vec3 ChestHinge{0, 0.62f, -0.42f};
void BuildChest(engine::MeshBuilder& box, engine::MeshBuilder& lid,
                const engine::Colour& colour); // the lid from its hinge
