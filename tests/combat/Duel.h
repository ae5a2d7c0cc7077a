#pragma once
#include "game/combat/Character.h"
#include "game/combat/HypeController.h"
#include "game/combat/abilities/AbilityRecord.h"
#include "game/combat/body/RiderRig.h"
#include "game/presentation/hud/IndicatorHandler.h"
#include "game/progression/MySuperStar.h"
#include "game/records/CharacterUpgrade.h"
#include "game/shell/GameManager.h"
#include "game/vehicles/ai/AggressivenessProperties.h"
#include "game/vehicles/ai/VehicleCombatManager.h"
#include "tests/vehicles/RaceWorld.h"

#include <gtest/gtest.h>

// Two riders side by side who target each other: 0 attacks, 1 is attacked.
class Duel {
    using enum Vask_Combat::Character::CharacterState;

public:
    Duel(const std::string& attacker, const std::string& victim, bool hasThird = false) : race(hasThird ? 3 : 2, 99) {
        race.m_race->m_sceneData->sceneDataParameter.healthEmptyCondition = HEALTH_EMPTY_CONDITION::eRESPAWN;
        race.m_racers = {MakeRacer(attacker), MakeRacer(victim)};
        if (hasThird) race.m_racers.push_back(MakeRacer(victim));
        race.m_race->m_vehicleRespawnCPOffsetAfterFall = 1; // the next move, too, begins on a straight
        race.Start();
        race.Hub(0).m_editorAutoControllPlayer = true;
        m_calm = *race.m_race->m_sceneData->m_aggressionData;
        for (Aggressiveness& level : m_calm.aggressiveness)
            level = {.m_lockStage = LOCK_STAGES::eLOCKED,
                     .m_lockStagePercentage = 100,
                     .m_reversalUsagePercentage = 0,
                     .m_abilityUsageDelayAfterClosedLock = 1e9f,
                     .m_abilityUsagePercenetage = 0,
                     .m_aiToAiReversalUsagePercentage = 0};
        m_calm.m_initialLockDelayTimer = 0;
        race.m_race->m_sceneData->m_aggressionData = std::make_shared<AggressivenessProperties>(m_calm);
        race.m_race->m_vehicleCombatManager = std::make_unique<VehicleCombatManager>(*race.m_race);
        // The first move begins at full speed, on a straight, and not amid punches.
        race.RideTo(RaceWorld::BehindRamp);
        EXPECT_TRUE(RideUntil([this] { return IsAtEase(0) && IsAtEase(1); }, 6));
        Meet();
    }
    void Meet() {
        ASSERT_TRUE(RideUntil([this] { return Rider(0).mEnemyInRange; }, 1.15f, 0, 30));
    }
    static std::shared_ptr<const AI> MakeRacer(const std::string& name) {
        AI racer;
        const auto bikes = engine::FromJson<VehicleClassConfigureData>(
            engine::ReadFile(engine::GameFolder() + "content/vehicle_class_data.json"));
        racer.m_vehicleDataParamerts = bikes.value().data.m_crusierClassData;
        racer.m_playerBikeType = GameManager::charItemCodeToBikeTypeMapping.at(name).m_playerBikeType;
        racer.m_playerHealth = 500;
        racer.m_mySuperStar = std::make_shared<MySuperStar>();
        racer.m_mySuperStar->m_characterShortName = name;
        auto records = std::make_shared<SO_PlayerAbilityPropertyData>();
        for (const auto& [id, record] : Vask_Combat::AbilityFile::Get().abilities.At(name)) {
            racer.m_mySuperStar->m_abilityNames.push_back(id);
            records->m_ability.push_back(SO_AbilityPropertyData{id, id, 50, 100});
        }
        racer.m_playerAbilityData = records;
        return std::make_shared<AI>(racer);
    }
    Vask_Combat::Character& Rider(std::size_t i) { return *race.Bike(i).m_playerCharacter; }
    bool Start(int ability) {
        Rider(0).m_hypeManager->FillAbilityHypeByPercentage(*Rider(0).abilities[static_cast<std::size_t>(ability)],
                                                            100);
        return Rider(0).StartAbility(ability);
    }
    void Ride(int frames, float gap = 1.15f, float ahead = 0) {
        for (int i = 0; i < frames; ++i) {
            Keep(gap, ahead);
            race.Step(1);
            m_hasFallen[0] |= Rider(0).GetCharState() == Ragdoll;
            m_hasFallen[1] |= Rider(1).GetCharState() == Ragdoll;
        }
    }
    // Rides side by side until the condition holds; false if it still doesn't after that many seconds of the race.
    template <class Condition>
    bool RideUntil(Condition condition, float gap = 1.15f, float ahead = 0, double seconds = 12) {
        for (const double end = race.m_world.m_time + seconds; !condition(); Ride(1, gap, ahead))
            if (race.m_world.m_time >= end) return false;
        return true;
    }
    void Keep(float gap, float ahead) {
        const bool isRacing = race.Bike(0).m_vehicleCurrentState == VEHICLE_STATE::eRACE &&
                              race.Bike(1).m_vehicleCurrentState == VEHICLE_STATE::eRACE;
        VehicleUpdater& attacker = race.Hub(0);
        for (const std::size_t i : {0, 1}) race.Hub(i).StopBoost(); // or they would leave the fight
        if (!isRacing) return;
        if (attacker.m_canLock && !attacker.m_targetedVehicleForLocking) attacker.SetTargetVehicle(race.Bike(1));
        if (!race.Hub(1).m_isControlledByTargetVehicle) Place(1, gap, ahead);
        if (race.m_race->m_allVehicles.size() > 2) Place(2, 0, -20); // out of the fight, but not of a leap's reach
    }
    void Place(std::size_t i, float right, float ahead) { // as the attacker sees it
        const engine::Pose pose = race.Bike(0).GetPose();
        race.Hub(i).m_vehicleRigidbody->Place(pose.ToWorld({right, 0, ahead}), pose.rotation);
        race.Hub(i).m_vehicleRigidbody->SetVelocity(race.Hub(0).m_vehicleRigidbody->GetVelocity());
    }
    bool IsAtEase(std::size_t i) { return !Rider(i).mEnemyInRange && Rider(i).GetRig().IsResting(); }
    bool IsPeace() {
        for (const std::size_t i : {0, 1}) {
            const bool isFree = Rider(i).GetCharState() == Driving || Rider(i).GetCharState() == Punch;
            const bool isRiding = // a bike that has just been put back still stands
                race.Bike(i).m_vehicleCurrentState == VEHICLE_STATE::eRACE && race.Hub(i).m_currentSpeed > 50;
            if (!isFree || Rider(i).currentAbility || !isRiding || !IsInSaddle(i)) return false;
        }
        return true;
    }
    void RideUntilPeace(float gap = 1.15f, float ahead = 0) {
        EXPECT_TRUE(RideUntil([this] { return IsPeace(); }, gap, ahead));
    }
    bool IsInSaddle(std::size_t i) {
        Rider(i).GetRig().PlaceBones(); // without a window, bones are placed only on request
        return glm::distance(Rider(i).spine2->GetWorldPose().position, race.Bike(i).GetPosition()) < 2;
    }
    bool IsCounterShownOver(std::size_t i) {
        const engine::Object& sign = *race.m_race->m_indicatorHandler->m_ReversalIndicator;
        return sign.IsActive() && sign.GetParent() == &race.Bike(i).GetObject();
    }
    // Back to racing: nobody stuck or held, and time runs.
    void ExpectPeace(const std::string& after) {
        SCOPED_TRACE(after);
        Ride(30); // it has to last
        for (const std::size_t i : {0, 1}) {
            const Vask_Combat::Character& rider = Rider(i);
            EXPECT_TRUE(rider.GetCharState() == Driving || rider.GetCharState() == Punch)
                << i << " is " << static_cast<int>(rider.GetCharState());
            EXPECT_FALSE(rider.currentAbility);
            EXPECT_FALSE(rider.mIncomingAttack);
            EXPECT_FALSE(race.Hub(i).m_isControlledByTargetVehicle);
            EXPECT_FALSE(race.Hub(i).m_isControllingTargetVehicle);
            EXPECT_EQ(race.Bike(i).m_vehicleCurrentState, VEHICLE_STATE::eRACE);
            EXPECT_TRUE(IsInSaddle(i));
        }
        EXPECT_EQ(race.m_world.m_timeScale, 1);
        EXPECT_FALSE(IsCounterShownOver(1));
        m_hasFallen[0] = m_hasFallen[1] = false;
    }
    RaceWorld race;
    AggressivenessProperties m_calm;
    bool m_hasFallen[2]{};
};
