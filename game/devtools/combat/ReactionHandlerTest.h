#pragma once
// Plays one of two reactions through a slot of an animator.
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

    // Fight moves are not clips: this makes a clip that calls PlayMove at its start.
    static engine::ClipRef MakeClip(const std::string& move);
    static engine::ControllerRef MakeController();
    void PlayMove(const std::string& move);
    engine::Ref<RiderRig> m_rider, m_foe;

private:
    void Assign(const engine::ClipRef& clip);
};

} // namespace Vask_Combat
