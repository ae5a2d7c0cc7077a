#pragma once
// The parts of a bike's model, for those who move or hide them.
#include "engine/core/Object.h"

struct VehicleVisualObjects {
    engine::Ref<engine::Object> m_body, m_handle, m_handleAxel, m_frontWheel, m_rearWheel, m_frontAxel, m_rearAxel;
    void ActivateObject(bool isOn);
};
