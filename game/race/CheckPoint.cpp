#include "CheckPoint.h"

#include "engine/core/Object.h"
#include "game/shell/Utilities.h"

using namespace engine;

namespace {
constexpr float PlaneHeight = 15; // of the third point of an upright plane
}

CheckPoint& CheckPoint::Next(int steps) {
    CheckPoint* checkPoint = this;
    for (; steps > 0; --steps) checkPoint = checkPoint->m_next.at(0).operator->();
    return *checkPoint;
}

CheckPoint& CheckPoint::Previous(int steps) {
    CheckPoint* checkPoint = this;
    for (; steps > 0; --steps) checkPoint = checkPoint->m_previous.at(0).operator->();
    return *checkPoint;
}

bool CheckPoint::IsInside(Vec3 point) const { return Utilities::IsPointInsidePoly(point, m_pointInsidePolyVertices); }

Pose CheckPoint::GetPlace(float height) const {
    return {m_cpTranform.position + Vec3(0, height, 0), LookRotation(GetForward())};
}

void CheckPoint::Prepare() {
    const Vec3 back = (m_vertices[0] + m_vertices[1]) * 0.5f, front = (m_vertices[2] + m_vertices[3]) * 0.5f;
    m_horizontalPlane = Plane(m_vertices[1], m_vertices[0], front);
    m_verticlePlane = Plane(back, front, front + m_horizontalPlane.normal * PlaneHeight);
    const Vec3 nextDrivePoint = Next().m_drivePoint.position;
    m_drivePointVerticlePlane =
        Plane(m_drivePoint.position, nextDrivePoint, nextDrivePoint + m_horizontalPlane.normal * PlaneHeight);
    m_cpTranform = GetObject().GetWorldPose();
}

void CheckPoint::Reverse(int newListIndex) {
    std::swap(m_next, m_previous);
    const auto& corners = m_pointInsidePolyVertices;
    m_vertices = {corners[3], corners[2], corners[1], corners[0]};
    Pose pose = GetObject().GetWorldPose();
    Vec3 turn = ToEuler(pose.rotation);
    turn.y += 180;
    m_drivePoint.rotation = pose.rotation = FromEuler(turn);
    pose.position = (m_vertices[0] + m_vertices[1]) * 0.5f + pose.Forward() * InsideLine;
    GetObject().SetWorldPose(pose);
    m_listIndex = newListIndex;
}
