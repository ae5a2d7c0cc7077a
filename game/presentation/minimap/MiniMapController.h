#pragma once
// The parts of the minimap in the race's scene: the camera above the track, and what shows its picture.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/graphics/Camera.h"
#include "engine/interface/Elements.h"

class MiniMapController : public engine::Component {
public:
    engine::Ref<engine::Camera> m_minimapCamera; // below the object that moves
    engine::Ref<engine::Object> m_minimapCanvas;
    engine::Ref<engine::Image> m_picture; // of the camera
    FIELDS(m_minimapCamera, m_minimapCanvas, m_picture)
    void OnCreate() override;
};
