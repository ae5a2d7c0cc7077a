#pragma once
// Ties a rider's hands and feet to bones, as one ability wants them: what a pose's "hold BONE x y z" will do.
#include "engine/animation/Posing.h"
#include "engine/core/Names.h"

#include <string>

class RiderRig;

namespace Vask_Combat {

NAMED_ENUM(IKTargets, LeftUpLeg, LeftLeg, LeftFoot, RightUpLeg, RightLeg, RightFoot, Spine, Spine1, Spine2, LeftArm,
           LeftForeArm, LeftHand, Neck, Head, RightArm, RightForeArm, RightHand, None)

struct IKTargetPosition {
    engine::Effector effector = engine::Effector::RightHand;
    IKTargets targetBone = IKTargets::Spine2;
    engine::Vec3 offset{0}; // in the bone's space
};

class TestIKPositioning : public engine::Component {
public:
    struct IKTargetPositionPerAbility {
        std::string abilityName;
        std::vector<IKTargetPosition> targets;
    };
    engine::Ref<engine::Posing> fbbik;    // of the rider who reaches
    engine::Ref<RiderRig> targetBoneRefs; // whose bones he reaches for
    int testAbilityNumber = 0;
    std::vector<IKTargetPositionPerAbility> targets;

    void SetTargetsAtPosition(int aAblityIndex);
    void OnStart() override { SetTargetsAtPosition(testAbilityNumber); }
};

} // namespace Vask_Combat
