#include "Camera.h"

#include "Cameras.h"
#include "engine/core/Object.h"
#include "engine/interface/Rect.h"

#include <cmath>

namespace engine {

std::vector<Camera*>& Cameras() {
    static std::vector<Camera*> cameras;
    return cameras;
}

void Camera::OnEnable() { Cameras().push_back(this); }
void Camera::OnDisable() { std::erase(Cameras(), this); }

Camera* Camera::Main() {
    Camera* best = nullptr;
    for (Camera* camera : Cameras())
        if (camera->m_isMain && !camera->m_target && (!best || camera->m_depth > best->m_depth)) best = camera;
    return best;
}

float Camera::GetAspect() const {
    const float width = m_target ? static_cast<float>(m_target->width) : Canvas::Width();
    const float height = m_target ? static_cast<float>(m_target->height) : Canvas::Height();
    return width / std::max(height, 1.0f);
}

Vec3 Camera::WorldToViewport(Vec3 point) const {
    Pose pose = GetObject().GetDrawnPose();
    pose.scale = Vec3(1);
    const Vec3 local = pose.ToLocal(point);
    const float half = m_isOrthographic
                           ? m_orthographicSize
                           : std::tan(glm::radians(m_fieldOfView / 2)) * std::max(std::abs(local.z), 1e-4f);
    return {0.5f + local.x / (2 * half * GetAspect()), 0.5f + local.y / (2 * half), local.z};
}

} // namespace engine
