#pragma once
// A rigid body: what moves by forces, or pushes others as its object is moved. Its colliders are on its object or
// below it. Values may be changed at any time. Moving its object by code places it there.
#include "Collider.h"
#include "Contact.h"

namespace engine {

enum class Push { Force, Acceleration, Impulse, VelocityChange };
enum Freeze { // in the world's axes
    FreezeNone = 0,
    FreezeX = 2,
    FreezeY = 4,
    FreezeZ = 8,
    FreezeTurnX = 16,
    FreezeTurnY = 32,
    FreezeTurnZ = 64,
    FreezeTurn = 112
};

class Body : public Component {
public:
    float m_mass = 1;
    float m_drag = 0, m_angularDrag = 0.05f; // v *= max(0, 1 - drag * step)
    Vec3 m_gravity{0, -9.81f, 0};
    bool m_isKinematic = false; // moved by its pose; meets kinematic bodies as well, but none above or below its object
    int m_freeze = FreezeNone;
    Vec3 m_centreOfMass{0, 0, 0}; // local
    Vec3 m_inertiaBox{0};         // size of a box with the wished inertia; zero = from the shapes

    Vec3 GetVelocity() const;
    void SetVelocity(Vec3 velocity); // does nothing on a kinematic body; nor does any push
    Vec3 GetSpin() const;            // radians a second, in the world
    void SetSpin(Vec3 spin);
    Vec3 GetPointVelocity(Vec3 point) const;
    Vec3 GetWorldCentreOfMass() const;
    // A force or torque acts in all steps of the frame in which it was given, or until it is given anew:
    // code that runs once a frame pushes as hard on slow machines.
    void AddForce(Vec3 force, Push push = Push::Force);
    void AddForceAt(Vec3 force, Vec3 point, Push push = Push::Force);
    void AddTorque(Vec3 torque, Push push = Push::Force); // in the world's axes
    void AddLocalTorque(Vec3 torque, Push push = Push::Force);
    // Moves it there, drawn smoothly in between; a kinematic body pushes others on its way.
    void MovePosition(Vec3 position);
    void MoveRotation(const Quat& rotation);
    // Without drawing anything in between.
    void Place(Vec3 position, const Quat& rotation);

    void OnEnable() override;
    void OnDisable() override;

    struct Link; // its counterpart in the physics library
    Link& GetLink() const;

private:
    mutable std::shared_ptr<Link> m_link;
};

} // namespace engine
