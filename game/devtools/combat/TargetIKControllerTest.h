#pragma once
// For an animator's states: curves set how far limbs reach for their targets. The animator's object needs a Posing.
#include "engine/animation/Animator.h"
#include "engine/animation/Posing.h"

#include <array>

namespace Vask_Combat {

struct AnimStateCurves {
    static constexpr auto Count = static_cast<std::size_t>(engine::Effector::Count);
    std::array<engine::Curve, Count> weightCurves; // by effector; an empty curve is 0
    std::array<engine::Posing::Goal*, Count> effectors{};
    void CopyEffectors(engine::Posing& aSolver, bool isMirror);
};

class TargetIKControllerTest : public engine::StateBehaviour {
public:
    explicit TargetIKControllerTest(AnimStateCurves curves, bool isMirrored = false)
        : stateCurves(std::move(curves)), isMirror(isMirrored) {}
    void OnStateEnter(engine::Animator& animator, const engine::StateInfo& state) override;
    void OnStateUpdate(engine::Animator& animator, const engine::StateInfo& state) override;

    AnimStateCurves stateCurves;
    bool isMirror;

private:
    void Initialise(const engine::Animator& animator);
    void SetWeights(float time) const;
    AnimStateCurves mFinalStateCurves;
    bool mInitialized = false;
    engine::Ref<engine::Posing> mcharacterIK;
};

} // namespace Vask_Combat
