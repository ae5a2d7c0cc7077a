#pragma once
// Puts the race's pick-ups on its road.
#include "engine/core/Component.h"

class AllVehicleManager;

class PickUpsManager : public engine::Component {
public:
    void InitializePickupManager(AllVehicleManager&) {} // its set: m_sceneData->m_pickupData, none = no pick-ups
};
