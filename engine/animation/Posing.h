#pragma once
// Poses limbs toward targets: two-bone arms and legs and the body, solved on demand or once a frame in
// the late update.
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

#include <array>
#include <functional>

namespace engine {

enum class Effector {
    Body,
    LeftShoulder,
    RightShoulder,
    LeftThigh,
    RightThigh,
    LeftHand,
    RightHand,
    LeftFoot,
    RightFoot,
    Count
};

// The end of a chain root -> middle -> end whose bones have fixed lengths; `bend` says where the middle
// joint points. An aim out of reach is approached as far as possible.
struct Reach {
    Vec3 middle, end;
};
Reach SolveTwoBones(Vec3 root, Vec3 aim, Vec3 bend, float upperLength, float lowerLength);

class Posing : public Component {
public:
    struct Goal {
        Ref<Object> target;
        float positionWeight = 0, rotationWeight = 0; // rotation: hands and feet only
        Vec3 offset{0};
    };
    std::array<Goal, static_cast<std::size_t>(Effector::Count)> m_goals;
    float m_weight = 1;
    Goal& GetGoal(Effector effector) { return m_goals[static_cast<std::size_t>(effector)]; }
    // The world pose an effector's body part should take, blended from its pose `now` by the weights.
    Pose GetAim(Effector effector, const Pose& now) const;
    void Solve(); // to call it by hand, disable the component
    void OnLateFrame() override;
    std::function<void(Posing&)> m_apply; // set by the figure: writes the goals into its bones
    std::uint64_t m_solvedFrame = 0;
};

} // namespace engine
