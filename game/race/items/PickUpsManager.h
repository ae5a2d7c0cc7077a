#pragma once
// Puts the race's pick-ups on its road. All of them are there from the start.
#include "engine/core/Object.h"

class AllVehicleManager;
struct PickupValues;

class PickUpsManager : public engine::Component {
public:
    void InitializePickupManager(AllVehicleManager& manager);
    void DisableAllPickUps(bool val) { GetObject().SetActive(val); }

private:
    void ClearTheWay();
    void Place(const PickupValues& values, AllVehicleManager& manager);
};

void DefinePickUps(); // the template of each kind: "PickUps/Nitro"
