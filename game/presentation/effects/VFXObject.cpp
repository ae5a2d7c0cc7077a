/*
 * Takes one effect from start to rest and back into use. Init notes the parent and rotations to
 * return to, Play hangs the effect at its start point, shows it and sets a timer, and StopVFX
 * hides it and marks it idle. The timer and the kill command both end in StopVFX.
 */
#include "VFXObject.h"

#include "VFXManager.h"
#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"

using namespace engine;

namespace {
constexpr float MostSeconds = 120; // limit if the kill command never comes
} // namespace

void VFXObject::Init(Object& a_managerParent, eVFXName a_vfxName) {
    m_originalTransform = &a_managerParent;
    // Read before Play turns the object, since KeepRotation goes back to these angles.
    m_localRot = ToEuler(GetObject().m_local.rotation);
    m_WorldRot = ToEuler(GetObject().GetWorldPose().rotation);
    m_VFXName = a_vfxName;
}

std::function<void()> VFXObject::Play(Object& startPoint, const VFXPlay& how) {
    m_isAvailable = false;
    m_newTransform = &startPoint;
    Object& self = GetObject();
    Vec3 place = startPoint.GetWorldPose().position;
    if (m_VFXName == eVFXName::Ground_1) place.y = 0;
    // Done even if the effect won't stick, so that the rotation and offset below count in the
    // start point's space.
    self.SetParent(&startPoint);
    const bool isMirrored = how.mirror == 1;
    self.SetWorldPose({place, self.GetWorldPose().rotation, self.GetWorldPose().scale});
    self.m_local.rotation = isMirrored ? FromEuler({0, 180, 180}) : FromEuler({0, 0, 0});
    self.m_local.position += self.m_local.rotation * (how.positionOffset * Vec3(isMirrored ? -1 : 1, 1, 1));
    if (!m_isSticky && !how.isSticky) self.SetParent(m_originalTransform);
    KeepRotation();
    if (how.tint) Tint(*how.tint);
    self.SetActive(true);
    const float own = how.killTime == -1 ? m_KillTime : how.killTime;
    Invoke(&VFXObject::StopVFX, how.hasExternalKill ? MostSeconds : own);
    if (!how.hasExternalKill) return nullptr;
    return IfAlive(this, [this] { ExternalKillCommand(); });
}

void VFXObject::Tint(const Colour& colour) {
    for (std::size_t i = 0; i < GetObject().GetChildCount(); ++i)
        if (auto* part = GetObject().GetChild(i).Get<Renderer>()) part->m_material.colour = colour;
}

void VFXObject::StopVFX() {
    // When something else stops the effect first, the waiting timer would otherwise cut short the
    // object's next use.
    CancelInvoke(&VFXObject::StopVFX);
    GetObject().SetActive(false);
    m_isAvailable = true;
    m_VFXName = eVFXName::None;
    if (m_originalTransform) GetObject().SetParent(m_originalTransform);
    KeepRotation();
}

void VFXObject::ExternalKillCommand() {
    // Must come before StopVFX, which clears the name by which the entry is found.
    if (VFXManager::Instance) VFXManager::Instance->RemoveFromSyncer(m_VFXName, m_newTransform);
    StopVFX();
}

// With both flags set the world rotation wins, as it is applied last.
void VFXObject::KeepRotation() {
    Object& self = GetObject();
    if (m_keepRotationFixed) self.m_local.rotation = FromEuler(m_localRot);
    if (!m_keepWorldRotationFixed) return;
    const Pose now = self.GetWorldPose();
    self.SetWorldPose({now.position, FromEuler(m_WorldRot), now.scale});
}

void VFXObject::OnLateFrame() { KeepRotation(); }
