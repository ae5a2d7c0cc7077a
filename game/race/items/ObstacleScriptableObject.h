/*
 * Numbers the types of obstacles so that group and type can be computed from each other, and holds
 * a list that pairs a type with its impact on a bike. Dividing a type by 100 and subtracting 1
 * gives its group; the way back gives the group's default type. FindImpact relies on this when a
 * type has no entry of its own.
 */
#pragma once
// Kinds of obstacles, and what a hit on each does to a bike.
#include "engine/core/Fields.h"
#include "engine/core/Names.h"

#include <vector>

// The order counts: these values start at 0 and are used in arithmetic and as an index to folder
// names. A group inserted in the middle would shift the hundreds of all later ones.
NAMED_ENUM(OBSTACLE_TYPE, eFLYAWAY, eBREAKABLE_STATIC, eBREAKABLE_DYNAMIC, eNONBREAKABLE_STATIC, eNONBREAKABLE_DYNAMIC)

// A hundred numbers for each OBSTACLE_TYPE; the first one is the default for the others.
NAMED_ENUM(OBSTACLE_TYPE_OBJECT, eNONE = 0, FLY_DEFAULT_OBSTACLE_TYPE = 100, FLY_ROAD_SIGN, FLY_TRASH_CAN,
           FLY_CHAIN_LINK_FENCE, FLY_STEEL_CHAIR, FLY_TIRES, FLY_TRAFIC_CONE, FLY_FOODBOARD, FLY_PARKING_METER,
           FLY_FENCE_CHAIN, FLY_FENCE_STEEL, FLY_BICYCLE, BS_DEFAULT_OBSTACLE_TYPE = 200, BS_LADDER, BS_LADDER_ON_FIRE,
           BS_TABLE, BS_TABLE_ON_FIRE, BS_MONITOR, BS_DUMPSTER, BS_STEEL_STEPS, BS_CRATE, BS_CONSTRUCTION_GUARDRAIL,
           BS_GRIX_METAL_GUARDRAIL, BS_BARREL, BS_BARREL_ON_FIRE, BS_BARRICADE_PLASTIC, BS_BIN, BS_BENCHES,
           BD_DEFAULT_OBSTACLE_TYPE = 300, BD_BARREL, BD_BARREL_ON_FIRE, BD_CRATE, BD_TIRES, BD_BURNING_TIRES,
           NBS_DEFAULT_OBSTACLE_TYPE = 400, NBS_BOLDER_ROCK, NBS_DAMAGED_CAR, NBS_BURNING_CAR, NBS_WOOD_ELECTRIC_POLE,
           NBS_WREAKING_BALL, NBS_TANKER_TRUCK, NBS_DELIVERY_TRUCK, NBS_GENERIC_TRUCK, NBS_CRANE,
           NBS_BARRICADE_CONCRETE_POLE, NBS_BARRICADE_WATER, NBS_BARRICADE_CONCRETE, NBS_FIRE_HYDRANT, NBS_CAR,
           NBS_GRIX_TRUCK, NBS_BUS_BLUE, NBD_DEFAULT_OBSTACLE_TYPE = 500, NBD_BOLDER_ROCK, NBD_SUNDAY_DRIVER,
           NBD_BURNING_CAR, NBD_WREAKING_BALL, NBD_TANKER_TRUCK, NBD_DELIVERY_TRUCK, NBD_GENERIC_TRUCK, NBD_CAR,
           NBD_GRIX_TRUCK, NBD_BUS_BLUE)

struct ObstacleCommonStats {
    // These defaults are also the answer when neither the type nor its group's default is listed.
    float m_vehicleDamagePercentage = 0;         // of the bike's full health
    float m_vehicleSpeedReductionPercentage = 0; // of its top speed
    bool m_shouldVehicleFallOnHit = false;
    FIELDS(m_vehicleDamagePercentage, m_vehicleSpeedReductionPercentage, m_shouldVehicleFallOnHit)
};

struct ObstacleCommonProperties {
    OBSTACLE_TYPE_OBJECT m_obstacleType = OBSTACLE_TYPE_OBJECT::eNONE;
    ObstacleCommonStats m_obstacleImapctOnVehicle;
    FIELDS(m_obstacleType, m_obstacleImapctOnVehicle)
};

struct ObstacleScriptableObject {
    // Searched from the front, so the first of two entries for one type wins.
    std::vector<ObstacleCommonProperties> m_obstacleProperties;
    FIELDS(m_obstacleProperties)

    static const ObstacleScriptableObject& Get(); // assets/obstacles.json
    // The group only selects the fallback: FLY_TIRES (105) with eFLYAWAY tries 105, then 100.
    ObstacleCommonStats FindImpact(OBSTACLE_TYPE group, OBSTACLE_TYPE_OBJECT type) const;
};
