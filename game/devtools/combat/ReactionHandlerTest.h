#pragma once
// Puts one of two reactions into a rider's animator and plays it.
#include "engine/animation/Animator.h"
#include "engine/core/Fields.h"

class RiderRig;

namespace Vask_Combat {

class ReactionHandlerTest : public engine::Component {
public:
    engine::Ref<engine::Animator> animator; // with the slot "Reaction Override" and the trigger "Reaction"
    engine::ClipRef reactionClip, reactionClip2;
    HANDLERS(PlayMove)

    void AssignReactionClip1() { Assign(reactionClip); }
    void AssignReactionClip2() { Assign(reactionClip2); }
    void StartReaction();

    // A fight's moves are no clips: one that lets the rider do a move stands for it.
    static engine::ClipRef MakeClip(const std::string& move);
    static engine::ControllerRef MakeController();
    void PlayMove(const std::string& move);
    engine::Ref<RiderRig> m_rider, m_foe;

private:
    void Assign(const engine::ClipRef& clip);
};

} // namespace Vask_Combat
