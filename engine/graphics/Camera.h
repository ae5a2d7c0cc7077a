#pragma once
// Cameras: real ones draw, virtual ones only say where a camera should be, and a brain on the real one
// shows the best of them.
#include "Picture.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Maths.h"

#include <vector>

namespace engine {

class Camera : public Component {
public:
    float m_fieldOfView = 52; // vertical, degrees
    bool m_isOrthographic = false;
    float m_orthographicSize = 10; // half its height, metres
    float m_near = 0.1f, m_far = 1500;
    std::uint32_t m_layers = ~0u & ~(1u << 8); // all but the minimap's
    int m_depth = 0;                           // the highest active one fills the window
    bool m_isMain = true;
    std::shared_ptr<Picture> m_target; // draws into this picture instead of the window

    // x and y 0..1 from the lower left, z metres ahead; z < 0 is behind.
    Vec3 WorldToViewport(Vec3 point) const;
    float GetAspect() const; // width over height of what it fills
    static Camera* Main();

    void OnEnable() override;
    void OnDisable() override;
};

// Follows a moving goal; the lag does not depend on the frame rate.
class Damped {
public:
    Vec3 Follow(Vec3 goal, float damping, float seconds);
    void Snap(Vec3 goal) { m_now = m_goal = goal; }

private:
    Vec3 m_now{0}, m_goal{0};
};

class VirtualCamera : public Component {
public:
    int m_priority = 10;
    Ref<Object> m_follow, m_lookAt; // without both it stands where its object stands
    Vec3 m_offset{0, 2.3f, -5.2f};  // from the followed object, turned by its yaw
    Vec3 m_aimOffset{0, 1, 0};      // of the point looked at; a shake moves it
    float m_fieldOfView = 52, m_near = 0.1f, m_far = 1500;
    float m_followDamping = 0.2f, m_aimDamping = 0.1f; // seconds to close most of the gap; 0 = at once
    bool m_followsRoll = false;
    float m_roll = 0;                       // degrees, counter-clockwise, added to that
    void Raise();                           // ahead of its equals; so does activating it
    void SnapToTarget() { m_snaps = true; } // no damping for the next frame
    std::uint64_t GetRaised() const { return m_raised; }
    void Advance(float seconds); // moves its object; called by the brain

    void OnEnable() override;
    void OnDisable() override;

private:
    std::uint64_t m_raised = 0;
    bool m_snaps = true;
    Damped m_place, m_aim;
};

struct CameraBlend {
    std::string from, to; // names of the objects; empty = any
    float seconds = 0.5f;
};

// Shows the active virtual camera of highest priority, of equals the one raised last, and blends from
// the present picture when that changes.
class CameraBrain : public Component {
public:
    VirtualCamera* GetLive() const;
    void SetBlends(std::vector<CameraBlend> blends, float otherwise = 0.5f);
    Event<VirtualCamera*> m_onLive;
    // A timeline's choice, which outranks priorities; null ends it.
    void Override(VirtualCamera* camera);
    void OnLateFrame() override;

private:
    struct View {
        Pose pose;
        float fieldOfView = 52;
    };
    float FindBlend(const VirtualCamera& to) const;
    void ShowOther(VirtualCamera& camera);

    Ref<VirtualCamera> m_live, m_override;
    std::string m_liveName;
    View m_from, m_now;
    Ref<Object> m_followed;  // what the live camera follows
    Vec3 m_followedPlace{0}; // in the last frame
    Vec3 m_anchor{0};        // where the followed object was when the blend began
    float m_blend = 1, m_blendSeconds = 0, m_otherwise = 0.5f;
    std::vector<CameraBlend> m_blends;
};

} // namespace engine
