#pragma once
// Parts of a scene that are nothing but a mesh.
#include "engine/core/Template.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Picture.h"

engine::Part& AddMesh(engine::Part& parent, const std::string& name, const engine::MeshRef& mesh, bool hasShadow = true,
                      const engine::PictureRef& picture = nullptr);
