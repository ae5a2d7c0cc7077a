/*
 * Turns the pick-up rows of a race into objects on its road. DefinePickUps registers one template
 * for each kind under a path, and must have run before a race is set up, because Place finds the
 * template by that path. InitializePickupManager spreads each row into single places along the
 * road; Place makes the object, gives it its values and enters it in the list of its checkpoint.
 * The objects are children of the manager's own, so switching that off hides them together.
 */
#include "PickUpsManager.h"

#include "SO_PickUpInfoID.h"
#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/physics/Collider.h"
#include "game/looks/PickUpLook.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/CheckPoint.h"
#include "game/race/CheckPointParent.h"
#include "game/race/GameEventManager.h"

using namespace engine;

namespace {

// Metres. A bike moves 1.4 in a step, and a touch with the handlebar is enough.
const Vec3 Reach{2.8f, 3, 3};

// Drops the leading letter of the enum name: eNitro gives "PickUps/Nitro".
std::string PathOf(PICKUP_TYPE type) { return "PickUps/" + ToName(type).substr(1); }

Part MakePickUp(const std::string& kind) {
    Part pickUp(kind);
    pickUp.isActive = false; // until it has its place: its collider stays where it was activated
    AddPickUpModel(pickUp, kind);
    pickUp.Add<BoxCollider>([](BoxCollider& box) {
        box.m_layer = "PickUps";
        box.m_isTrigger = true;
        // Raised by half its height, so that the box stands on the object's origin and reaches
        // from 0 to 3.
        box.m_centre = {0, Reach.y / 2, 0};
        box.m_size = Reach;
    });
    pickUp.Add<PickUps>([kind](PickUps& made) {
        made.m_light = FindPickUpLight(kind);
        made.meshObj = made.GetObject().Find("Model");
        made.pickUpCollider = made.GetObject().Get<BoxCollider>();
    });
    return pickUp;
}

} // namespace

void DefinePickUps() {
    // The closure keeps the name by value, as `type` is gone once this loop ends.
    for (const PICKUP_TYPE type : {PICKUP_TYPE::eHealth, PICKUP_TYPE::eNitro, PICKUP_TYPE::eMoney, PICKUP_TYPE::eHype})
        DefineTemplate(PathOf(type), [kind = ToName(type).substr(1)] { return MakePickUp(kind); });
}

void PickUpsManager::InitializePickupManager(AllVehicleManager& manager) {
    const auto set = manager.m_sceneData->m_pickupData;
    // No set at all is accepted quietly; a set without rows gets a warning.
    if (!set) return;
    if (set->pickups.empty()) return LogWarning("No Pickup data for this mode in this scene.");
    for (const PickUpRow& row : set->pickups)
        for (int i = 0; i < row.count; ++i) {
            const auto moved = static_cast<float>(i);
            // With at 100, gap 10, right -2 and step 1, three pick-ups stand at 100, 110 and 120
            // along the road, and at -2, -1 and 0 across it.
            const RoadPlace place =
                manager.m_checkPointParent->GetPlace(row.at + row.gap * moved, row.right + row.step * moved);
            Place({place.checkPoint->m_obstacleCPIndex, place.pose.position, place.pose.rotation, row.pickUpType,
                   row.pickUpValue, row.pickUpRegenTime},
                  manager);
        }
    GameEventManager::Instance().PlayerGameOver.Hear(this, &PickUpsManager::ClearTheWay);
}

// As with obstacles: none may float in front of the winner.
void PickUpsManager::ClearTheWay() { DisableAllPickUps(false); }

void PickUpsManager::Place(const PickupValues& values, AllVehicleManager& manager) {
    const std::string path = PathOf(values.pickUpType);
    Object* object = GetWorld().Instantiate(FindTemplate(path), &GetObject());
    if (!object) return LogWarning("Prefab not found: " + path);
    object->SetWorldPose({values.pickUpPos, values.pickUpRot});
    PickUps& pickUp = *object->Get<PickUps>();
    pickUp.values = values;
    object->SetActive(true);
    // The index has to fit the checkpoint list: at() throws if it doesn't.
    manager.m_checkPointParent->m_checkPointsList.at(static_cast<std::size_t>(values.cpIndex))
        ->m_allPickUpsOnCheckPoint.push_back(&pickUp);
}
