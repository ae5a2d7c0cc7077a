/*
 * Ties a Body to a rigid body of the Bullet library, kept in its Link. The public values of a Body
 * are plain fields; Settle compares them with the copy last applied and brings the library up to
 * date, by a rebuild where mass, inertia, kind or shapes changed and in place otherwise. For a
 * step, Prepare applies forces and drag, and WriteBack carries the resulting pose to the object.
 * Setters and pushes call Settle first, so that they act on the present values.
 */
#include "Layers.h"
#include "Physics.h"
#include "engine/core/World.h"

#include <algorithm>

namespace engine {

// Has no motion state: TakePose and WriteBack carry the pose instead. The user index 1 tells a
// Link from the fixed objects of ColliderShape, which carry 0, so that the user pointer can be
// read as the right type.
Body::Link::Link(Body& owner) : body(owner), compound(false), rigid(0, nullptr, &compound) {
    rigid.setUserPointer(this);
    rigid.setUserIndex(1);
    rigid.setFlags(rigid.getFlags() | BT_DISABLE_WORLD_GRAVITY); // else each adding resets the gravity
}

Body::Link::~Link() { TakeOut(); }

// May be called repeatedly; only the first call after PutIn does something. The ground must be
// forgotten first, because removing the body destroys its broadphase handle.
void Body::Link::TakeOut() {
    if (!std::exchange(isInWorld, false)) return;
    Physics::Get().ForgetGround(*rigid.getBroadphaseHandle());
    Physics::Get().m_world->removeRigidBody(&rigid);
}

// The compound only points to shapes that the colliders own, so it has to be emptied before one of
// them goes. The body then stays out of the world until the next Settle.
void Body::Link::Drop() {
    TakeOut();
    while (compound.getNumChildShapes() > 0) compound.removeChildShapeByIndex(compound.getNumChildShapes() - 1);
    parts.clear();
    isStale = true;
}

// Solid pieces become children of the one compound, placed relative to the centre of mass.
// Triggers stay objects of their own in the world, at the body's pose, and Prepare moves them
// along.
void Body::Link::GatherShapes() {
    const btVector3 centre = ToBullet(settled.centre);
    for (const auto& shape : shapes) {
        shape->TakeOut();
        if (shape->isTrigger) {
            shape->PutIntoWorld(ToBullet(body.GetObject().GetWorldPose()));
            continue;
        }
        for (const ColliderShape::Piece& piece : shape->pieces) {
            compound.addChildShape(Shifted(piece.place, -centre), piece.shape.get());
            // One entry for each piece, not for each collider, so that a child's index leads to
            // its collider.
            parts.push_back(shape.get());
        }
    }
    if (!parts.empty()) {
        // The library's body has a single friction and bounce, so the first part speaks for all.
        rigid.setFriction(parts.front()->collider.m_material.friction);
        rigid.setRestitution(parts.front()->collider.m_material.bounce);
    }
    isStale = false;
}

// Needs the shapes and the pose in place. The mass is kept above 0, which Bullet takes for an
// immovable body. A box of 1, 2, 3 at mass 12 has squares 1, 4, 9 and gets the inertia 13, 10, 5.
void Body::Link::PutIn() {
    const float mass = std::max(body.m_mass, 1e-3f);
    if (const Vec3 box = settled.inertiaBox; box != Vec3(0)) {
        const Vec3 square = box * box;
        inertia = ToBullet(Vec3(square.y + square.z, square.x + square.z, square.x + square.y) * (mass / 12));
    } else if (parts.empty()) {
        inertia = btVector3(mass, mass, mass);
    } else {
        compound.calculateLocalInertia(mass, inertia);
    }
    // With its mass left on, others would push a kinematic body aside.
    if (settled.isKinematic) rigid.setMassProps(0, {0, 0, 0});
    else rigid.setMassProps(mass, inertia);
    // Comes after the mass, since a mass of 0 marks the body as static; this replaces that mark.
    rigid.setCollisionFlags(settled.isKinematic ? btCollisionObject::CF_KINEMATIC_OBJECT : 0);
    rigid.updateInertiaTensor();
    rigid.setGravity(ToBullet(settled.gravity)); // kept as a force, so it follows the mass
    const bool maySleep = !settled.isKinematic && wheels.empty();
    // Forced, because a plain change of state would not lead out of DISABLE_DEACTIVATION once the
    // body has been kinematic.
    rigid.forceActivationState(maySleep ? ACTIVE_TAG : DISABLE_DEACTIVATION);

    // The whole compound has one filter, so it is the union of its parts: layers 0 and 2 give 1 +
    // 4 = 5. Without parts both masks are 0 and the body meets nothing.
    std::uint32_t own = 0, meets = 0;
    for (const ColliderShape* part : parts) own |= 1u << part->layer, meets |= MeetsOf(part->layer);
    Physics::Get().m_world->addRigidBody(&rigid, static_cast<int>(own), static_cast<int>(meets));
    // The broadphase handle exists only once the body has been added.
    Physics::Get().NoteGround(*rigid.getBroadphaseHandle());
    isInWorld = true;
}

// Does nothing while the body is off; OnEnable catches up through Teleport.
void Body::Link::Settle() {
    if (!isOn) return;
    const Settled wished{body.m_mass,       body.m_gravity,     body.m_centreOfMass,
                         body.m_inertiaBox, body.m_isKinematic, body.m_freeze};
    const bool isAnew = isStale || wished.mass != settled.mass || wished.inertiaBox != settled.inertiaBox ||
                        wished.isKinematic != settled.isKinematic;
    // Replaced before the work starts, as the methods below read the new values from `settled`.
    const Settled before = std::exchange(settled, wished);
    if (isAnew) {
        // The movement is carried across the rebuild.
        const btVector3 velocity = rigid.getLinearVelocity(), spin = rigid.getAngularVelocity();
        TakeOut();
        if (isStale) GatherShapes();
        if (before.centre != settled.centre) ShiftCentre();
        TakePose();
        PutIn();
        rigid.setLinearVelocity(velocity);
        rigid.setAngularVelocity(spin);
    } else {
        if (before.centre != settled.centre) ShiftCentre();
        if (before.gravity != settled.gravity) rigid.setGravity(ToBullet(settled.gravity));
        // A local pose other than the one noted by TakePose or WriteBack means that code has moved
        // the object, so the body jumps there. A kinematic one takes its pose each time.
        if (settled.isKinematic || body.GetObject().m_local != local) TakePose();
    }
    Freeze();
}

// The library's body has its origin in the centre of mass: moving that moves the shape and the pose.
void Body::Link::ShiftCentre() {
    // The running index relies on GatherShapes having added the children in this same order,
    // without the triggers.
    int child = 0;
    for (const auto& shape : shapes) {
        if (shape->isTrigger) continue;
        for (const ColliderShape::Piece& piece : shape->pieces)
            compound.updateChildTransform(child++, Shifted(piece.place, -ToBullet(settled.centre)), false);
    }
    // Done once here, as the updates above are told to leave the box alone.
    compound.recalculateLocalAabb();
    TakePose();
}

void Body::Link::TakePose() {
    local = body.GetObject().m_local;
    const btTransform place = PlaceOf(body.GetObject().GetWorldPose());
    // A kinematic one keeps the place of the last step, from which its velocity is worked out.
    if (settled.isKinematic) rigid.setWorldTransform(place);
    else rigid.setCenterOfMassTransform(place);
}

// Stops the old movement too: the factors would let it go on.
void Body::Link::Freeze() {
    // A factor of 0 stops an axis. FreezeX with FreezeTurnY is 34 and gives ways of 0, 1, 1 and
    // turns of 1, 0, 1.
    const auto free = [this](int x, int y, int z) {
        return btVector3(settled.freeze & x ? 0.0f : 1.0f, settled.freeze & y ? 0.0f : 1.0f,
                         settled.freeze & z ? 0.0f : 1.0f);
    };
    const btVector3 ways = free(FreezeX, FreezeY, FreezeZ), turns = free(FreezeTurnX, FreezeTurnY, FreezeTurnZ);
    rigid.setLinearFactor(ways);
    rigid.setAngularFactor(turns);
    // The factors are already back at 1 here, which is what frees a body again.
    if (settled.freeze == FreezeNone) return;
    rigid.setLinearVelocity(rigid.getLinearVelocity() * ways);
    rigid.setAngularVelocity(rigid.getAngularVelocity() * turns);
}

// Pushes add up until the next Prepare. The body is woken, or a sleeping one would not react.
void Body::Link::Give(const btVector3& force, const btVector3& torque) {
    newForce += force;
    newTorque += torque;
    hasNewForce = true;
    rigid.activate();
}

void Body::Link::Prepare(std::uint64_t frame, float seconds) {
    for (const auto& shape : shapes)
        if (shape->isTrigger) shape->Follow(ToBullet(body.GetObject().GetWorldPose()));
    // The first step after a push takes over the sum, and further steps of that frame apply it
    // again in full. In a later frame without a new push the numbers differ and nothing is
    // applied. A push given in a frame without steps waits for the next one.
    if (hasNewForce) {
        heldForce = std::exchange(newForce, {0, 0, 0});
        heldTorque = std::exchange(newTorque, {0, 0, 0});
        hasNewForce = false;
        forceFrame = frame;
    }
    velocityBefore = rigid.getLinearVelocity();
    if (!CanBePushed()) return;
    if (forceFrame == frame) {
        rigid.applyCentralForce(heldForce);
        rigid.applyTorque(heldTorque);
    }
    // The library's own damping ends at a drag of 1.
    rigid.setLinearVelocity(rigid.getLinearVelocity() * std::max(0.0f, 1 - body.m_drag * seconds));
    // A drag of 3 at a step of 0.02 seconds leaves 0.94 of the spin. The floor of 0 keeps a strong
    // drag from turning it round.
    rigid.setAngularVelocity(rigid.getAngularVelocity() * std::max(0.0f, 1 - body.m_angularDrag * seconds));
}

void Body::Link::WriteBack() {
    Object& object = body.GetObject();
    Pose now = object.GetWorldPose();
    // Undoes the shift to the centre of mass: with the centre at height 1, an upright body at
    // height 5 puts its object at 4. The scale stays, as `now` began as the object's own pose.
    if (!settled.isKinematic) {
        const btTransform place =
            rigid.getWorldTransform() * btTransform(btMatrix3x3::getIdentity(), -ToBullet(settled.centre));
        now.position = FromBullet(place.getOrigin());
        now.rotation = FromBullet(place.getRotation());
        object.SetWorldPose(now);
        // Noted after writing, or Settle would take the step's own movement for a move by code.
        local = object.m_local;
    }
    // What animation moves each frame is drawn without smoothing.
    const bool hasWay = !settled.isKinematic || std::exchange(isMoved, false) || now == lastStep;
    // The earlier pose is kept for bodies moved by forces, and for kinematic ones only after
    // MovePosition or MoveRotation, or when they stood still.
    object.m_stepBefore = hasWay ? std::optional(lastStep) : std::nullopt;
    lastStep = now;
}

// Forgets the way between the old place and the new one.
void Body::Link::Teleport() {
    lastStep = body.GetObject().GetWorldPose();
    body.GetObject().m_stepBefore.reset();
    if (!isOn) return;
    Settle();
    // Bullet works out a kinematic body's velocity from this transform; left behind, it would turn
    // the jump into a huge speed.
    rigid.setInterpolationWorldTransform(rigid.getWorldTransform());
}

// How heavy the body feels to a push along `direction`, which must have length 1, at `arm` from
// the centre. At mass 2 a push through the centre meets 2; off the centre the body also turns,
// which makes the result smaller. Frozen turning axes do not give way.
float Body::Link::MassAt(const btVector3& arm, const btVector3& direction) const {
    const btVector3 turn = arm.cross(direction);
    const float spin = (turn * rigid.getAngularFactor()).dot(rigid.getInvInertiaTensorWorld() * turn);
    return 1 / (rigid.getInvMass() + spin);
}

// Made on first use, so colliders can register and velocities can be read before the body is
// enabled.
Body::Link& Body::GetLink() const {
    if (!m_link) m_link = std::make_shared<Link>(const_cast<Body&>(*this));
    return *m_link;
}

// Switched on before Teleport, as Settle returns at once for a body that is off.
void Body::OnEnable() {
    Link& link = GetLink();
    link.isOn = true;
    link.Teleport();
    Physics::Get().m_bodies.push_back(&link);
}

void Body::OnDisable() {
    Link& link = GetLink();
    Physics::Get().PartAll(*this);
    std::erase(Physics::Get().m_bodies, &link);
    link.Drop();
    // Drop empties only the compound; triggers stand in the world on their own and must leave
    // separately. The list of shapes stays for the next enabling.
    for (const auto& shape : link.shapes) shape->TakeOut();
    link.isOn = false;
    GetObject().m_stepBefore.reset();
}

Vec3 Body::GetVelocity() const { return FromBullet(GetLink().rigid.getLinearVelocity()); }
Vec3 Body::GetSpin() const { return FromBullet(GetLink().rigid.getAngularVelocity()); }
Vec3 Body::GetWorldCentreOfMass() const { return GetObject().GetWorldPose().ToWorld(m_centreOfMass); }

// Adds spin × arm to the velocity of the centre: a spin of 1 about y at arm (1, 0, 0) adds (0, 0,
// -1).
Vec3 Body::GetPointVelocity(Vec3 point) const {
    return FromBullet(GetLink().rigid.getVelocityInLocalPoint(ToBullet(point - GetWorldCentreOfMass())));
}

void Body::SetVelocity(Vec3 velocity) {
    Link& link = GetLink();
    link.Settle();
    if (!link.CanBePushed()) return;
    link.rigid.activate();
    link.rigid.setLinearVelocity(ToBullet(velocity));
}

void Body::SetSpin(Vec3 spin) {
    Link& link = GetLink();
    link.Settle();
    if (!link.CanBePushed()) return;
    link.rigid.activate();
    link.rigid.setAngularVelocity(ToBullet(spin));
}

void Body::AddForce(Vec3 force, Push push) { AddForceAt(force, GetWorldCentreOfMass(), push); }

void Body::AddForceAt(Vec3 force, Vec3 point, Push push) {
    Link& link = GetLink();
    link.Settle();
    if (!link.CanBePushed()) return;
    const btVector3 arm = ToBullet(point) - link.rigid.getCenterOfMassPosition();
    // Turns an acceleration into a force: 5 at mass 2 becomes 10. Force and Acceleration are then
    // held for the steps of a frame, while the other two change the velocity at once.
    if (push == Push::Acceleration || push == Push::VelocityChange) force *= m_mass;
    if (push == Push::Force || push == Push::Acceleration)
        return link.Give(ToBullet(force), arm.cross(ToBullet(force)));
    link.rigid.activate();
    link.rigid.applyImpulse(ToBullet(force), arm);
}

void Body::AddTorque(Vec3 torque, Push push) {
    Link& link = GetLink();
    link.Settle();
    if (!link.CanBePushed()) return;
    btVector3 turn = ToBullet(torque);
    // As an acceleration it turns every body alike, whatever its inertia.
    if (push == Push::Acceleration || push == Push::VelocityChange)
        turn = link.rigid.getInvInertiaTensorWorld().inverse() * turn;
    if (push == Push::Force || push == Push::Acceleration) return link.Give({0, 0, 0}, turn);
    link.rigid.activate();
    link.rigid.applyTorqueImpulse(turn);
}

void Body::AddLocalTorque(Vec3 torque, Push push) { AddTorque(GetObject().GetWorldPose().rotation * torque, push); }

// Changes only the object's pose; the body follows at its next Settle. The flag makes WriteBack
// keep the way for a kinematic body.
void Body::MovePosition(Vec3 position) {
    Pose pose = GetObject().GetWorldPose();
    pose.position = position;
    GetObject().SetWorldPose(pose);
    GetLink().isMoved = true;
}

void Body::MoveRotation(const Quat& rotation) {
    Pose pose = GetObject().GetWorldPose();
    pose.rotation = rotation;
    GetObject().SetWorldPose(pose);
    GetLink().isMoved = true;
}

void Body::Place(Vec3 position, const Quat& rotation) {
    GetObject().SetWorldPose({position, rotation, GetObject().GetWorldPose().scale});
    GetLink().Teleport();
}

} // namespace engine
