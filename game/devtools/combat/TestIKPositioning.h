#pragma once
// Gives a rider's hands and feet targets at another rider's bones, as "hold BONE x y z" does in a pose.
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
    engine::Ref<RiderRig> targetBoneRefs; // the other rider
    int testAbilityNumber = 0;
    std::vector<IKTargetPositionPerAbility> targets;

    void SetTargetsAtPosition(int aAblityIndex);
    void OnStart() override { SetTargetsAtPosition(testAbilityNumber); }
};

} // namespace Vask_Combat
