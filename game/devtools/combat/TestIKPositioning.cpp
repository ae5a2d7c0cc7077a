/*
 * Hangs a target object on the chosen bone of the other rider for each listed hand or foot.
 */
#include "TestIKPositioning.h"

#include "engine/core/World.h"
#include "game/combat/body/RiderRig.h"

using namespace engine;

namespace Vask_Combat {

void TestIKPositioning::SetTargetsAtPosition(int aAblityIndex) {
    for (const IKTargetPosition& entry : targets.at(static_cast<std::size_t>(aAblityIndex)).targets) {
        // A reference into the goal, so a target made here is kept and the next call moves it
        // instead of making another.
        Ref<Object>& target = fbbik->GetGoal(entry.effector).target;
        Object& bone = targetBoneRefs->GetBone(ToName(entry.targetBone));
        if (!target) target = &GetWorld().NewObject("Target", &bone);
        target->SetParent(&bone);
        target->m_local = {entry.offset};
    }
}

} // namespace Vask_Combat
