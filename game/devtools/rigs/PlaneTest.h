#pragma once
// An experiment: logs on which side of a plane an object is.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Maths.h"

class PlaneTest : public engine::Component {
public:
    engine::Ref<engine::Object> m_target;
    FIELDS(m_target)

    engine::Plane m_plane;

    void OnStart() override;
    void OnFrame() override;
};
