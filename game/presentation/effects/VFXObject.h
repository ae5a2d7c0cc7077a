#pragma once
// The outermost part of an effect: where it plays and how long.
#include "eVFXName.h"
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

#include <functional>
#include <optional>

struct VFXPlay {     // options of a call
    int mirror = -1; // 1 mirrors it, for the other side
    engine::Vec3 positionOffset{0};
    bool isSticky = false;
    float killTime = -1; // seconds; -1 is the effect's own time
    bool hasExternalKill = false;
    std::optional<engine::Colour> tint{}; // for effects that come in several colours
};

class VFXObject : public engine::Component {
public:
    float m_KillTime = 1;
    bool m_isSticky = false; // moves with the start point, and ends with it
    bool m_keepRotationFixed = false, m_keepWorldRotationFixed = false;

    void Init(engine::Object& a_managerParent, eVFXName a_vfxName);
    std::function<void()> Play(engine::Object& startPoint, const VFXPlay& how);
    void StopVFX();
    void ExternalKillCommand();
    bool IsAvailable() const { return m_isAvailable; }
    eVFXName GetName() const { return m_VFXName; } // None while idle

    void OnLateFrame() override;

private:
    void KeepRotation();
    void Tint(const engine::Colour& colour);

    eVFXName m_VFXName = eVFXName::None;
    engine::Vec3 m_localRot{0}, m_WorldRot{0};
    engine::Ref<engine::Object> m_originalTransform, m_newTransform; // parent while idle; what it plays at
    bool m_isAvailable = true;
};
