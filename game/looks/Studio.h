#pragma once
// Pictures of models that stand there for one moment only.
#include "engine/core/Template.h"
#include "engine/graphics/Picture.h"

engine::PictureRef TakePicture(const engine::Portrait& portrait, engine::Part studio,
                               const std::function<void(engine::Object&)>& prepare = {});
