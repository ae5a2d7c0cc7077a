#pragma once
// Takes a picture of a model that exists only for this.
#include "engine/core/Template.h"
#include "engine/graphics/Picture.h"

engine::PictureRef TakePicture(const engine::Portrait& portrait, engine::Part studio,
                               const std::function<void(engine::Object&)>& prepare = {});
