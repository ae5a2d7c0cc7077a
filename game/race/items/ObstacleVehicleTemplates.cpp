/*
 * Builds the traffic vehicles from one table of kinds. MakeVehicle puts together model, body,
 * collider, wheels and sounds, then adds the driver, whose Bind finds those parts by name and
 * derives force and steering from the table. The driver is the template's parameter:
 * ObstacleVehicleMovement for the pooled vehicles, which are defined as templates under a path,
 * and ObstacleVehicleMove for one that a track owns. DefineObstacleVehicles has to run before a
 * pooled vehicle is instantiated by its path.
 */
#include "ObstacleVehicleTemplates.h"

#include "ObstacleNonBreakableDynamic.h"
#include "ObstacleVehicleMove.h"
#include "ObstacleVehicleMovement.h"
#include "engine/audio/SoundEmitter.h"
#include "engine/core/Template.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Wheel.h"
#include "game/looks/TrafficLook.h"

#include <algorithm>
#include <array>

using namespace engine;

namespace {

// Axle positions are measured from the vehicle's origin, the rear one negative, so front - rear is
// the wheelbase: 2.55 metres for a car.
struct Kind {
    DYNAMIC_OBSTACLS_TYPES type;
    const char* name;
    OBSTACLE_TYPE_OBJECT hit; // decides what a hit does to a bike
    float speed, mass;        // metres a second, kilograms
    float rear, front;        // metres to its axles
    float halfTrack, wheel;   // half the width between its wheels; their radius
};

using Type = DYNAMIC_OBSTACLS_TYPES;
using Hit = OBSTACLE_TYPE_OBJECT;
// The Tempo has to stay first, as FindKind falls back on the first row. The callbacks below keep
// references to these rows, so the table must live as long as the templates.
const std::array<Kind, 8> Kinds{{
    {Type::TEMPO, "Tempo", Hit::NBD_CAR, 23, 1900, -1.6f, 1.6f, 0.9f, 0.37f},
    {Type::BUS, "ObsBus", Hit::NBD_BUS_BLUE, 19, 9000, -2.9f, 2.9f, 1.12f, 0.48f},
    {Type::CAR, "ObsCar", Hit::NBD_CAR, 27, 1300, -1.3f, 1.25f, 0.82f, 0.33f},
    {Type::CAR_BLUE, "ObsCarBlueLight", Hit::NBD_CAR, 27, 1300, -1.3f, 1.25f, 0.82f, 0.33f},
    {Type::CAR_RED, "ObsCarRed", Hit::NBD_CAR, 30, 1300, -1.3f, 1.25f, 0.82f, 0.33f},
    {Type::DELIVERY_TRUCK, "ObsDeliveryTruck", Hit::NBD_DELIVERY_TRUCK, 20, 6000, -2.2f, 2.2f, 1, 0.46f},
    {Type::TAXI, "ObsTaxi", Hit::NBD_CAR, 27, 1300, -1.3f, 1.25f, 0.82f, 0.33f},
    {Type::GRIX_TRUCK, "ObsGrixTruck", Hit::NBD_GRIX_TRUCK, 20, 6000, -2.2f, 2.2f, 1, 0.46f},
}};

constexpr float Gravity = 9.81f, SpringFrequency = 2.2f, SpringTravel = 0.22f;
constexpr float Push = 5; // metres a second squared, from standing
constexpr float OutOfSight = -1000;
constexpr float HeavyMass = 5000;
constexpr float Room = 4.4f;   // metres beside it that riders keep free: it moves while they steer
// For a Tempo, with 3.2 metres between its axles, 2 * 3.2 / 25 is 0.256 radians or 14.7 degrees.
// Divided by the turn multiplier of 10, that makes a steer angle of 1.47.
constexpr float AimAhead = 25; // metres from it to the point that it steers at

void AddWheel(Part& vehicle, const std::string& name, const Kind& kind, float side, float forward) {
    const float omega = FullTurn * SpringFrequency;
    Part& wheel = vehicle.Child(name);
    // Gravity / omega² is how far a spring of this frequency gives under its load, whatever the
    // mass: about 0.05 metres here. A Tempo's wheel is thus placed at 0.37 + 0.22 - 0.05 = 0.54.
    wheel.pose.position = {side * kind.halfTrack, kind.wheel + SpringTravel - Gravity / (omega * omega), forward};
    wheel.Add<Wheel>([radius = kind.wheel](Wheel& made) {
        made.m_radius = radius;
        made.m_travel = SpringTravel;
        made.m_frequency = SpringFrequency;
        made.m_damping = 0.6f;
        // Each of the four wheels carries a quarter.
        made.m_loadShare = 0.25f;
        made.m_forward.stiffness = 1.2f;
        made.m_sideways.stiffness = 2;
        made.m_forceHeight = 0.75f; // it leans in bends and dives when it brakes
    });
}

void AddSound(Part& vehicle, const char* name, const std::string& event) {
    vehicle.Child(name).Add<SoundEmitter>(
        [event](SoundEmitter& emitter) { emitter.m_event = "event:/SFX Events - InGame/" + event; });
}

// The names must match those that MakeVehicle gives its children. All those parts have to exist by
// now.
void Bind(ObstacleVehicle& vehicle, const Kind& kind) {
    Object& object = vehicle.GetObject();
    vehicle.m_obstacleVehicleType = kind.type;
    vehicle.m_obsDynamicVehicle = object.Get<ObstacleNonBreakableDynamic>();
    vehicle.m_obsDynamicVehicle->hitObstacleEventEmitter = &FindNamed<SoundEmitter>(object, "Crash");
    vehicle.m_horn = &FindNamed<SoundEmitter>(object, "Horn");
    vehicle.m_rigidBody = object.Get<Body>();
    vehicle.m_driveWheels = {&FindNamed<Wheel>(object, "RearLeft"), &FindNamed<Wheel>(object, "RearRight")};
    vehicle.m_turnWheels = {&FindNamed<Wheel>(object, "FrontLeft"), &FindNamed<Wheel>(object, "FrontRight")};
    // MakeVehicle adds no lights itself, so the traffic model has to bring children with these two
    // names.
    vehicle.m_nightLights = &FindNamed(object, "NightLights");
    vehicle.m_brakeLights = &FindNamed(object, "BrakeLights");
    vehicle.m_maxSpeed = kind.speed;
    // Mass times Push is the force for the whole vehicle; times the wheel's radius it is a torque,
    // shared by the two rear wheels. A Tempo gets 1900 * 5 * 0.37 / 2 = 1757.5 for each.
    vehicle.m_forwardForce = kind.mass * Push * kind.wheel / 2;
    // So that the wheels lead it round an arc to its aim.
    vehicle.m_steerAngle = glm::degrees(2 * (kind.front - kind.rear) / AimAhead) / vehicle.m_turnInputMultiplier;
}

template <class Driver>
Part MakeVehicle(const Kind& kind) {
    Part vehicle(kind.name);
    const MeshRef mesh = AddTrafficModel(vehicle, ToName(kind.type));
    // The collider follows the model's bounds: from 0 to 2 metres high gives a size of 2 around a
    // centre at 1.
    const Vec3 size = mesh->high - mesh->low, centre = (mesh->high + mesh->low) * 0.5f;
    vehicle.Add<Body>([&kind](Body& body) {
        body.m_mass = kind.mass;
        body.m_gravity = {0, -Gravity, 0};
        body.m_centreOfMass = {0, 0.6f, 0};
        // Gravity doesn't move a kinematic body, so the vehicle stays where it is put while it
        // rests.
        body.m_isKinematic = true;
    });
    vehicle.Add<ObstacleNonBreakableDynamic>([&kind, size](ObstacleNonBreakableDynamic& obstacle) {
        obstacle.m_obstacleGroupType = OBSTACLE_TYPE::eNONBREAKABLE_DYNAMIC;
        obstacle.m_obstacleObjectType = kind.hit;
        // A model 1.8 metres wide counts as 6.2 for riders. The collider keeps the true width,
        // which the lane check uses.
        obstacle.m_actualDiameter = size.x + Room;
    });
    vehicle.Add<BoxCollider>([size, centre](BoxCollider& box) {
        box.m_layer = "ObstacleStatic";
        box.m_material.friction = 0.1f;
        box.m_centre = centre;
        box.m_size = size;
    });
    for (const float side : {-1.0f, 1.0f}) {
        const std::string name = side < 0 ? "Left" : "Right";
        AddWheel(vehicle, "Front" + name, kind, side, kind.front);
        AddWheel(vehicle, "Rear" + name, kind, side, kind.rear);
    }
    AddSound(vehicle, "Crash", "Environment/Collisions/NonBreakable_Collision");
    // The bus and both trucks are above the limit of 5000; the lighter kinds get the ordinary
    // horn.
    AddSound(vehicle, "Horn", kind.mass > HeavyMass ? "Traffic/Truck_Horn" : "Traffic/Horn");
    // Added last, because Bind looks up the parts above.
    vehicle.Add<Driver>([&kind](Driver& driver) { Bind(driver, kind); });
    return vehicle;
}

const Kind& FindKind(DYNAMIC_OBSTACLS_TYPES type) {
    const auto found = std::ranges::find(Kinds, type, &Kind::type);
    return found == Kinds.end() ? Kinds.front() : *found;
}

// Used both to define a template and to ask for it, so the two paths can't drift apart.
std::string PathOf(const Kind& kind) {
    return std::string("Prefabs/Obstacles/NonBreakableDynamicObstacles/") + kind.name;
}

} // namespace

void DefineObstacleVehicles() {
    for (const Kind& kind : Kinds)
        DefineTemplate(PathOf(kind), [&kind] { return MakeVehicle<ObstacleVehicleMovement>(kind); });
}

std::string ObstacleVehiclePath(DYNAMIC_OBSTACLS_TYPES type) { return PathOf(FindKind(type)); }

Part MakeTrackVehicle(DYNAMIC_OBSTACLS_TYPES type) {
    Part vehicle = MakeVehicle<ObstacleVehicleMove>(FindKind(type));
    // Its driver does nothing before the race is ready, and then sets it off ahead of the player.
    vehicle.pose.position.y = OutOfSight; // until the race is ready
    return vehicle;
}
