/*
 * Sets how strongly each limb is drawn to its target while an animator's state plays. Entering a
 * state looks up the Posing and pairs its goals with the curves; each update then writes the
 * curves' values for the current time into those goals.
 */
#include "TargetIKControllerTest.h"

#include "engine/core/Log.h"
#include "engine/core/Object.h"

#include <cmath>

using namespace engine;

namespace Vask_Combat {

void AnimStateCurves::CopyEffectors(Posing& aSolver, bool isMirror) {
    for (std::size_t i = 0; i < Count; ++i) {
        // Effectors are in the order body, then left and right of each limb.
        const std::size_t mirrored = i == 0 ? 0 : ((i - 1) ^ 1) + 1;
        // Mirroring swaps neighbours, 1 with 2 and 3 with 4, while the body at 0 stays. The curves
        // keep their places, so a left curve drives the right goal.
        effectors[i] = &aSolver.GetGoal(static_cast<Effector>(isMirror ? mirrored : i));
    }
}

void TargetIKControllerTest::Initialise(const Animator& animator) {
    mcharacterIK = animator.GetObject().Get<Posing>();
    if (!mcharacterIK)
        return LogError(animator.GetObject().m_name + " IK reference script not attached to the animator object");
    mFinalStateCurves = stateCurves;
    mFinalStateCurves.CopyEffectors(*mcharacterIK, isMirror);
    mInitialized = true;
}

void TargetIKControllerTest::SetWeights(float time) const {
    for (std::size_t i = 0; i < AnimStateCurves::Count; ++i)
        mFinalStateCurves.effectors[i]->positionWeight = mFinalStateCurves.weightCurves[i].At(time);
}

void TargetIKControllerTest::OnStateEnter(Animator& animator, const StateInfo&) {
    mInitialized = false;
    Initialise(animator);
    if (mInitialized) SetWeights(0);
}

void TargetIKControllerTest::OnStateUpdate(Animator& animator, const StateInfo& state) {
    if (!mInitialized || !mcharacterIK) Initialise(animator);
    // A finished state keeps its last weights; wrapping a time of 1 to 0 would restart the curves.
    if (!mInitialized || (!state.isLooping && state.normalisedTime >= 1)) return;
    SetWeights(state.normalisedTime - std::floor(state.normalisedTime));
}

} // namespace Vask_Combat
