#pragma once
// Puts the race's pick-ups on its road. All of them are there from the start.
#include "engine/core/Component.h"

class AllVehicleManager;
struct PickupValues;

class PickUpsManager : public engine::Component {
public:
    void InitializePickupManager(AllVehicleManager& manager);

private:
    void Place(const PickupValues& values, AllVehicleManager& manager);
};

void DefinePickUps(); // the template of each kind: "PickUps/Nitro"
