#include "Physics.h"
#include "engine/core/Object.h"

namespace engine {

void Joint::OnEnable() { Physics::Get().Join(*this); }
void Joint::OnDisable() { Physics::Get().Part(*this); }

void Physics::Join(Joint& joint) { m_joints.push_back(&joint); }

void Physics::Part(Joint& joint) {
    std::erase(m_joints, &joint);
    if (joint.m_link) m_world->removeConstraint(joint.m_link->constraint.get());
    joint.m_link.reset();
}

void Physics::PartAll(const Body& body) {
    for (const auto& joint : m_joints)
        if (joint && joint->m_link && (joint->m_link->body == &body || joint->m_link->other == &body)) {
            m_world->removeConstraint(joint->m_link->constraint.get());
            joint->m_link.reset();
        }
}

namespace {
btTransform FrameIn(const Body::Link& link, const btVector3& point, const btMatrix3x3& axes) {
    return link.rigid.getWorldTransform().inverse() * btTransform(axes, point);
}
} // namespace

// Joins those whose bodies are both there by now.
void Physics::MakeJoints() {
    for (const auto& joint : m_joints) {
        if (joint->m_link || !joint->m_other) continue;
        Body* body = joint->GetObject().GetInParents<Body>();
        if (!body || !body->GetLink().isInWorld || !joint->m_other->GetLink().isInWorld) continue;
        const Pose pose = joint->GetObject().GetWorldPose();
        const btVector3 along = ToBullet(Normalise(pose.rotation * joint->m_axis));
        btVector3 side, up;
        btPlaneSpace1(along, side, up);
        const btMatrix3x3 axes(along.x(), side.x(), up.x(), along.y(), side.y(), up.y(), along.z(), side.z(), up.z());
        const btVector3 point = ToBullet(pose.ToWorld(joint->m_anchor));
        Body::Link &own = body->GetLink(), &other = joint->m_other->GetLink();
        auto constraint = std::make_unique<btConeTwistConstraint>(own.rigid, other.rigid, FrameIn(own, point, axes),
                                                                  FrameIn(other, point, axes));
        const float swing = glm::radians(joint->m_swing);
        constraint->setLimit(swing, swing, glm::radians(joint->m_twist));
        m_world->addConstraint(constraint.get(), true);
        joint->m_link = std::make_shared<Joint::Link>(Joint::Link{body, joint->m_other, std::move(constraint)});
    }
}

} // namespace engine
