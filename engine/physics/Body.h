#pragma once
// Rigid bodies, the shapes they are made of, and what they report when they touch.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Maths.h"
#include "engine/graphics/Mesh.h"

#include <memory>
#include <span>

namespace engine {

class Body;

// How a collider answers a touch.
struct SurfaceMaterial {
    float friction = 0.5f, bounce = 0;
    std::string tag; // read by wheels: "Road", "Sand"
};

// A shape of the nearest body above it, or a fixed one where there is none.
class Collider : public Component {
public:
    std::string m_layer; // a name given to DefineLayer; empty = that of its body's object
    bool m_isTrigger = false;
    SurfaceMaterial m_material;
    // The nearest point of the collider to a point in the world.
    Vec3 ClosestPoint(Vec3 point) const;
    Body* GetBody() const;
    int GetLayer() const;
    void OnEnable() override;
    void OnDisable() override;
};

class BoxCollider : public Collider {
public:
    Vec3 m_centre{0}, m_size{1};
    FIELDS(("layer", m_layer), ("trigger", m_isTrigger), ("centre", m_centre), ("size", m_size))
};
class CapsuleCollider : public Collider {
public:
    Vec3 m_centre{0};
    float m_radius = 0.5f, m_length = 2; // along its axis, round ends included
    int m_axis = 2;                      // 0 x, 1 y, 2 z
};
class MeshCollider : public Collider { // fixed ground only: roads and ramps
public:
    MeshRef m_mesh;
};
// A convex block that only ever pushes along `facing`, the normal of its road side. Thick, or fast
// bodies end up behind it.
class WallCollider : public Collider {
public:
    std::vector<Vec3> m_corners;
    Vec3 m_facePoint{0}, m_facing{0, 0, 1};
};

struct ContactPoint {
    Vec3 point, normal; // toward the one that is told
    float impulse = 0;
};
struct Contact {
    Ref<Collider> collider, mine; // the other's and one's own
    Ref<Body> body;               // the other's; none for fixed things
    int layer = -1;
    std::vector<ContactPoint> points;
    Vec3 relativeVelocity{0};
};

// A component that wants to be told has this beside its hooks; it sits on the body's object, or on the
// collider's where that has no body. Objects that died or were switched off meanwhile get none.
class ContactListener {
public:
    virtual ~ContactListener() = default;
    virtual void OnContactBegin(const Contact&) {}
    virtual void OnContactStay(const Contact&) {}
    virtual void OnContactEnd(const Contact&) {}
    virtual void OnTriggerEnter(const Contact&) {}
    virtual void OnTriggerExit(const Contact&) {}
};

enum class Push { Force, Acceleration, Impulse, VelocityChange };
enum Freeze { FreezeNone = 0, FreezeX = 2, FreezeY = 4, FreezeZ = 8, FreezeTurnX = 16, FreezeTurnY = 32, FreezeTurnZ = 64, FreezeTurn = 112 };

class Body : public Component {
public:
    float m_mass = 1;
    float m_drag = 0, m_angularDrag = 0.05f; // v *= max(0, 1 - drag * step)
    Vec3 m_gravity{0, -9.81f, 0};
    bool m_isKinematic = false; // moved by its pose; meets kinematic bodies as well
    int m_freeze = FreezeNone;
    Vec3 m_centreOfMass{0, 0, 0}; // local; may be rewritten every step
    Vec3 m_inertiaBox{0};         // size of a box with the wished inertia; zero = from the shapes
    // Meets the road and ramps alone: bikes that lie or fly out of the race.
    bool m_meetsGroundOnly = false;

    Vec3 GetVelocity() const;
    void SetVelocity(Vec3 velocity);
    Vec3 GetSpin() const; // radians a second, in the world
    void SetSpin(Vec3 spin);
    Vec3 GetPointVelocity(Vec3 point) const;
    void AddForce(Vec3 force, Push push = Push::Force);
    void AddForceAt(Vec3 force, Vec3 point, Push push = Push::Force);
    void AddTorque(Vec3 torque, Push push = Push::Force); // in the world's axes
    void AddLocalTorque(Vec3 torque, Push push = Push::Force);
    // For kinematic bodies: gets there during the next step, pushing others on its way.
    void MovePosition(Vec3 position);
    void MoveRotation(const Quat& rotation);
    // At once, without a drawn way between.
    void Place(Vec3 position, const Quat& rotation);

    void OnEnable() override;
    void OnDisable() override;

    struct Link; // the physics library's side
    std::shared_ptr<Link> m_link;
};

struct GroundHit {
    Vec3 point{0}, normal{0, 1, 0};
    float distance = 0;
    Ref<Collider> collider;
};
// The nearest solid ground (road or ramp layers) on the way.
bool FindGround(Vec3 from, Vec3 to, GroundHit& hit);
// The nearest solid thing of the layers in the mask (1 << layer).
bool CastRay(Vec3 from, Vec3 to, std::uint32_t layers, GroundHit& hit);
// A layer that wheels roll on.
void DefineGround(std::string_view layer);

// Joins two bodies at a point with limited turning: the limbs of a fallen rider.
class Joint : public Component {
public:
    Ref<Body> m_other;
    Vec3 m_anchor{0}; // local to this object
    float m_swing = 45, m_twist = 20; // degrees
    void OnEnable() override;
    void OnDisable() override;
    std::shared_ptr<void> m_link;
};

} // namespace engine
