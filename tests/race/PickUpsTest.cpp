// Pick-ups are collected by riding through them, disappear for a while, and come back.
#include "game/race/items/PickUps.h"
#include "engine/core/Object.h"
#include "game/combat/VehicleHealth.h"
#include "game/race/items/SO_PickUpInfoID.h"
#include "tests/vehicles/RaceWorld.h"

#include <gtest/gtest.h>

#include <utility>

using namespace engine;

namespace {

constexpr float OnTheWay = 60, PlayersLane = 5; // straight ahead of the first slot of the grid

class PickUpsTest : public testing::Test {
protected:
    void StartWith(std::vector<PickUpRow> rows) {
        m_race.m_race->m_sceneData->m_pickupData =
            std::make_shared<const SO_PickUpInfoID>(SO_PickUpInfoID{std::move(rows)});
        m_race.Start();
        m_race.Bike().VEHICLE_EVENT_MANAGER->PickUpCollected.Add(
            &m_race.Bike(), [this](PickUps* pickUp) { m_collected.push_back(pickUp); });
        for (const auto& checkPoint : m_race.m_race->m_checkPointParent->m_checkPointsList)
            for (const auto& pickUp : checkPoint->m_allPickUpsOnCheckPoint) m_all.push_back(pickUp);
    }
    void RideUntilCollected(std::size_t count) {
        ASSERT_TRUE(m_race.StepUntil([&] { return m_collected.size() >= count; }, 20));
        ASSERT_EQ(m_collected.size(), count);
    }

    RaceWorld m_race;
    std::vector<PickUps*> m_collected, m_all;
};

TEST_F(PickUpsTest, EachKindGivesWhatItShows) {
    StartWith({{.pickUpType = PICKUP_TYPE::eHealth, .pickUpValue = 20, .at = OnTheWay, .right = PlayersLane},
               {.pickUpType = PICKUP_TYPE::eNitro, .pickUpValue = 2, .at = OnTheWay + 10, .right = PlayersLane},
               {.pickUpType = PICKUP_TYPE::eMoney,
                .pickUpValue = 15,
                .at = OnTheWay + 20,
                .right = PlayersLane,
                .count = 3,
                .gap = 8}});
    VehicleHealth& health = *m_race.Hub().m_vehicleHealth;
    health.SetHealth(health.m_health / 2);
    RideUntilCollected(1);
    EXPECT_NEAR(health.GetNormalizedHealth(), 0.7f, 0.01f);
    RideUntilCollected(2);
    EXPECT_TRUE(m_race.Hub().m_isBoostActive);
    const float money = m_race.Hub().m_currentMoney;
    RideUntilCollected(5);
    EXPECT_EQ(m_race.Hub().m_currentMoney, money + 45);
}

TEST_F(PickUpsTest, IsGoneForItsTimeAndThenBack) {
    StartWith({{.pickUpRegenTime = 5, .at = OnTheWay, .right = PlayersLane},
               {.at = OnTheWay + 20, .right = PlayersLane}}); // without a time it never disappears
    RideUntilCollected(2);
    EXPECT_FALSE(m_all[0]->m_isOnRoad);
    EXPECT_FALSE(m_all[0]->meshObj->IsActive());
    EXPECT_TRUE(m_all[1]->m_isOnRoad);
    m_race.m_race->OnGamePause();
    m_race.Step(50 * 6);
    EXPECT_FALSE(m_all[0]->m_isOnRoad) << "waiting in a pause would pay";
    m_race.m_race->OnGameResume();
    EXPECT_TRUE(m_race.StepUntil([&] { return m_all[0]->m_isOnRoad; }, 5));
    const PickupValues& place = m_all[0]->values; // ride there once more
    m_race.Hub().m_currentCheckPoint = m_race.m_race->m_checkPointParent->m_checkPointsList.at(place.cpIndex);
    Body& bike = *m_race.Bike().GetObject().Get<Body>();
    bike.Place(place.pickUpPos + place.pickUpRot * Vec3(0, 1, -5), place.pickUpRot);
    bike.SetVelocity(place.pickUpRot * Vec3(0, 0, 20));
    RideUntilCollected(4);
}

} // namespace
