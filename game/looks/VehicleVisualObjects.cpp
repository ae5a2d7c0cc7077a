#include "VehicleVisualObjects.h"

void VehicleVisualObjects::ActivateObject(bool isOn) {
    for (const auto& part : {m_body, m_handle, m_handleAxel, m_frontWheel, m_rearWheel, m_frontAxel, m_rearAxel})
        if (part) part->SetActive(isOn);
}
